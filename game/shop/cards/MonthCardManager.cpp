/*
 * Keeps the state of the month card and works out how long it runs. Init_ServerData replaces the
 * state with what the server tells, Deliver extends it after a purchase, and CheckCard ends or
 * revives it by the clock and notes the last day in the present game. The older silver and gold
 * cards are kept apart and run for a fixed 30 days. The counts of exchanges are reset here by day,
 * week and month.
 */
#include "game/shop/cards/MonthCardManager.h"

#include "engine/base/Json.h"
#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/GameInfoData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/TalkingDataMoudle.h"
#include "tables/nobility_respond_exchange_normal.h"

#include <algorithm>
#include <cstdlib>

Global<bool> MonthCardManager::IsBuyMonthCard;
Global<bool> MonthCardManager::IsReceiveDailyMonthCardReward;
Global<int> MonthCardManager::GetMonthCardRewardDay;
Global<int64_t> MonthCardManager::BuyMonthCardTime;
// Counted from the day in BuyMonthCardTime, not from today.
Global<int64_t> MonthCardManager::MonthCardRemainingDays;
Global<int> MonthCardManager::MonthCardBuyTimes;
Global<int> MonthCardManager::StageID;
// True once a readable answer with card data has come; until then Runs goes by the last day noted
// in the game.
Global<bool> MonthCardManager::IsKnown;
Global<int> MonthCardManager::ToldOn;
Global<double> MonthCardManager::stageNamedAt;

namespace {

enum { TimeLeft = 2318 };
constexpr int64_t Day = 86400, Hour = 3600;
constexpr int DaysOfMonth = 30;

constexpr struct Length {
	int id, months;
	const char *event;
} Cards[] = {{10, 1, "购买月卡"}, {11, 3, "购买季卡"}, {12, 6, "购买半年卡"}};
constexpr int Gathering = 3, GatheringAgain = 4;

Global<MonthCardManager::OldCard> silver, gold;
Global<bool> hasRunOut; ///< by this device's clock, which may have been wrong then

bool IsCount(const Json &value, int64_t most) { return value.Int64(-1) >= 0 && value.Int64() <= most; }

// Checks the whole answer before any of it is used, so that a bad one cannot leave the state half
// changed. The remaining days and mcTimes may be absent, but if present must be in range.
bool IsWhole(const Json &monthCard) {
	constexpr int64_t Many = 1'000'000, LatestTime = 100'000'000'000'000;
	auto isCard = [](const Json &card) {
		return IsCount(card["type"], Many) && IsCount(card["buyTime"], LatestTime) && card.Has("receive") &&
		       (!card.Has("remainingDays") || IsCount(card["remainingDays"], Many));
	};
	return IsCount(monthCard["stage"], Many) && monthCard["card"].IsArray() &&
	       std::ranges::all_of(monthCard["card"].Elements(), isCard) &&
	       (!monthCard.Has("mcTimes") || IsCount(monthCard["mcTimes"], Many));
}

} // namespace

MonthCardManager &MonthCardManager::Present() { return *GameInfoData::Me->monthCardManager; }

// Any id other than Silver gives the gold card.
MonthCardManager::OldCard &MonthCardManager::Card(int id) { return id == Silver ? *silver : *gold; }

// StageID, ToldOn and stageNamedAt keep their values.
void MonthCardManager::ResetData() {
	IsBuyMonthCard = false;
	IsReceiveDailyMonthCardReward = false;
	GetMonthCardRewardDay = 0;
	BuyMonthCardTime = 0;
	MonthCardRemainingDays = 0;
	MonthCardBuyTimes = 0;
	IsKnown = false;
	hasRunOut = false;
}

void MonthCardManager::Init_ServerData(const Json &monthCard) {
	// Null means that there is no card and clears the state, while data that cannot be read leaves
	// the state as it was.
	if (monthCard.IsNull()) return ResetData();
	if (!IsWhole(monthCard)) return Log::Error("the month card cannot be read");
	ResetData();
	IsKnown = true;
	ToldOn = CardDay();
	StageID = monthCard["stage"].Int();
	stageNamedAt = TimeFormat::GetNowSecondsTime();
	MonthCardBuyTimes = monthCard["mcTimes"].Int();
	for (const Json &card : monthCard["card"].Elements()) {
		if (card["type"].Int() != newMonthCardType) continue;
		IsBuyMonthCard = true;
		IsReceiveDailyMonthCardReward = card["receive"].Bool();
		// The server counts in milliseconds; the zone is added so that dividing by Day gives the
		// local day.
		BuyMonthCardTime = card["buyTime"].Int64() / 1000 + TimeSystem::ZoneAhead;
		MonthCardRemainingDays = card["remainingDays"].Int64();
	}
}

void MonthCardManager::Confirmed(const Json &monthCard) {
	// Checked here as well, because Init_ServerData returns nothing to tell a refusal, and the
	// gift day must not be set anew from old state.
	if (!IsWhole(monthCard)) return;
	Init_ServerData(monthCard);
	TrySetGetGiftTime();
}

