#pragma once

#include "game/world/entry/EntryUpdates.h"
#include "game/world/entry/NewGame.h"
#include "game/world/entry/PurchaseDelivery.h"
#include "game/world/entry/SaveCorrections.h"

/// Enters a game: the clock starts, the main screen and the map of the hero open, and the records of the save are
/// brought up to date. What is done, in which order and why is one list, in the .cpp.
class EnterGameModule : public NewGame, public EntryUpdates, public SaveCorrections, public PurchaseDelivery {
public:
	/// Makes a running game of a new hero (Hero::CreateHero), with supplies, on the first scene and at the first step
	/// of the tutorial.
	static void CreateGame();
	/// Goes on with a game that was loaded, or after the hero was revived (getRankList false).
	static void ContinueGame(bool getRankList);
};
