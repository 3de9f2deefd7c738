/*
 * Ties the campaign's two tutorials to their step ranges, the places they point at and the flags
 * that record them as finished.
 */
#include "game/fight/replay/FightTutorials.h"

#include "game/fight/campaign/NewFightSquarePanel.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/guide/GuidePositions.h"
#include "game/world/guide/GuideRange.h"

int FightTutorials::Step() { return PlayerData::Me->explorationSchedule->GuideID; }

static Vec3 GetFightPosition(int GuideID) {
	using namespace GuidePositions;
	if (IsTelling(GuideID)) return Nowhere;
	return PointInto({{1001, 1005, "NewFightSquarePanel"}, {1010, 1014, "NewFightPanel"}}, GuideID, Origin);
}

// The range begins at 600, well below OfLineUp = 1001, so a step such as 700 belongs to it too.
static const GuideRange::Of lineUpTutorial({
    .first = 600,
    .last = 1005,
    .position = GetFightPosition,
    .finish =
        [](bool) {
	        GameInfoData::Me->newFightTypeSystem->IsFinishSquareGuide = true;
	        // The flag is set first and without condition, because the panel may be closed by
	        // then.
	        if (NewFightSquarePanel::Me) NewFightSquarePanel::Me->GuideEndHint();
        },
});
static const GuideRange::Of fightTutorial({
    .first = 1010,
    .last = 1014,
    .position = GetFightPosition,
    .finish = [](bool) { GameInfoData::Me->newFightTypeSystem->IsFinishFightGuide = true; },
});
