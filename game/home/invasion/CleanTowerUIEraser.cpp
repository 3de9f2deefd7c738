/*
 * Ties the erasing to the saved exploration schedule, whose clean-tower fields GetRecord hands
 * over, and starts the wait for an invasion when it is finished.
 */
#include "game/home/invasion/CleanTowerUIEraser.h"

#include "game/home/invasion/HomeInvasionModule.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"

COMPONENT_NAME(CleanTowerUIEraser)

PictureEraser::Record CleanTowerUIEraser::GetRecord() {
	auto &progress = *PlayerData::Me->explorationSchedule;
	return {progress.IsCleanTower, progress.CleanTowerPara, progress.CleanTowerInitialPara, progress.CleanTowerPoint};
}

void CleanTowerUIEraser::Finished() { HomeInvasionModule::InitInvasion(); }
