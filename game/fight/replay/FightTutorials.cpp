#include "game/fight/replay/FightTutorials.h"

#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/guide/GuidePanel.h"

int FightTutorials::Step() { return PlayerData::Me->explorationSchedule->GuideID; }

void FightTutorials::Begin(int firstStep) {
	constexpr int LastStep = 1014;
	ExplorationSchedule &progress = *PlayerData::Me->explorationSchedule;
	if (progress.GuideID < OfLineUp || progress.GuideID > LastStep) progress.OldGuideID = progress.GuideID;
	progress.GuideID = firstStep;
	Open<GuidePanel>();
}
