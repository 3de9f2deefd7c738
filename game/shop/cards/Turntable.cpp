// The rules of the month card's turntable: its issues, its draws and what they cost.

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/text/Punctuation.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/offers/selling/Selling.h"
#include "game/ui/Toast.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/game_para.h"
#include "tables/roulette_def.h"

#include <algorithm>

using CSV::roulette_def;

namespace {

enum { PrizesAreBack = 3237, AllAreThere = 11081 };
constexpr int Endless = -1, Pointers = 3;
constexpr int IssueBegins = 8; ///< o'clock on the first of a month

const roulette_def *RowOf(int stage) {
	for (auto &row : roulette_def::ms_table)
		if (row.per_issue_id() == stage) return &row;
	return nullptr;
}

/// They take turns, one each month.
int IssueAfter(int stage) {
	if (!RowOf(stage)) return stage;
	// With rows 1, 2 and 3, issue 3 is followed by that of the first row, 1.
	return RowOf(stage + 1) ? stage + 1 : roulette_def::ms_table.begin()->per_issue_id();
}

/// How many have begun before a second of the game's calendar.
int IssuesUntil(double seconds) {
	// Eight hours are taken off, so that the count rises at eight on the first: 1 March 2024,
	// 07:59 gives 24290 and 08:00 gives 24291. Only differences between such counts are used.
	DateTime date = DateTime::From(seconds - IssueBegins * 3600);
	return date.year * 12 + date.month;
}

/// The issues take turns, so after a long absence the one on the wheel may bear the number of the present one.
bool HaveIssuesGoneRound(int sinceDay) {
	auto monthOf = [](DateTime date) { return date.year * 12 + date.month; };
	int months = monthOf(TimeFormat::GetDateTime()) - monthOf(DateTime::From(sinceDay * 86400.0));
	// With three rows, a wheel last updated in January has gone round in April.
	return months >= int(roulette_def::ms_table.size());
}

void Report(std::string_view what) { TalkingDataMoudle::GameMonitorByKeyValuePair("月卡", what, "*"); }

// The prize must be on the wheel. On 2, 5, 7 the neighbour of 5 is 7 and that of 7 is 5; a single
// prize is its own.
int Neighbour(const std::vector<int> &wheel, int prize) {
	auto at = std::ranges::find(wheel, prize);
	if (at + 1 != wheel.end()) return at[1];
	return at == wheel.begin() ? prize : at[-1];
}

void SaveSoon() {
	constexpr int SavesAfterDraws = 113;
	auto *setting = CSV::game_para::Find(SavesAfterDraws);
	if (setting && setting->para() == 1 && TimeSchedule::Me) TimeSchedule::Me->NeedSaveFile();
}

} // namespace

// Issues

const roulette_def *MonthCardManager::Issue() const { return RowOf(StageTabID); }

void MonthCardManager::Init() {
	if (!Issue()) CheckStageID();
}

/// An issue that the table lacks shows the latest one that it has.
void MonthCardManager::CheckStageID() {
	if (*StageID == 0) return;
	// OldStageID keeps the issue's real number, StageTabID the one shown: with rows 1 to 3 and
	// issue 5 they become 5 and 3.
	OldStageID = StageID;
	StageTabID = 0;
	for (auto &row : roulette_def::ms_table) StageTabID = std::max(StageTabID, row.per_issue_id());
	if (RowOf(StageID)) StageTabID = StageID;
	IsNeedReset = true;
}

void MonthCardManager::CheckLuckyDrawIsUpdate() {
	if (*StageID == 0 || TimeFormat::GetNowSecondsTime() == 0) return;
	DateTime now = TimeFormat::GetDateTime();
	int today = TimeFormat::GetNowDay();
	if (now.day == 1 && now.hour < IssueBegins) return;
	// StageID and stageNamedAt are shared by the games of this run. The time moves up together
	// with the issue; otherwise the next call would add the same months again.
	int begun = IssuesUntil(TimeFormat::GetNowSecondsTime()) - IssuesUntil(*stageNamedAt);
	if (begun > 0) stageNamedAt = TimeFormat::GetNowSecondsTime();
	for (; begun > 0; begun--) StageID = IssueAfter(StageID);
	if (IsNeedReset && *StageID == OldStageID) return;
	// Zero matches no issue here, so neither the test below nor Reset takes the old wheel for the
	// present one.
	if (HaveIssuesGoneRound(UpdateLuckyDrawDay)) OldStageID = UpdateStageID = 0;
	// Nothing to do for the same issue, unless the table has its row and the wheel still shows
	// another.
	if (*StageID == OldStageID && (!RowOf(StageID) || StageTabID == *StageID)) return;
	UpdateLuckyDrawDay = today;
	CheckStageID();
}

