/*
 * Plays the month card, its prize wheel and the ticket exchange on a clock that the tests move,
 * and compares what the game holds with what the service says. A test typically buys a card,
 * shifts the time with Later or StartAgain, may spoil an answer of the service, and then probes
 * with Claim or HasWheelReset. Both probes change state, one by taking the gift and the other by
 * leaving a draw on the wheel, so the order of calls matters. Two boundaries run through the
 * expectations: card days and wheel issues turn at eight o'clock, while the card itself ends at
 * midnight.
 */
#include "game/app/text/TimeFormat.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/TimeSystem.h"
#include "game/shop/cards/PrizeWheel.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/tasks/books/BookRewards.h"
#include "game/tasks/books/TaskBooks.h"
#include "tables/nobility_def.h"
#include "tables/refreshtask_list.h"
#include "tables/roulette_def.h"
#include "tables/system_mall_appear_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/offers/Customer.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using Manager = MonthCardManager;

namespace {

// The codes that Claim is compared with are 10000 for a gift granted, 11901 for no card, 11902 for
// a card that has run out and 11903 for a gift already given in this card day.
class MonthCard : public Customer {
protected:
	/// The service's code; 0 when the game did not even ask.
	int Claim() {
		auto answer = std::make_shared<int>(0); // it may come later than anybody waits here
		Manager::GetGift([answer](int code, std::string) {
			*answer = code;
			// The items are handed out only on 10000, so counting tickets afterwards shows how
			// many gifts were really granted.
			if (code == 10000) Manager::GetDailyGiftDrop();
		});
		// Long enough for an answer that is not held back. One spoiled with "late" is still on its
		// way when this returns, and the result is then 0.
		game.Pass(0.2);
		return *answer;
	}
	/// Whether the wheel has begun anew since the last look, each of which leaves a draw on it.
	static bool HasWheelReset() {
		// Init alone does not count as a look, so the layout is fetched as well before the records
		// are read.
		Card().Init();
		Card().GetTurntsbleLayout();
		bool isFresh = Card().RewardRecords.empty();
		// The mark that the next call looks for: it finds the list empty only if a reset has
		// cleared it in between. A test therefore calls this once at its beginning, often ignoring
		// the result.
		Card().RewardRecords.emplace_back();
		return isFresh;
	}
	// The connection is set before the kill, so that the new start already meets it.
	void Start(bool withService) {
		game.StartsOnline(withService);
		Kill();
	}
	// Counts from the game's present time, so the result fits Later and StartAgain only if it is
	// worked out right before the call. A date in the past gives a negative number.
	static double Until(DateTime date) { return double(date.Seconds() - TimeFormat::GetDateTime().Seconds()); }
};

// The second claim returns 0 because the game remembers today's gift and does not ask. Clearing
// GetMonthCardRewardDay in the loop takes that memory away, so the refusals there are the
// service's own.
TEST_F(MonthCard, GivesOneGiftInEachCardDayUntilItHasRunOut) {
	EXPECT_EQ(Claim(), 11901);
	PayFor(14, 10);
	StartAgain();
	EXPECT_EQ(Claim(), 10000);
	EXPECT_EQ(Claim(), 0);
	// The steps lead to 01:00, 07:00, 08:00 and 09:00 of the next day. The first two still belong
	// to the day already paid, eight o'clock opens a new one, and at nine that one is used up too.
	for (auto [hours, code] : {std::pair{16, 11903}, {6, 11903}, {1, 10000}, {1, 11903}}) { // from nine o'clock
		StartAgain(hours * Hour);
		Manager::GetMonthCardRewardDay = 0; // whatever the game believes
		EXPECT_EQ(Claim(), code) << TimeFormat::GetDateTime().Text();
	}
	// Two gifts in all, each with one ticket and 20 diamonds: 1000 + 2 * 20 = 1040.
	EXPECT_EQ(Count(Ticket), 2);
	EXPECT_EQ(Online::Diamonds(), 1040);

	// From nine o'clock on the second day this leads to 23:00 on the thirty-first. The card still
	// runs then and ends an hour later at midnight, not at the hour of its purchase.
	StartAgain(29 * Day + 14 * Hour);
	EXPECT_FALSE(Manager::CheckDayIsOut());
	Later(Hour);
	EXPECT_TRUE(Manager::CheckDayIsOut());
	EXPECT_EQ(Claim(), 11902);
	EXPECT_FALSE(*Manager::IsBuyMonthCard);
}

// A task finished while the card runs pays three times its reward at a later start. The second
// round lets 40 days go by, so the card is over by the time of payment, and the factor must still
// be 3.
TEST_F(MonthCard, WhatWasEarnedWithOneIsPaidSoWhenItIsOver) {
	PayFor(14, 10);
	for (bool isOver : {false, true}) {
		SCOPED_TRACE(isOver);
		StartAgain();
		auto &[id, task] = *GameInfoData::Me->DayTaskMessage->ThisTaskDic.begin();
		task->TaskState = MainTaskInfo::Done;
		// Held by value, because the comparison comes after a restart.
		PropInfo reward = *BookRewards::Of(*task, *CSV::refreshtask_list::Get(ToInt(id)))[0];
		int before = Count({reward.Type, reward.ID});
		StartAgain((isOver ? 40 : 1) * Day);
		EXPECT_EQ(*Manager::IsBuyMonthCard, !isOver);
		EXPECT_EQ(Count({reward.Type, reward.ID}) - before, 3 * reward.Num);
	}
}

// Runs and IsBuyMonthCard part ways here: without the service the card no longer counts as bought,
// yet Runs stays true until its days are over. The 31 days pass offline, so the game has to find
// the end by itself.
TEST_F(MonthCard, BringsWhatNeedsNoServiceWithoutAConnectionToo) {
	PayFor(14, 10);
	StartAgain();
	Start(false);
	EXPECT_FALSE(*Manager::IsBuyMonthCard);
	EXPECT_TRUE(Manager::Runs());
	StartAgain(31 * Day);
	EXPECT_FALSE(Manager::Runs());
	Start(true);
	EXPECT_FALSE(Manager::Runs());
}

TEST_F(MonthCard, AGiftBelongsToTheDayThatBeganAtEight) {
	PayFor(14, 10);
	StartAgain(22.5 * Hour); // half past seven
	EXPECT_EQ(Claim(), 10000);
	// From half past seven to half past eight, across the start of a card day, with the game left
	// running. The five seconds after it give the game time to notice.
	Later(Hour);
	game.Pass(5);
	EXPECT_EQ(Claim(), 10000) << "the next one, without a new login";
	StartAgain(60);
	game.Pass(5);
	EXPECT_FALSE(Manager::IsCanGetGift());
	EXPECT_EQ(Claim(), 0);

	// About 08:31 plus 47 hours and 24 minutes is 07:55. The request goes out then, its answer is
	// held back for five seconds, and the ten minutes that follow carry the clock past eight. The
	// gift must be booked to the day it was asked for, or the last claim would return 0.
	Later(47.4 * Hour);
	Online::Do("spoil /pay/monthCardDiamonds late 5");
	EXPECT_EQ(Claim(), 0);
	Later(600);
	game.Pass(6);
	EXPECT_EQ(Claim(), 10000) << "what comes after eight was yesterday's";
}

// The gift is taken under a date ten years ahead, and then the clock is put right. The remembered
// day now lies far in the future, but it may block today's gift only and not tomorrow's.
TEST_F(MonthCard, AStartWithAWrongDateCostsNoGift) {
	constexpr double TenYears = 3650 * Day;
	StartAgain(TenYears);
	PayFor(14, 10);
	StartAgain();
	EXPECT_EQ(Claim(), 10000);
	Clock::SetDate(Clock::Date() - TenYears);
	Kill();
	EXPECT_EQ(Claim(), 0) << "today's";
	StartAgain(Day);
	EXPECT_EQ(Claim(), 10000);
}

TEST_F(MonthCard, AStartInThePastCostsNoDays) {
	constexpr double AYear = 365 * Day;
	PayFor(14, 10);
	StartAgain(3 * Day);
	int64_t left = Manager::GetTimeRemaining_Seconds();
	// The shifts add up to zero, so at the end the remaining time must be what it was before, give
	// or take an hour for the restarts.
	for (double shift : {-AYear, -AYear, 2 * AYear}) {
		Clock::SetDate(Clock::Date() + shift);
		StartAgain();
		EXPECT_FALSE(Manager::CheckDayIsOut()) << shift;
	}
	EXPECT_NEAR(double(Manager::GetTimeRemaining_Seconds()), double(left), Hour);

	Kill(); // and with the game open
	for (double shift : {AYear, -AYear}) {
		// Moves the time of the running game without a restart. A year ahead the card is over, and
		// back again it must count as bought once more, so the end may not be final when it is
		// first seen.
		TimeSystem::Me().RealTime += shift;
		game.Pass(0.1);
		EXPECT_EQ(*Manager::IsBuyMonthCard, shift < 0);
	}
}

TEST_F(MonthCard, AGiftWhoseAnswerWasLostIsGivenAtTheNextTry) {
	PayFor(14, 10);
	StartAgain();
	for (int i = 0; i < 2; i++) Online::Do("spoil /pay/monthCardDiamonds empty"); // it asks again at once
	EXPECT_EQ(Claim(), 0);
	EXPECT_EQ(Claim(), 10000);
	// One gift of 20 diamonds although the service was asked several times: the lost answer was
	// made up for and not paid twice.
	EXPECT_EQ(Count(Items::Diamond), 1020);
	// Makes the game ask again for a day already paid, this time to lose a refusal instead of a
	// gift.
	Manager::GetMonthCardRewardDay = 0;
	for (int i = 0; i < 2; i++) Online::Do("spoil /pay/monthCardDiamonds empty"); // it asks again at once
	EXPECT_EQ(Claim(), 0);
	EXPECT_EQ(Claim(), 11903) << "a lost refusal gives nothing";
	Kill();
	EXPECT_EQ(Count(Ticket), 1);
	EXPECT_EQ(Count(Items::Diamond), 1020);

	StartAgain(Day);
	Online::Do("spoil /pay/monthCardDiamonds late 30");
	EXPECT_EQ(Claim(), 0);
	Kill();
	EXPECT_EQ(Claim(), 10000) << "after a kill as well";
	EXPECT_EQ(Count(Items::Diamond), 1040);
	EXPECT_EQ(Online::Diamonds(), 1040);
}

// The first order brings 30 days. The second stays unconfirmed while its query is held back, so
// the count does not move until a restart recovers it. The loop starts the game twice, because a
// recovery that ran at both starts would show 210 days instead of 30 + 90 = 120.
TEST_F(MonthCard, DaysAddUpAndARecoveredOrderAddsNone) {
	Purchase::Of(14, 10)->Pay();
	Pay();
	EXPECT_EQ(*Manager::MonthCardRemainingDays, 30);
	Online::Do("spoil /pay/wxPayQuery late 30");
	Purchase::Of(14, 11)->Pay();
	Pay();
	EXPECT_EQ(*Manager::MonthCardRemainingDays, 30);
	for (int starts = 0; starts < 2; starts++) {
		Kill();
		game.Pass(2);
		EXPECT_EQ(FileSaveData::Me->GSystem.RechargeAmount, 30 + 78) << "the order was recovered";
		EXPECT_EQ(*Manager::MonthCardRemainingDays, 120);
		// One for the first card and three for the second, in step with its 90 days.
		EXPECT_EQ(*Manager::MonthCardBuyTimes, 4);
	}
}

TEST_F(MonthCard, TheCardsOfOldGiveWeeklyAndEndAfterThirtyDays) {
	ChangedRows rows(CSV::nobility_def::ms_table, R"([{"id": 2, "prize_items_type": [100], "prize_items_id": [11],
		"prize_items_number": [1], "week_prize_items_type": [505], "week_prize_items_id": [16017],
		"week_prize_items_number": [2]}])");
	Manager::OldCard &gold = Manager::Card(Manager::Gold), &silver = Manager::Card(Manager::Silver);
	// Both cards begin at this moment, so the later steps can be counted in whole days.
	gold = silver = {.IsBuy = true, .BuyTime = int64_t(TimeFormat::GetNowSecondsTime())};
	// Entries read type, id and number. The weekly prize comes with the first drop only, and the
	// second one right after it brings just the daily part.
	EXPECT_THAT(Manager::GiftDrop(Manager::Gold), ElementsAre("100_11_1", "505_16017_2"));
	EXPECT_THAT(Manager::GiftDrop(Manager::Gold), ElementsAre("100_11_1"));

	// A code 11902 from the service ends the silver card at once, although by the game's own count
	// it has only begun.
	Online::Do("spoil /pay/monthCardDiamonds code 11902");
	std::string told;
	Manager::GetGift(Manager::Silver, [&](int, int, std::string message) { told = message; });
	game.Pass(0.2);
	EXPECT_EQ(told, "错误码11902:过期了");
	EXPECT_FALSE(silver.IsBuy);
	// After 30 days the card still runs with 0 days remaining, and one day more ends it and gives
	// -1. So 0 does not mean that it is over.
	for (auto [days, runs] : {std::pair{30, true}, {1, false}}) {
		Later(days * Day);
		Manager::CheckCard(Manager::Gold);
		EXPECT_EQ(gold.IsBuy, runs);
		EXPECT_EQ(Manager::GetTimeRemaining(Manager::Gold), runs ? 0 : -1);
	}
}

