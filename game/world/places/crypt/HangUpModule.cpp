/*
 * Keeps the crypt's idle rewards and tells which storey and guardian are current.
 * SettlementBonus() turns the time since the stored stamp into two reward lists in the save, and
 * putRewardInBack() hands out what they hold. Neither restarts a clock that is already running;
 * that takes a separate GatherFromNow().
 */
#include "game/world/places/crypt/HangUpModule.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/world/places/Places.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/cave_content_def.h"
#include "tables/drop_def.h"
#include "tables/monster_def.h"
#include "tables/system_chapter2_def.h"

#include <algorithm>

static MonsterCryptInfo &Crypt() { return *PlayerData::Me->monsterCryptInfo; }

int HangUpModule::Deepest() {
	auto *crypt = CSV::system_chapter2_def::Get(Places::Crypt);
	return crypt ? crypt->storey_max() : 1;
}

// Lv is one behind the storey: 0 gives storey 1. With 100 storeys, 99 and anything above give 100.
int HangUpModule::GetNowLv() { return std::min(Crypt().Lv, Deepest() - 1) + 1; }
const CSV::cave_content_def *HangUpModule::Storey() { return CSV::cave_content_def::Get(GetNowLv()); }

std::shared_ptr<MonsterInfo> HangUpModule::CreateGuardian() {
	auto *storey = Storey();
	if (!storey || !CSV::monster_def::Get(storey->monster_id())) return nullptr;
	return Monster::CreateMonster(storey->monster_id(), 0, 1, false, false);
}

// A stamp that is 0 or cannot be read means that gathering has not begun.
bool HangUpModule::IsGathering() { return ReadDouble(Crypt().LastGetRewardTime).value_or(0) != 0; }
void HangUpModule::GatherFromNow() { Crypt().LastGetRewardTime = TimeFormat::GetBeijingTimeTotalSeconds(); }

int HangUpModule::IdleSeconds() {
	constexpr int Week = 7 * 86400;
	// Capped at a week: ten days away still count as 604800 seconds.
	return IsGathering() ? std::min(Truncate(TimeFormat::Since(Crypt().LastGetRewardTime)), Week) : 0;
}

void HangUpModule::SettlementBonus() {
	constexpr int IdleRewardsTaken = 232; // a condition of tasks
	ClearLastDropInfo();
	// The first call merely starts the clock, so it finds no full minute and leaves both lists
	// empty.
	if (!IsGathering()) GatherFromNow();
	// Only full minutes count: 150 seconds pay for 2.
	int minutes = IdleSeconds() / 60;
	if (auto *storey = minutes > 0 ? Storey() : nullptr) {
		for (const Cost &each :
		     Costs::Of(storey->handup_reward_type(), storey->handup_reward_id(), storey->handup_reward_num())
		         .Times(minutes))
			DropModule::Merge(Crypt().FixPropList, {.ID = each.id, .Type = each.type, .Num = each.count});
		int drop = storey->handup_rand_drop_id();
		// The fixed rewards are multiplied by the minutes, while here the minutes are passed on as
		// the number of draws.
		if (drop != 0 && CSV::drop_def::Get(drop)) Crypt().OtherPropList = DropModule::AnalysisDropTimes(drop, minutes);
	}
	TaskbarModule::UpdateTaskbarState_Type202_232(IdleRewardsTaken);
}

void HangUpModule::putRewardInBack() {
	// The lists stay filled until ClearLastDropInfo() or the next settlement, so a second call
	// before that hands out the same items again.
	for (const auto *list : {&Crypt().FixPropList, &Crypt().OtherPropList})
		for (const auto &item : *list) DropModule::AddDropProp(item->Type, item->ID, item->Num, DropPropWay::其他);
}

void HangUpModule::ClearLastDropInfo() {
	Crypt().FixPropList.clear();
	Crypt().OtherPropList.clear();
}

int HangUpModule::GetDropNum(const Records<PropInfo> &list, int type, int id) {
	for (const auto &item : list)
		if (item->Type == type && item->ID == id) return item->Num;
	return 0;
}