void MonthCardManager::Reset() {
	int month = TimeFormat::GetDateTime().month;
	if (!IsNeedReset || (UpdateMonth == month && UpdateStageID == *StageID)) return;
	// Must be copied before the fields below are overwritten, under the month and issue to which
	// it belonged.
	auto last = std::make_shared<Wheel>(
	    Wheel{WheelMonth, UpdateStageID, RewardRecords, GrandPrizesRecords, CumulativeTimes, resetTurntableTimes});
	// One wheel is kept. Going from June to July puts June's aside; going back takes it from
	// `before` and puts July's aside. Another month in between loses it.
	Records<Wheel> before = std::exchange(PutAside, {last});
	UpdateMonth = month;
	UpdateStageID = StageID;
	UpdateLuckyDrawDay = TimeFormat::GetNowDay();
	WheelMonth = TimeFormat::GetNowTimeStampMonth();
	IsNeedReset = false;
	resetTurntableTimes = 0;
	ResetTurntable();
	// Month and issue must both match. WheelMonth counts on over the years, so the same month of
	// another year does not match.
	if (before.empty() || before[0]->Month != WheelMonth || before[0]->StageID != UpdateStageID) return;
	RewardRecords = before[0]->RewardRecords;
	GrandPrizesRecords = before[0]->GrandPrizesRecords;
	CumulativeTimes = before[0]->CumulativeTimes;
	resetTurntableTimes = before[0]->resetTurntableTimes;
}

// Serves a new issue and a paid reset alike, so it leaves resetTurntableTimes, which sets the
// price, to the callers.
void MonthCardManager::ResetTurntable() {
	RewardRecords.clear();
	CumulativeTimes = GrandPrizesRecords = 0;
}

// Must run before the day's counters are read, as yesterday's would still stand there.
void MonthCardManager::UpdateDataForDay() {
	if (TimeFormat::DaysSince(LastUpdateDay) == 0) return;
	RaffleTimes = DiamondsRaffleTimes = 0;
	LastUpdateDay = TimeFormat::GetNowDay();
}

// The wheel

std::vector<int> MonthCardManager::GetTurntsbleLayout() {
	// Both calls may change the issue and the records, so they come before the row is read.
	CheckLuckyDrawIsUpdate();
	Reset();
	std::vector<int> wheel;
	auto *row = Issue();
	// Blanks (0) and endless prizes (-1) stay for good, others while a piece is left.
	for (int i = 0; row && i < row->ordinary_prize_number().size(); i++)
		if (row->ordinary_prize_number()[i] < 1 || GetRewardNum(i) > 0) wheel.push_back(i);
	return wheel;
}

// Counts pieces, not draws: a prize that two pointers took in one draw counts twice.
int MonthCardManager::ExtractedRewardNum(int index) const {
	int hits = 0;
	for (auto &draw : RewardRecords) hits += int(std::ranges::count(draw, index));
	return hits;
}

int MonthCardManager::GetRewardNum(int index) const {
	int stock = Issue() ? Issue()->ordinary_prize_number()[index] : 0;
	// Two pointers can take the last piece, so the difference may fall below 0 and is held there.
	return stock < 1 ? stock : std::max(stock - ExtractedRewardNum(index), 0);
}

int MonthCardManager::GetPrizeProbability(int index) const {
	return Issue() && index < Issue()->ordinary_prize_odds().size() ? Issue()->ordinary_prize_odds()[index] : 0;
}

std::string MonthCardManager::GetProbabilityDesc() const {
	return Issue() ? DescFormat::GetDesc(Issue()->odds_desc()) : "";
}