TEST_F(MonthCard, ABrokenOneChangesNothing) {
	// There must be a card to lose, otherwise the check after each broken answer would prove
	// nothing.
	Manager::Deliver(10);
	for (const char *broken :
	     {R"({})", R"([1])", R"({"stage": "x", "card": []})", R"({"stage": 1, "card": [{"type": 10}]})",
	      R"({"stage": 1, "card": [], "mcTimes": -4})"}) {
		Manager::Init_ServerData(*Json::Parse(broken));
		EXPECT_TRUE(*Manager::IsBuyMonthCard) << broken;
	}
}

TEST_F(MonthCard, TheGatheringCardLastsADay) {
	Manager::Deliver(3);
	// Two minutes before the day is over. Four minutes later it has been over for two.
	Later(Day - 2 * 60);
	EXPECT_EQ(Manager::AcquisitionCardTime(), "00:01");
	Later(4 * 60);
	EXPECT_FALSE(Manager::AcquisitionCardIsHave());
}

/// Between two looks the game runs on, is started again, or is started without the service. The parameter says with
/// which of these it begins, so that each look is met in each way.
class CardsCalendar : public MonthCard, public testing::WithParamInterface<int> {};

// Twelve looks around the hours where a card day or an issue turns. In each one the gift is
// claimed twice and the wheel looked at once, and the totals must not depend on how the game got
// there.
TEST_P(CardsCalendar, OneGiftACardDayAndOneResetAnIssue) {
	enum Way { WithService, RunsOn, WithoutService, Ways };
	// The first of June is a Monday, and the issue goes from 2 to 3; in July it goes back to 1.
	constexpr DateTime Looks[] = {{2026, 5, 31, 23, 30}, {2026, 6, 1, 0, 30},   {2026, 6, 1, 7, 30},
	                              {2026, 6, 1, 8, 30},   {2026, 6, 1, 23, 30},  {2026, 6, 2, 0, 30},
	                              {2026, 6, 2, 8, 30},   {2026, 6, 30, 23, 30}, {2026, 7, 1, 7, 30},
	                              {2026, 7, 1, 8, 30},   {2026, 7, 1, 12},      {2026, 7, 2, 8, 30}};
	// The looks reach to the second of July, 32 days on, which is longer than a card of 30 days
	// would last.
	PayFor(14, 12);
	StartAgain(Until({2026, 5, 31, 12}));
	HasWheelReset();
	std::set<int64_t> cardDays;
	std::vector<int> issues;
	// RunsOn keeps the connection of the look before. It comes after WithService or opens the
	// series, so it is met online in every case.
	bool isOnline = true;
	for (int way = GetParam(); DateTime date : Looks) {
		SCOPED_TRACE(date.Text());
		Later(Until(date));
		if (way != RunsOn) {
			isOnline = way == WithService;
			Start(isOnline);
		}
		way = (way + 1) % Ways;
		// Eight hours are taken off so that the division changes at eight instead of midnight:
		// 00:30 and 07:30 on the first of June give the number of the 31st of May, 08:30 gives the
		// next. The set counts a day once however many looks fall into it, and looks without the
		// service add none.
		if (isOnline) cardDays.insert((date.Seconds() - int64_t(8 * Hour)) / int64_t(Day));
		Claim();
		Manager::GetMonthCardRewardDay = 0; // a second try, whatever the game believes
		Claim();
		EXPECT_EQ(Count(Ticket), int(cardDays.size()));
		if (HasWheelReset()) issues.push_back(Card().StageTabID);
	}
	Later(1);
	// The series may end without the service, as it does for parameter 0, so one more look is
	// taken with it.
	Start(true);
	if (HasWheelReset()) issues.push_back(Card().StageTabID);
	// Exactly one reset for each change of issue. A second one within an issue would add an entry
	// here.
	EXPECT_THAT(issues, ElementsAre(3, 1));
	EXPECT_EQ(Count(Items::Diamond), 1000 + 20 * int(cardDays.size()));
}
INSTANTIATE_TEST_SUITE_P(Ways, CardsCalendar, testing::Values(0, 1, 2));

