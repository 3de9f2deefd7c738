/*
 * Decides which events of the pit are open, how a try at one ends and when it pays. The state lies
 * in the mining record: finished events, times of failures, and one gathering with its start. An
 * event opens by depth and leaves the open list once its id is in FinishEventList, put there by
 * Claim, by a successful BreakThrough or by the last gathering of a limited stock. Gathering runs
 * from MiningEvent4Start through the wait to UpdateEvent4State, which pays.
 */
#include "game/modes/handymen/mining/MiningEvents.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/GameCDManager.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/CityRecords.h"
#include "game/modes/handymen/mining/Drilling.h"
#include "game/modes/handymen/mining/MiningEventListPanel.h"
#include "game/modes/handymen/mining/Pit.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"
#include "game/units/Monster.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/tar_pits_event.h"

#include <algorithm>
#include <cmath>

namespace {

void Pay(const CSV::tar_pits_event &event) {
	DropModule::AddDropProp(event.event_drop_type(), event.event_drop_id(), event.event_drop_num(), 1, true,
	                        DropPropWay::其他);
}

void Finish(int EventID) {
	if (!MiningEvents::IsFinished(EventID)) Mining().FinishEventList.push_back(EventID);
	Mining().EventID = 0;
}

int OfferedEvent() { return PlayerData::Me->ThisAdvertisementInfo->MiningEventID; }
double *FightLost() { return Mining().EventFailTimeDic.Find(AsText(OfferedEvent())); }
double PauseLeft() { return MiningEvents::GetFailNowCDTime(OfferedEvent()); }
// The advert's aid works on the event it was offered for: it gets a pointer to the stored time of
// the loss, null if there is none, and the seconds left.
const Aids::Of soonerInFight(AdvertisementType::挖掘战斗事件CD加速, {.start = FightLost, .left = PauseLeft});

} // namespace

const CSV::tar_pits_event *MiningEvents::Row(int EventID) {
	return EventID ? CSV::tar_pits_event::Find(EventID) : nullptr;
}

bool MiningEvents::IsFinished(int EventID) { return Util::ArrayContain(Mining().FinishEventList, EventID); }

std::vector<int> MiningEvents::GetMiningEventList() {
	std::vector<int> open;
	// The suit must be deeper than the event: one at 50 is still closed at exactly 50. Rows with
	// depth 0 are not listed.
	for (const auto &event : CSV::tar_pits_event::ms_table)
		if (event.event_depth() > 0 && Mining().depth > event.event_depth() && !IsFinished(event.id()))
			open.push_back(event.id());
	return open;
}

bool MiningEvents::IsUrgent(int EventID) {
	return EventID == Pit::GetUnLockLayerEventID() || (IsGathering(EventID) && GetEvent4NeedTime(EventID) <= 0);
}

std::shared_ptr<MonsterInfo> MiningEvents::Opponent(int EventID) {
	auto *row = Row(EventID);
	return row ? Monster::CreateMonster(row->monster_id(), 0, 1, false, false, 1) : nullptr;
}

void MiningEvents::EventFail(int EventID) {
	Mining().EventFailTimeDic[AsText(EventID)] = TimeFormat::GetNowSecondsTime();
	if (MiningEventListPanel::Me) MiningEventListPanel::Me->InitEventState();
}

double MiningEvents::GetFailNowCDTime(int EventID) {
	double *lost = Mining().EventFailTimeDic.Find(AsText(EventID));
	return lost ? GameCDManager::ArmorFightCDTime() * 3600 - TimeFormat::Since(*lost) : 0;
}

void MiningEvents::Claim(int EventID) {
	auto *row = Row(EventID);
	if (!row || IsFinished(EventID)) return;
	// Finished before it is paid, and a finished event returns above, so a second call gives
	// nothing.
	Finish(EventID);
	Pay(*row);
}

int MiningEvents::BreakThroughChance(int EventID) {
	auto *row = Row(EventID);
	if (!row || row->event_judge_num() <= 0) return row ? 100 : 0;
	float share =
	    float(ArmorModule::GetArmorAttrib(ArmorModule::Suit, row->event_judge_id())) / float(row->event_judge_num());
	// The share is cubed, rounded up and capped: 50 of 100 needed gives 0.125, so 13 percent, and
	// 80 gives 52.
	return int(std::min(std::ceil(std::pow(share, 3.0f) * 100), 100.0f));
}

bool MiningEvents::BreakThrough(int EventID) {
	if (BreakThroughChance(EventID) <= Random::Range(0, 100)) {
		Drilling::Break(TimeFormat::GetNowSecondsTime());
		TimeSchedule::KeepGains(); // one try, whatever comes of it
		return false;
	}
	Claim(EventID);
	return true;
}

bool MiningEvents::IsGathering(int EventID) { return Mining().IsMiningEvent4 && Mining().MiningEvent4ID == EventID; }

void MiningEvents::MiningEvent4Start(int EventID) {
	// There is room for one gathering, so a start replaces one that is running.
	Mining().IsMiningEvent4 = true;
	Mining().MiningEvent4ID = EventID;
	Mining().MiningEvent4ST = TimeFormat::GetNowSecondsTime();
}

double MiningEvents::GetEvent4NeedTime(int EventID) {
	auto *row = Row(EventID);
	if (!row) return 0;
	// The table counts minutes and the suit's effect hours: 180 minutes with an effect of 1 leave
	// 120, which is 7200 seconds.
	double needed = (row->collect_time() - 60 * ArmorModule::GetSuitEffect(ArmorModule::SoonerGathered)) * 60;
	return EventID == Mining().MiningEvent4ID ? needed - TimeFormat::Since(Mining().MiningEvent4ST) : needed;
}

int MiningEvents::GetMiningEvent4FinishNum(int EventID) {
	auto *times = Mining().MiningEvent4FinishTimes.Find(AsText(EventID));
	return times ? *times : 0;
}

void MiningEvents::KeepDone() {
	MiningSystem &mining = Mining();
	// With a start of 0 the time passed is as long as it can be, so a suit with longer waits does
	// not reopen one that is over.
	if (mining.IsMiningEvent4 && GetEvent4NeedTime(mining.MiningEvent4ID) <= 0) mining.MiningEvent4ST = 0;
	for (auto &[event, lost] : mining.EventFailTimeDic)
		if (GetFailNowCDTime(ToInt(event)) <= 0) lost = 0;
}

bool MiningEvents::UpdateEvent4State() {
	MiningSystem &mining = Mining();
	int event = mining.MiningEvent4ID;
	if (!mining.IsMiningEvent4 || (event && GetEvent4NeedTime(event) > 0)) return false;
	// Cleared before paying, so the same gathering cannot pay twice.
	mining.IsMiningEvent4 = false;
	mining.MiningEvent4ID = 0;
	mining.MiningEvent4ST = 0;
	auto *row = Row(event);
	if (!row) return true;
	int &times = mining.MiningEvent4FinishTimes[AsText(event)];
	times = NumFormat::Sum(times, 1);
	// A stock of 3 finishes the event at the third gathering; a stock of 0 never does.
	if (row->collect_stock() > 0 && times >= row->collect_stock() && !IsFinished(event))
		mining.FinishEventList.push_back(event);
	Pay(*row);
	return true;
}
