/*
 * Keeps the buffs a player holds, offers new ones and sums up what the held ones give.
 * PushDailyBuff decides whether the choice opens; the panel then calls BeginChoice, and OfferAnew
 * for each further offer. AddBuff and ReplaceBuff change buffIdList and finish with EndChoice,
 * which drops the offer and its counters. ClearBuffByTime must run before the list is relied on,
 * since it removes what has run out.
 */
#include "game/modes/festivals/DailyBuffModule.h"

#include "game/app/Log.h"
#include "game/app/RandomUtil.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/festivals/luck/DailyBuffSelectPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/LoadPanel.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/DateRule.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/Daily_buff_def.h"
#include "tables/game_para.h"

#include <algorithm>
#include <utility>

using namespace DailyBuff;

static const DailyBuffModule::Key key("DailyBuffModule");

namespace {

// Skill is 2, the value BuffedFights.cpp looks for.
enum Effect { None, Attribute, Skill };
// Compared with the duration column; a buff with another value is never ended by IsOver.
enum Duration { OfDay = 1, OfWeek };
constexpr int High = 3; ///< grades from here on are rare

// For ids that ought to exist, as a missing one is logged. Loops over held buffs use Find, which
// passes over unknown ids without a message.
const CSV::Daily_buff_def *Row(int id) {
	auto *row = CSV::Daily_buff_def::Find(id);
	if (!row) Log::Error("buff id not exist: {0}", id);
	return row;
}

int Weight(const CSV::Daily_buff_def &row, BuffUpdataTypeEnum type) {
	switch (type) {
	case BuffUpdataTypeEnum::AD: return row.probability_ad();
	case BuffUpdataTypeEnum::Diamond: return row.probability_diamond();
	default: return row.probability_free();
	}
}

// The first effect decides: a row that starts with None is never offered.
bool HasEffect(const CSV::Daily_buff_def &row) { return !row.effect_type().empty() && row.effect_type()[0] != None; }

bool IsOver(int id, bool isNewDay, bool isNewWeek) {
	auto *row = CSV::Daily_buff_def::Find(id);
	// An unknown id does not count as over, so it stays in the list.
	return row && ((row->duration() == OfDay && isNewDay) || (row->duration() == OfWeek && isNewWeek));
}

void Report(std::string_view what, std::string_view value) {
	TalkingDataMoudle::GameMonitorByKeyValuePair("每日Buff", what, value);
}

} // namespace

// What is held

bool DailyBuffModule::IsHeld(int id) const { return Util::ArrayContain(buffIdList, id); }

void DailyBuffModule::ClearBuffByTime() {
	int day = TimeFormat::GetNowDay(), week = TimeFormat::GetNowTimeStampWeeks();
	// Runs at most once for each change of date; further calls on the same day do nothing.
	if (updateDataDay == day) return;
	bool isNewDay = updateDataDay < day, isNewWeek = updataDataWeek < week;
	// The date went back now, or did so at the last change. In both cases the buffs may have ended
	// by a wrong clock.
	bool wasWrong = !isNewDay || dayBefore > updateDataDay;
	// Taken before the removal, so the buffs that end now are remembered too and can return.
	std::vector<int> last = buffIdList;
	std::erase_if(buffIdList, [=](int id) { return IsOver(id, isNewDay, isNewWeek); });
	// Gives back what a wrong date took. Held on day 10, ended when the clock showed 12, and back
	// on day 10: dayBefore is 10 again, so a day's buff is not over and returns. It must not
	// exceed the limit or join another of its line.
	for (int id : buffsBefore)
		if (wasWrong && !IsOver(id, dayBefore != day, weekBefore != week) && !BuffIsFull() && !HoldsLineOf(id))
			buffIdList.push_back(id);
	// Each exchange moves the last date into the older field and puts today in its place, so the
	// two fields always describe the last two dates seen.
	dayBefore = std::exchange(updateDataDay, day);
	weekBefore = std::exchange(updataDataWeek, week);
	buffsBefore = std::move(last);
}

/// Whether he holds that one, or another of its line.
bool DailyBuffModule::HoldsLineOf(int id) const {
	auto *row = CSV::Daily_buff_def::Find(id);
	return IsHeld(id) || (row && row->buff_type() != 0 && GetBuffTypeMaxGrade(row->buff_type()) > 0);
}

static const DateRule ends([] { DailyBuffModule::Instance->ClearBuffByTime(); });

int DailyBuffModule::GetBuffTypeMaxGrade(int buffType) const {
	int highest = 0;
	for (int id : buffIdList)
		if (auto *row = CSV::Daily_buff_def::Find(id); row && row->buff_type() == buffType)
			highest = std::max(highest, row->grade());
	// 0 means that none of that line is held, which the callers use as a test.
	return highest;
}

bool DailyBuffModule::CanAdd(int buffId) const {
	auto *row = Row(buffId);
	if (!row || IsHeld(buffId)) return false;
	// A full list still takes a buff above grade 1 whose line is held, because AddBuff then writes
	// it over the held one and the list does not grow.
	return !BuffIsFull() || (row->grade() != 1 && row->buff_type() != 0 && GetBuffTypeMaxGrade(row->buff_type()) > 0);
}