TEST_F(MonthCard, TheWheelMovesOnByItselfWhenTheServiceIsSilent) {
	StartAgain(Until({2026, 4, 30, 20}));
	HasWheelReset();
	Online::Do("spoil /pay/getMonthCardInfo empty");
	// From eight in the evening to 08:30 on the first of May, past the turn of the issue.
	Later(12.5 * Hour);
	// StageID still holds April's issue, as no answer has come, and yet the wheel has begun anew.
	// When the service then names the new issue, the wheel must not be cleared a second time.
	EXPECT_EQ(*Manager::StageID, 1);
	EXPECT_TRUE(HasWheelReset());
	StartAgain();
	EXPECT_FALSE(HasWheelReset()) << "the service names the same issue";
	EXPECT_EQ(Card().StageTabID, 2);
}

/// The service is not asked under the eyes of who may take the card's gift.
TEST_F(MonthCard, TheWheelMovesOnWhenTheFirstOfAMonthWasSleptThrough) {
	StartAgain(Until({2026, 4, 30, 20}));
	HasWheelReset();
	Show("DayAndWeekTaskPanel");
	Later(3 * Day);
	EXPECT_TRUE(HasWheelReset());
	EXPECT_EQ(Card().StageTabID, 2);
}

TEST_F(MonthCard, AFirstLookAtTheWheelShowsThisMonthsPrizes) {
	StartAgain(Until({2026, 4, 30, 20}));
	// Readies the wheel in April without looking at its layout. The first real look comes in May
	// and must show May's issue.
	Card().Init(); // as the card's own page does
	Later(3 * Day);
	HasWheelReset();
	EXPECT_EQ(Card().StageTabID, 2);
}

