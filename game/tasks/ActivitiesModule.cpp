/*
 * Turns the dates of tables into day numbers and compares them with today to tell which festival
 * or game pass is on. HolidayOn and GetGamePassID return the first row that covers the day, so the
 * order of rows decides when two overlap. RecyclingHolidayProp and InitCodexMessage act on those
 * answers by setting them against what was saved earlier, and change the backpack or the pass's
 * book.
 */
#include "game/tasks/ActivitiesModule.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/items/rewards/GainToast.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/save/Season.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/daily/HolidayExchange.h"
#include "game/tasks/pass/GamePass.h"
#include "tables/gamepass_def.h"
#include "tables/holiday_def.h"
#include "tables/holiday_exchange_def.h"
#include "tables/time_limited_items_def.h"

#include <algorithm>

static constexpr int DaySeconds = 86400;

static int DayOf(int year, int month, int day) { return int(DateTime{year, month, day}.Seconds() / DaySeconds); }

/// 0 for a date that is not complete. Without a year it comes round every year, so in that one, too.
static int DayOf(CSV::Ints date, int year) {
	return date.size() < 3 ? 0 : DayOf(date[0] ? date[0] : year, date[1], date[2]);
}

// Days

bool ActivitiesModule::IsNewWeek(int &LastDay) {
	constexpr int Sunday = 3; // the first one after 1970 began
	// Days gone since Sunday: on day 12 this is (12 - 3) % 7 = 2, as day 10 was the Sunday.
	int today = TimeFormat::GetNowDay(), ofThisWeek = (today - Sunday) % 7;
	// With 2 days gone since Sunday, a day saved 2 days ago is that Sunday itself; one saved 3
	// days ago belongs to the week before.
	return TimeFormat::DaysSince(LastDay) > ofThisWeek;
}

int ActivitiesModule::GetNowMonth() { return TimeFormat::GetDateTime().month; }

int ActivitiesModule::GetNowMonthDayRemaining() {
	DateTime now = TimeFormat::GetDateTime();
	return Util::GetMonthDays(now.year, now.month) - now.day;
}

int ActivitiesModule::GetNowYearMonthDay(CSV::Ints date) {
	return DayOf(date, TimeFormat::GetDateTime().year);
}

// A date that is not complete counts as day 0, which puts the result far below zero.
int ActivitiesModule::GetEndTime(CSV::Ints end_time) { return GetNowYearMonthDay(end_time) - TimeFormat::GetNowDay(); }

int ActivitiesModule::DValueNowDay(int date) {
	// 20260302 splits into 2026, then 202603 % 100 = 3, then 2.
	return DayOf(date / 10000, date / 100 % 100, date % 100) - TimeFormat::GetNowDay();
}

// Festivals

static bool IsBetween(CSV::Ints start, CSV::Ints end, int day) {
	static const int Earliest = DayOf(2021, 12, 27); // festivals that ended before are switched off
	// Dates without a year get the year of the day that is asked about, not the present one, so
	// HolidayOn also works for a day of last year.
	int year = DateTime::From(double(day) * DaySeconds).year, last = DayOf(end, year);
	// An end that is not complete is day 0 and fails the first test, so such a festival is not on.
	return last >= Earliest && DayOf(start, year) <= day && day <= last;
}

bool ActivitiesModule::HolidayIsHappen(CSV::Ints start_time, CSV::Ints end_time) {
	return IsBetween(start_time, end_time, TimeFormat::GetNowDay());
}

int ActivitiesModule::HolidayOn(int day) {
	for (const CSV::holiday_def &festival : CSV::holiday_def::ms_table)
		if (IsBetween(festival.start_time(), festival.end_time(), day)) return festival.id();
	return 0;
}

int ActivitiesModule::GetHappenHolidy() { return HolidayOn(TimeFormat::GetNowDay()); }