std::vector<std::string> MonthCardManager::GetRewardRecordsString() const {
	std::vector<std::string> lines;
	auto *row = Issue();
	// Each draw gives a line, an empty one when it gave nothing. Places that the present row lacks
	// are left out.
	for (auto &draw : RewardRecords) {
		std::string &line = lines.emplace_back();
		for (int prize : draw) {
			if (!row || prize < 0 || prize >= row->ordinary_prize_type().size()) continue;
			line += Format("{0}{1}*{2}", line.empty() ? "" : Punctuation::Comma(),
			               PropModule::GetPropName(row->ordinary_prize_type()[prize], row->ordinary_prize_id()[prize]),
			               row->each_reward_contains_num()[prize]);
		}
	}
	return lines;
}

// Paying

int MonthCardManager::HaveRaffleNeedProp() const {
	// Looks at the first entry of the price only; PropIsEnought and PropsRaffle go through all.
	return Issue() ? BackpackModule::GetPropNum(Issue()->lotteries_type()[0], Issue()->lotteries_id()[0]) : 0;
}

int MonthCardManager::GetRaffleNeedProp() const { return Issue() ? Issue()->lotteries_number()[0] : 0; }

std::string MonthCardManager::GetRaffleNeedPropName() const {
	return Issue() ? PropModule::GetPropName(Issue()->lotteries_type()[0], Issue()->lotteries_id()[0]) : "";
}

bool MonthCardManager::PropIsEnought() const {
	auto *row = Issue();
	for (int i = 0; row && i < row->lotteries_type().size(); i++)
		if (BackpackModule::GetPropNum(row->lotteries_type()[i], row->lotteries_id()[i]) < row->lotteries_number()[i])
			return false;
	return row;
}

bool MonthCardManager::RaffleTimesIsEnough() {
	constexpr int DrawsADay = 10;
	UpdateDataForDay();
	return RaffleTimes < DrawsADay;
}

int MonthCardManager::GetRaffleNeedDiamond() {
	constexpr int RisesAfter = 3, Rise = 10, Dearest = 200;
	UpdateDataForDay();
	int base = Issue() ? Issue()->diamonds_num() : 0;
	// With a base of 100, the day's first four draws cost 100, the fifth 110, and from the
	// fourteenth on 200.
	return std::min(base + Rise * std::max(0, DiamondsRaffleTimes - RisesAfter), Dearest);
}

// Takes the tickets without checking them or the day's limit; PropIsEnought and
// RaffleTimesIsEnough must be asked before.
void MonthCardManager::PropsRaffle(Drawn CallBack) {
	auto *row = Issue();
	if (!row) return;
	for (int i = 0; i < row->lotteries_type().size(); i++)
		BackpackModule::DeleteProp(row->lotteries_type()[i], row->lotteries_id()[i], row->lotteries_number()[i]);
	RaffleTimes++;
	Raffle(CallBack);
	Report("用奖券转动一次");
}

/// Whether the next issue has begun meanwhile, with other prizes.
static std::function<bool()> IsOtherIssueThan(int shown) {
	return [shown] {
		MonthCardManager::Present().GetTurntsbleLayout();
		return MonthCardManager::Present().StageTabID != shown;
	};
}

void MonthCardManager::DiamondRaffle(Drawn CallBack) {
	if (!Issue()) return;
	// Goes through Present() when it runs instead of holding `this`, and counts the draw only
	// then, after its price was worked out.
	auto paid = [CallBack] {
		Present().DiamondsRaffleTimes++;
		Present().Raffle(CallBack);
		Report("用钻石转动一次");
	};
	Selling::SpendOrTopUp(GetRaffleNeedDiamond(), "月卡抽奖", paid, IsOtherIssueThan(StageTabID));
}

bool MonthCardManager::NothingIsGone() const {
	auto *row = Issue();
	// GetRewardNum returns blanks and endless prizes unchanged, so only limited ones can differ.
	for (int i = 0; row && i < row->ordinary_prize_number().size(); i++)
		if (GetRewardNum(i) != row->ordinary_prize_number()[i]) return false;
	return GrandPrizesRecords == 0;
}

int MonthCardManager::GetResetTurntsbleDiamonds() const {
	static constexpr int Prices[] = {300, 500, 700};
	// 300, then 500, then 700 for each further one, until Reset sets the count back for a new
	// issue.
	return Prices[std::clamp(resetTurntableTimes, 0, 2)];
}