/// In April the last issue is followed by the first, in May that by the second.
TEST_F(MonthCard, ANewIssueBringsThePrizesBackForNothing) {
	for (auto [month, next] : {std::pair{4, 1}, {5, 2}}) {
		SCOPED_TRACE(month);
		// Half a minute before the issue turns. The question about the reset is opened in the old
		// issue and answered in the new one, when the prizes are back anyway and no diamonds may
		// be taken.
		StartAgain(Until({2026, month, 1, 7, 59, 30}));
		Show("TurntablePanel");
		EXPECT_EQ(Read("TurntablePanel/Time"), "本期还有1天");
		Card().RewardRecords.push_back({1});
		Tap("TurntablePanel/Reset");
		Online::Do("spoil /pay/getMonthCardInfo empty");
		Later(60);
		Tap("SmallHintPanel/True");
		game.Pass(0.2);
		EXPECT_EQ(Card().StageTabID, next);
		EXPECT_TRUE(Card().RewardRecords.empty());
		EXPECT_EQ(Online::Diamonds(), 1000);
	}
}

TEST_F(MonthCard, NobodySpinsForPrizesThatHeHasNotSeen) {
	StartAgain(Until({2026, 5, 1, 7, 59, 30}));
	Give(Ticket, 1);
	Show("TurntablePanel");
	Online::Do("spoil /pay/getMonthCardInfo empty");
	Online::Do("spoil /pay/consumeGoods late 5");
	// The payment is held back for five seconds and the issue changes meanwhile, so this spin must
	// neither take place nor cost anything.
	Card().DiamondRaffle([](const std::vector<int> &, bool) {});
	Later(60);
	game.Pass(6);
	EXPECT_EQ(Online::Diamonds(), 1000) << "they changed while he was paying";
	EXPECT_EQ(Read("TurntablePanel/Time"), "本期还有31天") << "the wheel has changed under his eyes";
	Tap("TurntablePanel/TicketDraw");
	EXPECT_EQ(Card().RewardRecords.size(), 1u);
	game.Pass(15); // until the wheel stands
	// Spinning for diamonds needs a card, so one is delivered before the button is tried.
	Manager::Deliver(10);
	Tap("TurntablePanel/DiamondDraw"); // which asks, as the button for tickets was just there
	// Again the question is left open over the turn of an issue, and agreeing to it afterwards
	// must not spin the new wheel.
	Later(Until({2026, 6, 1, 8, 0, 30}));
	Tap("SmallHintPanel/True");
	EXPECT_TRUE(Card().RewardRecords.empty());
	EXPECT_EQ(Online::Diamonds(), 1000);
}

