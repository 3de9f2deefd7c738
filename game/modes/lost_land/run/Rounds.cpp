/*
 * Walks the explorer from box to box and books what a stop brings. InitNextActive picks the next
 * box and starts a round; ArriveTarget closes it with the experience, the cost and the event of
 * the box he reaches. UpdateExploreProgress drives this by the clock, ConclusionExploreReward
 * catches up on missed time, and UpdateRound runs a given number at once, all on the state in
 * Land(). The end has two steps: Finish sets IsFinishExplore, which stops the rounds that cost
 * supplies, and Conclude sets IsEndExplore and counts the result.
 */
#include "game/modes/lost_land/run/Rounds.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/items/boxes/BoxDropModule.h"
#include "game/modes/lost_land/LostLandEvents.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/lost_land/camp/CampStall.h"
#include "game/modes/lost_land/camp/LostLandSkillModule.h"
#include "game/modes/lost_land/run/BoxRing.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/modes/lost_land/run/RunClock.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"
#include "tables/lostland_map_def.h"

void Rounds::InitLostLandInfo(int MapID) {
	LostLandInfo &land = Land();
	auto *map = CSV::lostland_map_def::Get(MapID);
	land.MapID = MapID;
	land.StartTime = TimeFormat::GetNowSecondsTime();
	// ResourceValue is not reset here, because SetOut has just filled it; SecondsToRank also lives
	// on from one exploration to the next.
	land.PropSpeedUpTime = land.ExpendsResourceValue = 0;
	land.ExploreBoxNum = land.PassRoundTimes = land.ExploreExperience = 0;
	land.ChallengeBossTimes = land.ChallengeBossWinTimes = 0;
	land.NowBoxId = map ? map->grids_start_id() : 0;
	land.EventList.clear();
	land.AllStayBoxDic.Clear();
	land.DropList.clear();
	land.PurgingTimes = land.lostLandAltars.UnLockTimes;
	land.IsEndExplore = land.IsFinishExplore = false;
	land.losLandShop.UpdateTime = "0";
	CampStall::UpdateShop();
	InitNextActive();
}

void Rounds::InitNextActive() {
	BoxRing::GetNextBoxID();
	BoxRing::ResetMoveSpeed();
	BoxRing::ResetMoveState(0);
	if (LostLandExplorePanel::Me) LostLandExplorePanel::Me->InitLight();
}

void Rounds::Finish() {
	Land().IsFinishExplore = true;
	Land().EndTime = TimeFormat::GetNowSecondsTime();
}

int Rounds::ExploredTime() {
	// The present length of a round is applied to the whole exploration: 12 boxes less 2 passed
	// rounds, at 300 seconds, make 3000.
	return Truncate(RunClock::GetExploreRoundTime() * (Land().ExploreBoxNum - Land().PassRoundTimes));
}

/// The rank list counts whole hours, and most explorations are shorter.
void Rounds::Conclude() {
	constexpr int Ranks = 4, Hour = 3600, CameToItsEnd = 215;
	if (std::exchange(Land().IsEndExplore, true)) return;
	// The remainder below an hour is carried over: 3000 seconds kept and 5000 explored make 8000,
	// so 2 hours go to the list and 800 seconds wait for the next exploration.
	int explored = NumFormat::Sum(Land().SecondsToRank, ExploredTime());
	LeaderboardMoudle::RecordsScoreOfRow(Ranks, explored / Hour);
	Land().SecondsToRank = explored % Hour;
	TaskbarModule::UpdateTaskbarState_Type63();
	TalkingDataMoudle::GameEventMonitor("结算迷失之地");
	// What follows counts explorations that used up their supplies; one that still could pay a
	// round, stopped by the time limit for example, ends here.
	if (RunClock::ResourceIsEnough()) return;
	PlayerData::Me->eventHappenTimes->LostlandEndTimes++;
	TaskbarModule::UpdateTaskbarState_Type202_232(CameToItsEnd);
	BoxDropModule::EventHappen(GameEventType::迷失之地正常结算);
}

/// The player hears of an end that he did not choose.
static void RunOut() {
	Rounds::Finish();
	if (LostLandExplorePanel::Me) LostLandExplorePanel::Me->TellEnd();
}

// The end of a round

void Rounds::UpdateExploreProgress() {
	// A reference, so that the second look at the time below sees what the catch-up has left
	// there.
	double &begun = Land().LastUpdateProgressTime, round = RunClock::GetExploreRoundTime();
	if (Land().IsFinishExplore || TimeFormat::Since(begun) <= round) return;
	if (BoxRing::Boxes().empty()) return RunOut(); // nowhere to go
	// He has gone on while nobody looked after him, as behind a boss's screen.
	if (TimeFormat::Since(begun) > 2 * round) ConclusionExploreReward();
	if (Land().IsFinishExplore || TimeFormat::Since(begun) <= round) return;
	ArriveTarget(true);
	SetIsExploreFinish() ? RunOut() : InitNextActive();
}

/// A round that would not end in time is not begun.
bool Rounds::SetIsExploreFinish() {
	// This asks and changes nothing; the caller ends the exploration. With 200 seconds left and
	// rounds of 300 the answer is true, however many supplies remain.
	double left = RunClock::GetExploreRemainingTime();
	return !RunClock::ResourceIsEnough() || left < 0 || RunClock::GetExploreRoundTime() > left;
}

void Rounds::ArriveTarget(bool IsNeedExpends) {
	if (!Land().NextBoxID) BoxRing::GetNextBoxID();
	// GetExp has to come before ExploreEventTrigger, which overwrites NowBoxId with the box just
	// reached.
	GetExp();
	if (IsNeedExpends) RunClock::ResourceConsumption();
	ExploreEventTrigger();
}