bool DailyBuffModule::AddBuff(int buffId) {
	if (!CanAdd(buffId)) return false;
	auto *row = Row(buffId);
	bool isUpgrade = false;
	if (row->grade() != 1 && row->buff_type() != 0)
		for (int &held : buffIdList)
			if (auto *old = CSV::Daily_buff_def::Find(held); old && old->buff_type() == row->buff_type())
				held = buffId, isUpgrade = true;
	if (!isUpgrade) buffIdList.push_back(buffId);
	EndChoice();
	Report("选择buff", DescFormat::GetDesc(row->name()) + ",等级:" + AsText(row->grade()));
	return true;
}

bool DailyBuffModule::CanReplace(int index, int buffid) const {
	// The comma logs first and then returns false.
	if (index < 0 || index >= int(buffIdList.size())) return Log::Error("buff index out of range: {0}", index), false;
	return Row(buffid) && !IsHeld(buffid);
}

bool DailyBuffModule::ReplaceBuff(int index, int buffid) {
	if (!CanReplace(index, buffid)) return false;
	buffIdList[index] = buffid;
	EndChoice();
	return true;
}

int DailyBuffModule::GetBuffGrade(int id) {
	auto *row = Row(id);
	return row ? row->grade() : 0;
}

std::string DailyBuffModule::GetBuffGradeName(int buffID) {
	constexpr int FirstGrade = 3623, Grades = 4;
	int grade = GetBuffGrade(buffID);
	// Grade 2 gives text 3624. An unknown buff has grade 0 and so an empty name.
	return grade >= 1 && grade <= Grades ? Word(FirstGrade + grade - 1) : "";
}

// What is offered

void DailyBuffModule::BeginChoice() {
	ClearSelectData();
	// An offer that was left open is kept, without buffs that have since been taken or have lost
	// their row. Closing and opening the panel therefore brings no new free cards.
	std::erase_if(offered, [this](int id) { return IsHeld(id) || !Row(id); });
	if (!offered.empty()) return;
	// Reset together with the new free offer, as the price of a refresh grows with paidOffers.
	paidOffers = watchedOffers = 0;
	OfferAnew(BuffUpdataTypeEnum::Free);
}

void DailyBuffModule::OfferAnew(BuffUpdataTypeEnum type) {
	offered = GetExhibitionBuff(type);
	if (type == BuffUpdataTypeEnum::Diamond) paidOffers++;
	if (type == BuffUpdataTypeEnum::AD) watchedOffers++;
	TimeSchedule::KeepGains();
}

void DailyBuffModule::EndChoice() {
	// An empty offer is what tells PushDailyBuff and BeginChoice that no choice is pending.
	offered.clear();
	paidOffers = watchedOffers = 0;
	TimeSchedule::KeepGains();
}

/// Draws one by weight, and removes it from the list; null when nothing has a weight.
const CSV::Daily_buff_def *DailyBuffModule::Take(Rows &rows, BuffUpdataTypeEnum type) {
	int total = 0;
	for (auto *row : rows) total += Weight(*row, type);
	if (total < 1) return nullptr;
	int roll = RandomUtil::Range(0, total);
	// Subtracts weights until the roll falls below 0. With weights 50, 30 and 20, a roll of 60
	// goes to 10 and then to -20, so the second is taken. A weight of 0 cannot be hit.
	auto hit = std::ranges::find_if(rows, [&](auto *row) { return (roll -= Weight(*row, type)) < 0; });
	auto *row = *hit;
	rows.erase(hit);
	return row;
}

std::vector<int> DailyBuffModule::GetExhibitionBuff(BuffUpdataTypeEnum type) {
	constexpr int MostTimes = 3;
	Rows candidates;
	for (auto &row : CSV::Daily_buff_def::ms_table) {
		auto shown = buffRepeatTimes.find(row.id());
		bool isTired = shown != buffRepeatTimes.end() && shown->second >= MostTimes;
		// After three showings a buff sits out one offer. Its count is erased at the same time, so
		// it can appear again in the next.
		if (IsHeld(row.id()) || !HasEffect(row) || isTired) {
			buffRepeatTimes.erase(row.id());
			continue;
		}
		// Of a line that is held, lower grades are left out; the same grade and higher ones may
		// appear.
		bool isWorse = row.buff_type() > 0 && row.grade() < GetBuffTypeMaxGrade(row.buff_type());
		if (!isWorse && Weight(row, type) > 0) candidates.push_back(&row);
	}
	std::vector<int> offer;
	// With no more candidates than cards, all are offered without a draw, and these showings are
	// not counted. The list can be short or even empty.
	if (candidates.size() <= buffMaxShowCount) {
		for (auto *row : candidates) offer.push_back(row->id());
		return offer;
	}
	// Take cannot return null here: there are more candidates than draws, and each has a weight
	// above 0.
	for (int i = 0; i < buffMaxShowCount; i++) offer.push_back(Take(candidates, type)->id());
	// Comes before the counting, so that a buff put in by the guarantee is counted and the one it
	// replaced is not.
	if (type != BuffUpdataTypeEnum::Free) MinimumGuarantee(offer, type);
	for (int id : offer) buffRepeatTimes[id]++;
	return offer;
}