TEST_F(MonthCard, AWheelThatIsLeftTellsWhatWasWon) {
	Give(Ticket, 1);
	Show("TurntablePanel");
	// Fixes the prize, as the name expected below belongs to this seed. If more or fewer random
	// numbers are drawn before the prize, the name changes.
	Random::Seed(1);
	Tap("TurntablePanel/TicketDraw");
	Tap("TurntablePanel/Ret");
	Do("see \"" + PropModule::GetPropName(1, 10018) + "\"");
}

TEST_F(MonthCard, TheMallLeadsToTheWheelAndItsExchangeToTickets) {
	for (auto &look : CSV::system_mall_appear_def::ms_table)
		if (look.access_type() == 4) Open<ShopPanel>()->Init(4, look.goods_type(), look.id());
	// The order is binding, since each tap needs the panel that the one before has opened.
	for (const char *button :
	     {"ShopPanel/Pages/Looks/Detail/OtherWay", "SmallHintPanel/True", "TurntablePanel/Exchange",
	      "MonthCardExchangePanel/Gift", "NoviceBenefitPushPanel/Single/Buy", "SecondaryConfirmationPanel/True"})
		Tap(button);
	Pay();
	Tap("MonthCardExchangePanel/Ret");
	EXPECT_EQ(Read("TurntablePanel/Owned"), "5/1");
}

