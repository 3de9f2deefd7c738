#pragma once

namespace CSV {
class pet_def;
}

/// The snare on which the player has tapped, while he fights the monster that guards its catch.
class SnareFight {
public:
	/// The species in it; null unless that monster is its guard.
	static const CSV::pet_def *GuardedPet(int monsterID);
	/// The fight is decided, and the snare used up.
	static void End(int monsterID);
	/// The player has seen how it ended. After a defeat the snare's consolation is offered.
	static void Leave(bool isLost);
};
