#pragma once

namespace CSV {
class pet_def;
}

/// The snare on which the player has tapped, while he fights the monster that guards its catch.
class SnareFight {
public:
	/// The species in it; null unless that monster is its guard.
	static const CSV::pet_def *GuardedPet(int monsterID);
	/// Won or lost, the snare is used up. After a defeat its consolation is offered.
	static void End(int monsterID, bool isLost);
};