TEST_F(MonthCard, ALookAtTheWheelOnAWrongDateEndsNoIssue) {
	HasWheelReset();
	// A value to recognise the old issue by. It reads 0 while the wrong date shows another issue,
	// and 7 must be back once the clock is right.
	Card().CumulativeTimes = 7;
	StartAgain(40 * Day);
	EXPECT_TRUE(HasWheelReset());
	EXPECT_EQ(Card().CumulativeTimes, 0);
	StartAgain(1);
	Clock::SetDate(Clock::Date() - 40 * Day);
	Kill();
	EXPECT_FALSE(HasWheelReset());
	EXPECT_EQ(Card().CumulativeTimes, 7);
}

// The number of an issue does not tell one round from the next: on the tenth of June it is the
// same as at the start, and the old draws must be gone all the same.
TEST_F(MonthCard, AnIssueThatComesRoundAgainIsANewOne) {
	HasWheelReset();
	int issue = Card().StageTabID;
	StartAgain(Until({2026, 6, 10}));
	EXPECT_TRUE(HasWheelReset());
	EXPECT_EQ(Card().StageTabID, issue);
	StartAgain(Day);
	EXPECT_FALSE(HasWheelReset());
}

TEST_F(MonthCard, ThreeAlikeWinAlthoughTheThirdPointerIsShy) {
	ChangedRows rows(CSV::roulette_def::ms_table, R"([{"id": 3, "per_issue_id": 3, "ordinary_prize_type": [1, 505],
		"ordinary_prize_id": [10152, 16018], "ordinary_prize_number": [-1, 1], "ordinary_prize_odds": [1, 0],
		"each_reward_contains_num": [1, 1], "guarant_times": [50, 50], "additional_prize_type": [505, 505],
		"additional_prize_id": [16017, 16017], "additional_prize_number": [1, 1]}])");
	// Draws on a fresh wheel as if so many draws had gone before. The pointers are read as soon as
	// Raffle returns, so it has to call back before that.
	auto draw = [](int drawsBefore) {
		std::vector<int> shown;
		Card().ResetTurntable();
		Card().CumulativeTimes = drawsBefore;
		Card().Raffle([&](const std::vector<int> &pointers, bool) { shown = pointers; });
		return shown;
	};
	HasWheelReset();
	// Prize 0 has all the odds, so the first two pointers show it. The third keeps off it after 18
	// draws, even though prize 1 has odds of 0, and joins the others after 19.
	EXPECT_THAT(draw(18), ElementsAre(0, 0, 1));
	EXPECT_THAT(draw(19), ElementsAre(0, 0, 0));
	EXPECT_EQ(Count(Ticket), 2) << "a grand prize each time";

	ChangedRows last(CSV::roulette_def::ms_table, R"([{"id": 3, "per_issue_id": 3, "ordinary_prize_type": [1, 100],
		"ordinary_prize_id": [10152, 11], "ordinary_prize_number": [-1, 1], "ordinary_prize_odds": [0, 1],
		"each_reward_contains_num": [1, 1], "guarant_times": [50]}])");
	// Now prize 1 has all the odds but a single piece. It leaves the wheel with this draw, and
	// only prize 0 remains in the layout.
	EXPECT_THAT(draw(0), ElementsAre(1, 1, 0));
	EXPECT_EQ(Count(Sardines), 2) << "both pointers take the last piece";
	EXPECT_EQ(Card().GrandPrizesRecords, 0);
	EXPECT_THAT(Card().GetTurntsbleLayout(), ElementsAre(0));
}