void MonthCardManager::DiamondResetTurntsble(std::function<void()> callBack) {
	int shown = StageTabID;
	GetTurntsbleLayout();
	if (StageTabID != shown) { // a new issue has brought all prizes back, and for nothing
		if (callBack) callBack();
		return Toast(PrizesAreBack);
	}
	if (NothingIsGone()) return Toast(AllAreThere);
	auto paid = [callBack] {
		Present().resetTurntableTimes++;
		Present().ResetTurntable();
		if (callBack) callBack();
		Toast(PrizesAreBack);
		Report("钻石重置月卡转盘");
	};
	Selling::SpendOrTopUp(GetResetTurntsbleDiamonds(), "重置月卡转盘", paid, IsOtherIssueThan(shown));
}

// A draw

bool MonthCardManager::GrandPrizesIsEnd() const {
	// The count is an index into guarant_times, so a negative one ends the prizes, too.
	return !Issue() || GrandPrizesRecords < 0 || GrandPrizesRecords >= Issue()->guarant_times().size();
}

int MonthCardManager::InsuranceGuarantTimes() const {
	return GrandPrizesIsEnd() ? -1 : Issue()->guarant_times()[GrandPrizesRecords];
}

// Odds count relative to the prizes still on the wheel, which must not be empty. With odds 20, 30
// and 50, a roll of 35 leaves 15 and then -15, so the second is taken. When all odds are 0, the
// last one is.
int MonthCardManager::Point(const std::vector<int> &wheel) const {
	int total = 0;
	for (int prize : wheel) total += GetPrizeProbability(prize);
	int rest = total > 0 ? RandomUtil::Range(0, total) : 0;
	for (int prize : wheel)
		if ((rest -= GetPrizeProbability(prize)) < 0) return prize;
	return wheel.back();
}

void MonthCardManager::Raffle(const Drawn &CallBack) {
	constexpr int ShyUntil = 20; ///< draws during which the third pointer does not join the other two
	CumulativeTimes++;
	std::vector<int> wheel = GetTurntsbleLayout(), pointers, granted;
	if (wheel.empty()) return;
	auto &row = *Issue();

	for (int i = 0; i < Pointers; i++) pointers.push_back(Point(wheel));
	bool areTogether = std::ranges::count(pointers, pointers[0]) == Pointers;
	bool threeAlike = areTogether && row.ordinary_prize_number()[pointers[0]] < 1;
	if (areTogether && !GrandPrizesIsEnd() && CumulativeTimes < ShyUntil)
		pointers.back() = Neighbour(wheel, pointers[0]);

	// Only earlier draws count against the stock, so two pointers may both take a last piece.
	for (int prize : pointers) {
		// A blank has 0 left and is skipped: it is neither granted nor recorded.
		if (GetRewardNum(prize) != Endless && GetRewardNum(prize) < 1) continue;
		granted.push_back(prize);
		DropModule::AddDropProp(row.ordinary_prize_type()[prize], row.ordinary_prize_id()[prize],
		                        row.each_reward_contains_num()[prize], DropPropWay::月卡);
	}
	RewardRecords.push_back(granted);
	bool grand = WinsGrandPrize(threeAlike);
	// The callback gets all three places, blanks included, since the pointers have to stop there.
	if (CallBack) CallBack(pointers, grand);
	SaveSoon();
}

bool MonthCardManager::WinsGrandPrize(bool threeAlike) {
	// The first test must stay first: with no prize left, InsuranceGuarantTimes gives -1, which
	// every count reaches. With a guarantee of 50, the draw that brings the count to 50 wins.
	if (GrandPrizesIsEnd() || (!threeAlike && CumulativeTimes < InsuranceGuarantTimes())) return false;
	auto &row = *Issue();
	// The old count is this prize's place in the additional lists, so the first win takes entry 0.
	int prize = GrandPrizesRecords++;
	CumulativeTimes = 0;
	DropModule::AddDropProp(row.additional_prize_type()[prize], row.additional_prize_id()[prize],
	                        row.additional_prize_number()[prize], DropPropWay::月卡);
	if (threeAlike) Report("未保底中大奖");
	return true;
}
