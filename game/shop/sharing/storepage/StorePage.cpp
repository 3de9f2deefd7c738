/*
 * Compares the present week with the one saved at the last payment, and pays gold when the present
 * one is later.
 */
#include "game/shop/sharing/storepage/StorePage.h"

#include "engine/App.h"
#include "game/app/BuildSettings.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/world/ExplorationSchedule.h"

static constexpr int NoStorePage = 6112; // a text

// Counts blocks of seven days: day 13 still lies in week 1, day 14 begins week 2.
static int64_t Week() { return TimeFormat::GetBeijingTimeStamp() / (7 * 86400); }
static std::string &PaidWeek() { return PlayerData::Me->explorationSchedule->GetShareTime; }

// A saved text that does not read as a number counts as week 0.
bool StorePage::IsRewardDue() { return ReadDouble(PaidWeek()).value_or(0) < double(Week()); }

void StorePage::Visit() {
	std::string address = BuildSettings::Get("StorePageAddress");
	if (address.empty()) return Toast(NoStorePage);
	App::OpenUrl(address);
}

bool StorePage::TakeReward() {
	if (!IsRewardDue()) return false;
	// From here on IsRewardDue is false until the next week begins.
	PaidWeek() = AsText(Week());
	DropModule::AddDropProp(PropType::Gold, 1, Gold, DropPropWay::其他);
	return true;
}