TEST_F(MonthCard, TheWheelForShowStopsInItsWindows) {
	Show("MonthCardLuckyDraw");
	auto wheel = Canvas::Node()->Find<PrizeWheel>("MonthCardLuckyDraw/Wheel");
	// Waits until the wheel stands, a minute at the most.
	for (int second = 0; second < 60 && !wheel->IsStill(); second++) game.Pass(1);
	for (int i = 0; float middle : {65, 125, 275}) EXPECT_NEAR(wheel->pointers[i++].angle, middle, 25);
}

// Empties the wheel for 40 seeds. draws counts the spins since the last grand prize and may not
// pass InsuranceGuarantTimes. To save time only the grand prizes and the first two spins after
// each are run on the real wheel.
TEST_F(MonthCard, PointersStopOnTheirPrizesAndNoGrandPrizeIsLate) {
	Show("TurntablePanel");
	auto wheel = Canvas::Node()->Find<PrizeWheel>("TurntablePanel/Wheel");
	for (int seed = 0; seed < 40; seed++) {
		Random::Seed(seed);
		Card().ResetTurntable();
		for (int draws = 1; !Card().GrandPrizesIsEnd(); draws++) {
			ASSERT_LE(draws, Card().InsuranceGuarantTimes());
			Card().Raffle([&](const std::vector<int> &prizes, bool grand) {
				if (grand) draws = 0;
				if (draws > 2) return;
				wheel->Push();
				// Runs frames of a sixtieth of a second, for twelve seconds at the most.
				for (int frame = 0; frame < 60 * 12 && !wheel->IsStill(); frame++) wheel->RunOut(prizes, 1 / 60.0f);
				ASSERT_TRUE(wheel->IsStill());
				for (int i = 0; i < 3; i++) EXPECT_EQ(wheel->SectorAt(wheel->pointers[i].angle), prizes[i]);
			});
		}
	}
}

TEST_F(MonthCard, SpinsCostTicketsThenDiamondsAndNeedACardForThose) {
	Give(Ticket, 1);
	Show("TurntablePanel");
	Do("tap TurntablePanel/TicketDraw");
	Do("until TurntablePanel/DiamondDraw 20");
	LoadPanel::ClosePanel("MonthCardGrandPrizePanel");
	game.Pass(15); // until the wheel stands
	// Without a card this does nothing, so the one record is that of the ticket.
	Do("tap TurntablePanel/DiamondDraw");
	EXPECT_EQ(Card().RewardRecords.size(), 1);
	Manager::Deliver(10);
	for (const char *answer : {"SmallHintPanel/False", "SmallHintPanel/True"}) {
		Do("tap TurntablePanel/DiamondDraw");
		EXPECT_EQ(Card().RewardRecords.size(), 1) << "the button for tickets was just there";
		Tap(answer);
	}
	Do("tap TurntablePanel/DiamondDraw");
	EXPECT_EQ(Card().RewardRecords.size(), 2);
	// One spin by ticket and one for 30 diamonds.
	EXPECT_EQ(Online::Diamonds(), 970);
	for (auto [draws, price] : {std::pair{3, 30}, {4, 40}, {50, 200}}) {
		Card().DiamondsRaffleTimes = draws;
		EXPECT_EQ(Card().GetRaffleNeedDiamond(), price);
	}
	// Despite its name, RaffleTimesIsEnough is true while fewer than ten draws have been made.
	for (auto [draws, isFewer] : {std::pair{9, true}, {10, false}}) {
		Card().RaffleTimes = draws;
		EXPECT_EQ(Card().RaffleTimesIsEnough(), isFewer);
	}
	for (int resets = 0; resets < 2; resets++) { // the second has nothing to bring back
		Card().DiamondResetTurntsble(nullptr);
		game.Pass(0.2);
	}
	EXPECT_TRUE(Card().RewardRecords.empty());
	// Only the first reset is paid, 970 - 300, and the next one would cost 500.
	EXPECT_EQ(Online::Diamonds(), 670);
	EXPECT_EQ(Card().GetResetTurntsbleDiamonds(), 500);
}