/// Puts something good into an offer that has nothing good, and nothing that goes with what is held. For an advert it
/// does so half of the times.
void DailyBuffModule::MinimumGuarantee(std::vector<int> &offer, BuffUpdataTypeEnum type) const {
	if (type == BuffUpdataTypeEnum::AD && RandomUtil::Range(0, 10000) < 5000) return;
	std::vector<int> better;
	bool hasLine = false;
	for (int held : buffIdList) {
		auto *row = CSV::Daily_buff_def::Find(held);
		if (!row) continue;
		hasLine |= row->buff_type() > 0;
		if (std::ranges::any_of(offer, [&](int id) { return Row(id)->buff_type() == row->buff_type(); })) return;
		if (int next = row->grade() < High ? GetNextBuff(held) : 0; next && !Util::ArrayContain(offer, next))
			better.push_back(next);
	}
	// Also keeps the offer free of doubles: past this point it holds nothing of grade 3 or more,
	// so a buff from GetBuffByGrade(High) cannot be in it already.
	if (std::ranges::any_of(offer, [](int id) { return GetBuffGrade(id) >= High; })) return;
	// Without a held line it is a grade 3 buff that belongs to none; otherwise it is the next
	// grade of something held, each equally likely. 0 means that nothing fits, and the offer stays
	// as it was.
	int sure = !hasLine         ? GetBuffByGrade(High, type)
	           : better.empty() ? 0
	                            : better[RandomUtil::Range(0, int(better.size()))];
	if (sure) offer[RandomUtil::Range(0, int(offer.size()))] = sure;
}

int DailyBuffModule::GetNextBuff(int id) const {
	auto *held = Row(id);
	for (auto &row : CSV::Daily_buff_def::ms_table)
		if (held && row.buff_type() == held->buff_type() && row.grade() == held->grade() + 1 && HasEffect(row) &&
		    !IsHeld(row.id()))
			return row.id();
	return 0;
}

int DailyBuffModule::GetBuffByGrade(int grade, BuffUpdataTypeEnum type) const {
	Rows rows;
	for (auto &row : CSV::Daily_buff_def::ms_table)
		if (!IsHeld(row.id()) && row.buff_type() <= 0 && HasEffect(row) && row.grade() == grade) rows.push_back(&row);
	auto *row = Take(rows, type);
	return row ? row->id() : 0;
}

bool DailyBuffModule::IsOpen() {
	constexpr int Arena = 8; ///< row of function_open_def
	return Util::ArrayContain(WorldRecords::Progress().OpenFunctionList, Arena);
}

bool DailyBuffModule::PushDailyBuff(PushUIEnum place) {
	constexpr int Chances[] = {117, 120, 121, 124, 118, 119, 122, 123, 125, 126, 127};
	int number = int(place);
	if (DailyBuffSelectPanel::Me || !IsOpen()) return false;
	// A choice that is still pending opens again at once, without a roll.
	if (!Instance->offered.empty()) return bool(Open<DailyBuffSelectPanel>());
	auto &opened = Instance->ShowPushUIList;
	// The places up to this one open the choice for certain the first time, and are noted so that
	// later visits depend on chance.
	if (place <= PushUIEnum::博物馆 && !Util::ArrayContain(opened, number)) {
		opened.push_back(number);
		return bool(Open<DailyBuffSelectPanel>());
	}
	// Places count from 1, and the rows do not follow their order: place 1 reads row 117, place 5
	// row 118.
	auto *chance = CSV::game_para::Get(Chances[number - 1]);
	// para is a chance out of 10000: at 2500 the rolls 0 to 2499 open the panel, a quarter of
	// them. The roll comes before Open, so a failed one opens nothing.
	if (!chance || chance->para() <= float(RandomUtil::Range(0, 10000)) || !Open<DailyBuffSelectPanel>()) return false;
	constexpr const char *Names[] = {"争霸赛",           "登峰对决",       "群岛争夺",      "博物馆",
	                                 "争霸赛胜利",       "争霸赛失败",     "群岛抢夺胜利",  "群岛抢夺失败",
	                                 "博物馆掠夺开始前", "博物馆掠夺胜利", "博物馆掠夺失败"};
	Report("选择界面显示", Names[number - 1]);
	return true;
}

// What it does

int DailyBuffModule::GetBuffEffect(int AttribID, int TargetType, int isPercent) const {
	int sum = 0;
	for (int id : buffIdList) {
		auto *row = CSV::Daily_buff_def::Find(id);
		// The columns of a row run side by side, so index i describes one effect in each of them.
		// Effects are added up, not multiplied: 10 and 15 give 25. Flat and percent values need
		// separate calls.
		for (int i = 0; row && i < row->effect_type().size(); i++) {
			int target = row->point_to_object()[i];
			if (row->effect_type()[i] == Attribute && row->para1()[i] == AttribID &&
			    row->is_percent()[i] == isPercent && (target == TargetType || target == Everybody))
				sum += row->para2()[i];
		}
	}
	return sum;
}
