#include "game/modes/lost_land/run/LostLandMove.h"

#include "engine/App.h"
#include "engine/scene/Node.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/ui/Screen.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(LostLandMove)

/// He also walks while the player has put the game aside with the map open.
void LostLandMove::Created() {
	App::Paused().Add(*this, [](bool isPaused) {
		if (!isPaused) LostLandModule::ConclusionExploreReward();
	});
}

void LostLandMove::Shown() {
	LostLandModule::ResetMovePosition();
	const auto &state = Land().lostLandExploreState;
	node->SetLocalPos({float(state.NowPositionX), float(state.NowPositionY)});
}

/// He stands still while the tutorial points at him: its hand could not follow.
void LostLandMove::Frame() {
	constexpr int ThisIsYou = 200;
	if (Screen::WorldStands()) return;
	if (!GuidePanel::Me || PlayerData::Me->explorationSchedule->GuideID != ThisIsYou) Shown();
	LostLandModule::UpdateExploreProgress();
}