TEST_F(MonthCard, ExchangesKeepTheirLimitsForTheirPeriods) {
	Give(Amber, 40);
	// Called before the counts are set, so that it cannot clear them.
	Card().UpdateExchangeTimesDic();
	for (const char *id : {"3", "6", "8", "9"}) Card().exchangeTimesDic[id] = 2;
	FileSaveData::Me->GProperty.exchangeTimesDic["5"] = 1;
	Show("MonthCardExchangePanel");
	Do("tap MonthCardExchangePanel/Viewport/Content/3/Buy");
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(Count(Amber), 38);
	for (const char *usedUp : {"3", "5"}) {
		Do(Format("tap MonthCardExchangePanel/Viewport/Content/{0}/Buy", usedUp));
		EXPECT_FALSE(IsOpen("SmallHintPanel"));
	}
	// Moves the clock on and returns the counts after the game has cleared those whose period is
	// over.
	auto after = [&](int days) {
		Later(days * Day);
		Card().UpdateExchangeTimesDic();
		Counts &times = Card().exchangeTimesDic;
		return std::vector{times["3"], times["6"], times["8"], times["9"]};
	};
	// The days add up to 6, 7 and 30. Count 6 is cleared at the first look, 8 on the seventh day
	// and 9 by the thirtieth, while 3 is never cleared.
	EXPECT_THAT(after(6), ElementsAre(3, 0, 2, 2));
	EXPECT_THAT(after(1), ElementsAre(3, 0, 0, 2));
	EXPECT_THAT(after(23), ElementsAre(3, 0, 0, 0));
	// A year later the month has the same number, so a comparison of months without the year would
	// keep this count.
	Card().exchangeTimesDic["9"] = 2;
	EXPECT_THAT(after(365), ElementsAre(3, 0, 0, 0)); // in the same month
}

TEST_F(MonthCard, ACompanionWhoStaysWithAHeroIsExchangedByTheNextOneToo) {
	// The number only labels the round. The second must take its 30 amber just like the first,
	// although the companion is there already.
	for (int hero : {1, 2}) {
		SCOPED_TRACE(hero);
		Give(Amber, 30);
		Show("MonthCardExchangePanel");
		Tap("MonthCardExchangePanel/Viewport/Content/5/Buy");
		Tap("SmallHintPanel/True");
		EXPECT_EQ(Count(Amber), 0);
		LoadPanel::ClosePanel("MonthCardExchangePanel");
		Card().exchangeTimesDic = {}; // as in a new game
	}
}

TEST_F(MonthCard, ALookThatIsOwnedIsNotExchangedOnceMore) {
	constexpr int AmberFrame = 20;
	Give(Amber, 40);
	// The frame is given outside the exchange, so the refusal has to come from owning it and not
	// from a count of exchanges.
	PurchaseDropModule::DispensedPurchaseShop(PropType::HeadFrame, AmberFrame);
	Show("MonthCardExchangePanel");
	Tap("MonthCardExchangePanel/Viewport/Content/10/Buy");
	EXPECT_FALSE(IsOpen("SmallHintPanel"));
	EXPECT_EQ(Count(Amber), 40);
}

TEST_F(MonthCard, SkillsAreLearntByTheMonthAndKeptWhileTheServiceIsSilent) {
	// Delivered in the game alone, which is why the service takes the skill away at the end.
	Manager::Deliver(10);
	Show("MonthCardSkillPanel");
	for (const char *tap :
	     {"Action", "Action", "Skills/102", "Action", "Skills/101", "Action", "Slots/2", "Choose/101"})
		Do(Format("tap MonthCardSkillPanel/{0}", tap));
	// Four taps on Action unlock a single skill. Slots count from 0, so Slots/2 is the third
	// place.
	EXPECT_THAT(Card().UnLockSkillIDs, ElementsAre(101));
	EXPECT_THAT(Manager::FittedSkills(), ElementsAre(0, 0, 101));
	Later(1);
	Start(false);
	Show("MonthCardSkillPanel");
	EXPECT_THAT(Manager::FittedSkills(), ElementsAre(0, 0, 101));
	Start(true);
	Show("MonthCardSkillPanel");
	EXPECT_THAT(Manager::FittedSkills(), ElementsAre(0, 0, 0)) << "the service knows of no month";
}

} // namespace