std::string ActivitiesModule::GetHolidayRemainingTimestring(int holidy, int type) {
	auto *festival = CSV::holiday_def::Get(holidy);
	if (!festival || type < 1 || type > 3) return "";
	if (type < 3) return DescFormat::GetDesc(festival->continue_desc());
	// Whole days up to the end date, then what is left of today; on the last day the count is 0
	// and the clock alone runs down.
	return AsText(GetEndTime(festival->end_time())) + DescFormat::GetWorldStockDesc(Words::DaysUnit) +
	       TimeFormat::RestOfDay(TimeFormat::GetNowSecondsTime(), ":");
}

void ActivitiesModule::RecyclingHolidayProp() {
	constexpr int LeftoversBecame = 11000;
	int &counted = PlayerData::Me->eventHappenTimes->lastLogineDays;
	// Once today has been counted this returns at once, so it must be called before lastLogineDays
	// is brought up to date.
	if (TimeFormat::GetNowDay() == 0 || TimeFormat::DaysSince(counted) == 0) return; // or nobody knows what day it is
	int festival = GetHappenHolidy(), last = HolidayOn(counted);
	GainToast::Reason reason(Word(LeftoversBecame));
	for (auto &prop : Records<PropInfo>(PlayerData::GetbackpackInfo()->PropList)) {
		auto *row = prop->Type == PropType::FestivalItem ? CSV::time_limited_items_def::Find(prop->ID) : nullptr;
		// Items of the festival that was on at the last counted day are kept this time. When that
		// day lies after the festival as well, neither id matches and they are exchanged.
		if (!row || row->holiday_id() == festival || row->holiday_id() == last) continue;
		// Rounded down: 5 items at a rate of 0.5 give 2. The number is read before DeleteProp
		// takes the item away.
		int num = Truncate(double(prop->Num) * row->exchange_rate());
		BackpackModule::DeleteProp(prop);
		DropModule::AddDropProp(row->target_item_type(), row->target_item_id(), num, DropPropWay::其他);
		DropModule::ShowHint(row->target_item_type(), row->target_item_id(), num);
	}
}

bool ActivitiesModule::IsShowExchangeRedPoint() {
	auto &marked = GameInfoData::Me->codexMessage->ExchangeHintIDList;
	return std::any_of(marked.begin(), marked.end(), [](int id) {
		auto *offer = CSV::holiday_exchange_def::Find(id);
		// Marked ids that have left the table are passed over.
		return offer && HolidayExchange(*offer).GetExchangeMaxNum() > 0;
	});
}

// Game passes

int ActivitiesModule::GetGamePassResidualsDay(int GamePassID) {
	auto *pass = CSV::gamepass_def::Get(GamePassID);
	// A pass that began 10 days ago gives -10 here, and with a pass_continue of 30 there are 20
	// days left.
	return pass ? GetEndTime(pass->start_time()) + pass->pass_continue() : 0;
}

int ActivitiesModule::GetGamePassID() {
	for (const CSV::gamepass_def &pass : CSV::gamepass_def::ms_table) {
		int left = GetGamePassResidualsDay(pass.id());
		// Before the first day more than pass_continue is left, and after the last one less than
		// 0, so both bounds are needed.
		if (0 <= left && left <= pass.pass_continue()) return pass.id();
	}
	return 0;
}

void ActivitiesModule::InitCodexMessage() {
	CodexMessage &book = *GameInfoData::Me->codexMessage;
	int pass = GetGamePassID();
	// Stands before the comparison, so it also runs when the pass has not changed.
	GamePass::NotePurchases();
	if (pass == book.GamePassID) return;
	// Has to come before ChangeSeason, while the book still carries the old pass.
	if (book.GamePassID != 0) GamePass::EndSeason();
	ChangeSeason(book, &CodexMessage::GamePassID, pass);
	const CodexMessage &last = *book.PutAside[0];
	// What was bought carries over from the book put aside: BuyLv 0 here and 3 there gives 3, and
	// a flag set in either one is set here.
	book.BuyLv = std::max(book.BuyLv, last.BuyLv);
	book.IsBuyAdvance |= last.IsBuyAdvance;
	book.IsBuyAdvance2 |= last.IsBuyAdvance2;
	if (pass != 0) TaskbarModule::UpdateCodexTask();
}
