#include "engine/base/Texts.h"
#include "game/app/GameCDManager.h"
#include "game/app/NotYet.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"

using enum AdvertisementType;

// The waits of the handymen and of the science city that a help shortens.

namespace {

HandyManSystem &Handymen() { return *PlayerData::Me->handyManSystem; }

double LeftOf(double *start, double hours) { return start ? hours * 3600 - TimeFormat::Since(*start) : 0; }

double *ErrandStart() {
	auto *handyman = Handymen().PlaceHandyman.Find(AsText(PlayerData::Me->ThisAdvertisementInfo->HandymanID));
	return handyman ? &(*handyman)->placeTime : nullptr;
}
double ErrandLeft() { return LeftOf(ErrandStart(), GameCDManager::GetHandyManCD()); }

double *TrialStart() { return &Handymen().TrialFailTime; }
double TrialLeft() { return LeftOf(TrialStart(), GameCDManager::GetHandyManTrialCD()); }

double *RepairStart() { return &GameInfoData::Me->miningSystem->ArmorBadTime; }
double *ResearchStart() { return &GameInfoData::Me->technologySystem->ResearchST; }
double *MineFightLost() {
	int event = PlayerData::Me->ThisAdvertisementInfo->MiningEventID;
	return GameInfoData::Me->miningSystem->EventFailTimeDic.Find(AsText(event));
}
/// Of the repair, the research and the pause in the mine.
double Unknown() { return NotYet(0.0); }

const Aids::Of helps[] = {
    {帮工加速, {.start = ErrandStart, .left = ErrandLeft}},
    {帮工试炼加速, {.start = TrialStart, .left = TrialLeft}},
    {装甲修复加速, {.start = RepairStart, .left = Unknown}},
    {科技研究加速, {.start = ResearchStart, .left = Unknown}},
    {挖掘战斗事件CD加速, {.start = MineFightLost, .left = Unknown}},
};

} // namespace