/// From the box that he leaves.
void Rounds::GetExp() {
	int box = Land().NowBoxId, level = BoxRing::GetBoxLv(box);
	auto *row = CSV::lostland_grid_def::Find(box);
	if (!row || level >= row->exp_values().size()) return;
	// The skill effect is a percentage: 150 turns a table value of 40 into 60.
	int experience = Truncate(LostLandSkillModule::GetSkillEffect(LostLandSkillModule::MoreExperience) / 100 *
	                          float(row->exp_values()[level]));
	if (experience > 0) LostLandPropDrop(row->exp_types()[level], row->exp_ids()[level], experience, false);
}

/// Finds are taken along, anything else waits.
void Rounds::ExploreEventTrigger() {
	LostLandInfo &land = Land();
	land.ExploreBoxNumDic[AsText(land.MapID)]++;
	land.ExploreBoxNum++;
	// NextBoxID goes back to 0, which ArriveTarget reads as no box chosen yet.
	int box = land.NowBoxId = std::exchange(land.NextBoxID, 0);
	land.AllStayBoxDic[AsText(box)]++;
	auto *event = LostLandEvents::Of(box);
	if (!event) return;

	std::vector<std::string> finds;
	int waiting = 0;
	if (event->event_type() == LostLandEvents::Finds) {
		auto find = [&](int drop) {
			for (std::string &text : LostLandDrop(drop, false)) finds.push_back(std::move(text));
		};
		// One drop is certain; two more have a chance of their own, with the chance in paras1 and
		// paras3 and the drop row in paras2 and paras4.
		find(event->drop_id());
		if (Hits(event->event_paras1()[0])) find(Truncate(event->event_paras2()[0]));
		if (Hits(event->event_paras3()[0])) find(Truncate(event->event_paras4()[0]));
	} else {
		// For these events the first value of paras1 is no chance but becomes UseTimes. They stay
		// in EventList until DeleteEvent.
		waiting = event->id();
		land.EventList.push_back(std::make_shared<EventInfo>(
		    EventInfo{.ID = waiting, .Type = event->event_type(), .UseTimes = Truncate(event->event_paras1()[0])}));
	}
	if (LostLandExplorePanel::Me) LostLandExplorePanel::Me->InitDropIcon(box, finds, waiting);
}

// Several rounds at once

void Rounds::UpdateRound(int RoundNum) {
	while (RoundNum-- > 0 && !Land().IsFinishExplore) {
		// Supplies are checked before and after the arrival, the time limit not at all. With 25
		// supplies, a cost of 10 and 5 rounds asked for, two rounds are made and the exploration
		// ends with 5 left.
		if (RunClock::ResourceIsEnough()) ArriveTarget(true);
		if (!RunClock::ResourceIsEnough()) return RunOut();
		InitNextActive();
	}
}

void Rounds::UpdateRoundNoExpends(int RoundNum) {
	while (RoundNum-- > 0) {
		ArriveTarget(false);
		// Between rounds a next box is needed even when the exploration is finished; after the
		// last round a finished one is not set going again.
		if (RoundNum > 0 || !Land().IsFinishExplore) InitNextActive();
	}
}

/// Whoever comes back long after the end finds the rounds that fitted in. When there are none left, the last one ends
/// before his eyes.
void Rounds::ConclusionExploreReward() {
	LostLandInfo &land = Land();
	if (land.IsFinishExplore) return;
	double since = TimeFormat::Since(land.LastUpdateProgressTime), left = RunClock::GetExploreRemainingTime();
	if (left > 0) return UpdateRound(RunClock::RoundsIn(since));
	// left is negative here, so the sum is the time that remained at LastUpdateProgressTime. 1000
	// seconds since then and a limit passed 400 seconds ago leave 600, which is 2 rounds of 250.
	// With less than one round UpdateExploreProgress closes it.
	int rounds = RunClock::RoundsIn(since + left);
	if (rounds < 1) return;
	UpdateRound(rounds);
	if (!land.IsFinishExplore) RunOut();
}

// What it brings

void Rounds::DeleteEvent(int index) {
	auto &events = Land().EventList;
	// A negative index becomes a huge number in the cast and is turned away as well.
	if (size_t(index) >= events.size()) return;
	events.erase(events.begin() + index);
	if (LostLandExplorePanel::Me) LostLandExplorePanel::Me->InitFunction();
}

std::vector<std::string> Rounds::LostLandDrop(int DropID, bool IsShowHint) {
	std::vector<std::string> finds = DropModule::AnalysisDrop(DropID, 1, 0);
	for (const std::string &text : finds)
		if (auto find = DropModule::ReadDrop(text)) LostLandPropDrop(find->Type, find->ID, find->Num, IsShowHint);
	// The texts are returned as rolled, including those that ReadDrop could not read and that gave
	// nothing.
	return finds;
}

void Rounds::LostLandPropDrop(int pType, int pID, int pNum, bool IsShowHint) {
	DropModule::AddDropProp(pType, pID, pNum, DropPropWay::其他);
	DropModule::Merge(Land().DropList, {.ID = pID, .Type = pType, .Num = pNum});
	// Each map has lore of its own, and errands and wheels bring some, too.
	if (pType == PropType::Points && Map() && pID == Map()->exp_id()) Land().ExploreExperience += pNum;
	if (IsShowHint) DropModule::ShowHint(pType, pID, pNum);
}
