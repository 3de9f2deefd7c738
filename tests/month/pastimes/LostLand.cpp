/*
 * Sends the explorer out when no exploration is running, and settles one that is finished.
 * IsEndExplore tells the two cases apart, so a full round takes two calls of Play.
 */
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/month/pastimes/Evenings.h"

using namespace Finger;

bool LostLand::IsOffered() {
	return See("MainPanel/IconsIncluded/LostLand") &&
	       (Land().IsEndExplore || LostLandModule::IsFinishExplor());
}

bool LostLand::Play(Player &player) {
	// Begins with a space because it is appended right after the number of the until command.
	const char *open = " tapping HintPlotPanel/BG BoxDropPanel/TrueBtn GoToLostLandPanel/True "
	                   "MainPanel/IconsIncluded/LostLand MainPanel/IconsIncluded/Arrow";
	if (Land().IsEndExplore) {
		Do(std::string("until LostLandPanel 20") + open);
		Pass(0.5);
		// An odd count of explorations moves on to the next map: after 3 he taps, after 4 he does
		// not.
		if (Land().ExploreTimes % 2 == 1) Tap("LostLandPanel/Top/Next"); // to the other map, in turn
		Do(std::string("until ReadjustResourcesPanel 20") + open + " LostLandPanel/True");
		if (See("ReadjustResourcesPanel/Automatic")) Tap("ReadjustResourcesPanel/Automatic");
		Tap("ReadjustResourcesPanel/Go");
		player.Note("sends the explorer out");
		return true;
	}
	Do(std::string("until LostLandExplorePanel 20") + open);
	Do("until LostLandConclusionPanel 20 tapping BoxDropPanel/TrueBtn ShowHintInfoPanel/Button SmallHintPanel/True "
	   "LostLandExplorePanel/SettleBtn");
	Tap("LostLandConclusionPanel/True");
	player.Note("settles an exploration");
	return true;
}

bool LostLand::IsGoalReached() { return Land().ExploreTimes > 1; }
