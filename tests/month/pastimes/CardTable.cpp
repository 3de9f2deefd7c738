/*
 * Plays one table of the tile game through the interface and judges it by the saved level: read
 * before and after the tiles, a rise from 7 to 8 is a cleared table. Either outcome ends the
 * round.
 */
#include "game/modes/minigames/ThreeConsumerData.h"
#include "game/modes/minigames/triple/TileLevels.h"
#include "game/save/GameInfoData.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"

using namespace Finger;

static int Level() { return GameInfoData::Me->threeConsumerData->NowLevel; }

bool CardTable::IsOffered() {
	return See("MainPanel/IconsIncluded/ThreeConsumer") && ThreeConsumerGames::TileLevels::Exists(Level());
}

bool CardTable::Play(Player &player) {
	Do("until ThreeConsumerGamePanel/GameStateHintUI/TrueBtn 10 tapping "
	   "MainPanel/IconsIncluded/ThreeConsumer MainPanel/IconsIncluded/Arrow");
	Tap("ThreeConsumerGamePanel/GameStateHintUI/TrueBtn");
	int level = Level();
	Do("tiles ThreeConsumerGamePanel");
	player.Note(Level() > level ? "clears a table of tiles" : "is left with tiles on the table");
	return true;
}

// The level must pass 101; 101 itself is not enough.
bool CardTable::IsGoalReached() { return Level() > 101; }
