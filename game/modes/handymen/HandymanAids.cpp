/*
 * Ties two kinds of help to the waits they shorten, each by a pair of functions: one finds the
 * stored start time, the other works out what is left from it.
 */
#include "engine/base/Texts.h"
#include "game/app/GameCDManager.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"

using enum AdvertisementType;

// The waits of the handymen that a help shortens.

namespace {

// With 2 hours and 1800 seconds gone, 7200 - 1800 = 5400 are left. Below zero the wait is over;
// without a start it is 0.
double LeftOf(double *start, double hours) { return start ? hours * 3600 - TimeFormat::Since(*start) : 0; }

double *ErrandStart() {
	auto *handyman = Handymen().PlaceHandyman.Find(AsText(PlayerData::Me->ThisAdvertisementInfo->HandymanID));
	return handyman ? &(*handyman)->placeTime : nullptr;
}
double ErrandLeft() { return LeftOf(ErrandStart(), GameCDManager::GetHandyManCD()); }

double *TrialStart() { return &Handymen().TrialFailTime; }
double TrialLeft() { return LeftOf(TrialStart(), GameCDManager::GetHandyManTrialCD()); }

const Aids::Of helps[] = {
    {帮工加速, {.start = ErrandStart, .left = ErrandLeft}},
    {帮工试炼加速, {.start = TrialStart, .left = TrialLeft}},
};

} // namespace