bool MonthCardManager::IsSold(int ShopID) {
	return ShopID == Gathering || ShopID == GatheringAgain || std::ranges::count(Cards, ShopID, &Length::id) > 0;
}

void MonthCardManager::Deliver(int ShopID) {
	if (ShopID == Gathering || ShopID == GatheringAgain) return BuyAcquisitionCard();
	for (auto &card : Cards) {
		if (card.id != ShopID) continue;
		// A running card keeps its start and just grows: 30 days and the card of 3 months make 30
		// + 90 = 120. Without one the count starts today from 0.
		if (!*IsBuyMonthCard) {
			IsBuyMonthCard = true;
			BuyMonthCardTime = int64_t(TimeFormat::GetNowSecondsTime());
			MonthCardRemainingDays = 0;
		}
		*MonthCardRemainingDays += card.months * DaysOfMonth;
		*MonthCardBuyTimes += card.months;
		CheckCard(); // the game notes its last day
		TalkingDataMoudle::GameMonitorByKeyValuePair("月卡", card.event, "*");
	}
}

// The time that is left

void MonthCardManager::CheckCard() {
	// Only a card that ran out here can come back, when the clock shows that its time is not over
	// after all. hasRunOut tells it from a card that was never bought.
	if (*IsBuyMonthCard && CheckDayIsOut()) {
		hasRunOut = true;
		IsBuyMonthCard = false;
	} else if (*hasRunOut && !CheckDayIsOut()) {
		hasRunOut = false;
		IsBuyMonthCard = true;
	}
	int &last = Present().CardLastDay;
	// Bought on day 20000 with 30 days, the last day is 20030. With no card and no word from the
	// server, the noted day stays as it is.
	if (*IsBuyMonthCard)
		last = int(*BuyMonthCardTime / Day + *MonthCardRemainingDays);
	else if (*IsKnown)
		last = std::min(last, TimeFormat::GetNowDay() - 1); // it was paid back, or a clock was wrong
}

bool MonthCardManager::RanOn(int day) {
	// A last day of 0 means that none was noted.
	return *IsBuyMonthCard || (Present().CardLastDay > 0 && day <= Present().CardLastDay);
}

bool MonthCardManager::Runs() { return *IsKnown ? *IsBuyMonthCard : RanOn(TimeFormat::GetNowDay()); }

int64_t MonthCardManager::GetTimeRemaining_Seconds() {
	// The last day counts in full: day 20000 with 30 days ends one second before day 20031 begins.
	int64_t lastSecond = (*BuyMonthCardTime / Day + *MonthCardRemainingDays + 1) * Day - 1;
	return std::max<int64_t>(0, lastSecond - TimeFormat::GetDateTime().Seconds());
}

std::string MonthCardManager::GetTimeRemainingString() {
	if (CheckDayIsOut()) return "";
	// The units shown stop at hours, so less than an hour is shown as one hour and not as nothing.
	return Word(TimeLeft) + TimeFormat::GetTimeFormat_3(std::max(GetTimeRemaining_Seconds(), Hour),
	                                                    TimeUnit::Day + TimeUnit::Hour, "", 2, false);
}

// Unlike the month card, an old card that has run out is not revived here.
void MonthCardManager::CheckCard(int id) {
	if (CheckDayIsOut(Card(id).BuyTime)) Card(id).IsBuy = false;
}

bool MonthCardManager::CheckDayIsOut(int64_t BuyTime) {
	int64_t passed = TimeFormat::GetNowDay() - BuyTime / Day;
	if (passed < 0) Log::Error("数据错误：购买天数大于当前天数");
	// The 30th day after buying still counts, the 31st is out. A purchase in the future is logged
	// but counts as running.
	return passed > DaysOfMonth;
}

int MonthCardManager::GetTimeRemaining(int id) {
	// Bought on day 100, on day 110 this gives 20; it is 0 on the last day and negative after it.
	return int(Card(id).BuyTime / Day) + DaysOfMonth - TimeFormat::GetNowDay();
}

void MonthCardManager::UpdateExchangeTimesDic() {
	enum { Daily = 2, Weekly, Monthly };
	int day = TimeFormat::GetNowDay(), week = TimeFormat::GetNowTimeStampWeeks();
	int month = TimeFormat::GetDateTime().month;
	// The same month of another year is a new one, too.
	bool isNewMonth = ShopUpdataMonth != month || std::abs(int64_t(day) - ShopUpdateDay) > DaysOfMonth;
	for (auto &[id, count] : exchangeTimesDic) {
		auto *row = CSV::nobility_respond_exchange_normal::Find(ToInt(id));
		// Offers no longer in the table get kind 0, which is never reset, so their counts stay.
		int kind = row ? row->exchange_normal_type() : 0;
		if ((kind == Daily && ShopUpdateDay != day) || (kind == Weekly && ShopUpdataWeek != week) ||
		    (kind == Monthly && isNewMonth))
			count = 0;
	}
	// Stored after the loop, which compares with the values of the last update.
	ShopUpdateDay = day;
	ShopUpdataWeek = week;
	ShopUpdataMonth = month;
}
