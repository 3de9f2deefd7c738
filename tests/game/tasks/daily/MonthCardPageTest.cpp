/*
 * Buys a month card through the practice payment and claims its daily gift while the answers of
 * `/pay/monthCardDiamonds` are late, refused, empty or met by an expired token. The gift has to
 * arrive exactly once or not at all, and the card has to end on time. The tests begin logged in
 * without diamonds, and `BuyCard` leaves the card tab open for the taps that follow.
 */
#include "game/items/PropType.h"
#include "game/shop/cards/MonthCardManager.h"
#include "tests/game/tasks/Calendar.h"
#include "tests/game/tasks/pass/PassWorld.h"

namespace {

constexpr int NextAtEight = 17743; // a text
const std::string Gift = "Content/4/Gift";

class MonthCardPageTest : public PassWorld {
protected:
	void SetUp() override {
		PassWorld::SetUp();
		Online::LogIn(game, 0);
	}
	void BuyCard() {
		OpenTab(DayAndWeekTaskPanel::MonthCards);
		Tap("Content/4/Left/Buy_10");
		Tap("ConfirmedUI/True");
		Do("until PracticePaymentPanel");
		Do("tap PracticePaymentPanel/True");
		// Waits for the gift to appear, since later steps tap it without waiting themselves.
		Do("until " + screen + "/" + Gift);
		game.Pass(1);
	}
	static int Sardines() { return BackpackModule::GetPropNum(PropType::Food, 11); }
};

TEST_F(MonthCardPageTest, TheGiftComesOnceAlsoWhenTheScreenHasGone) {
	BuyCard();
	EXPECT_TRUE(Part("Content/Tag/5/RedPoint")->Shown());
	// The answer takes 2 seconds and the screen closes before that; after 3 seconds the gift must
	// have been booked without it.
	Online::Do("spoil /pay/monthCardDiamonds late 2");
	Tap(Gift);
	LoadPanel::ClosePanel(screen);
	game.Pass(3);
	OpenTab(DayAndWeekTaskPanel::MonthCards);
	Tap(Gift);
	EXPECT_EQ(Toast(), Word(NextAtEight));
	EXPECT_EQ(Sardines(), 2);
	EXPECT_FALSE(Part("Content/Tag/5/RedPoint")->Shown());

	*MonthCardManager::BuyMonthCardTime -= *MonthCardManager::MonthCardRemainingDays * 86400;
	// The purchase now lies back by the remaining days, at 86400 seconds each, which changes the
	// toast for a second claim.
	game.Pass(1);
	Tap(Gift); // on the last day
	EXPECT_EQ(Toast(), Word(Words::HadToday));
}

TEST_F(MonthCardPageTest, ARefusedOrMissingAnswerGivesNothing) {
	BuyCard();
	for (const char *fault : {"code 500", "empty", "code 11902"}) {
		Online::Do(std::string("spoil /pay/monthCardDiamonds ") + fault);
		// One spoilt answer is used up by the first request; without a second one the repeated
		// request would bring the gift.
		if (fault == std::string("empty")) Online::Do("spoil /pay/monthCardDiamonds empty"); // it asks again
		Tap(Gift);
		EXPECT_FALSE(IsOpen("LoadingPanel") || Part("MonthCardRewardUI")->Shown()) << fault;
		EXPECT_EQ(Sardines(), 0) << fault;
		for (const char *notice : {"ShowHintInfoPanel", "SmallHintPanel"}) LoadPanel::ClosePanel(notice);
	}
	// The code 11902 has to stay last in the list: it hides the gift, which a further round could
	// not tap.
	EXPECT_FALSE(Part(Gift)->Visible()) << "the card has run out";
}

TEST_F(MonthCardPageTest, AnExpiredTokenIsNoFailure) {
	BuyCard();
	Online::Do("expire");
	Tap(Gift);
	game.Pass(0.2);
	EXPECT_FALSE(IsOpen("ShowHintInfoPanel") || IsOpen("SmallHintPanel"));
	EXPECT_EQ(Sardines(), 2);
}

TEST_F(MonthCardPageTest, TheTimeRunsAndTheCardEnds) {
	BuyCard();
	std::string before = TextOf("Content/4/Time");
	// Two seconds before midnight: 0.1 seconds later the card still holds, and after 3 more it has
	// ended.
	SetCalendar({2026, 4, 1, 23, 59, 58});
	game.Pass(0.1);
	EXPECT_NE(TextOf("Content/4/Time"), before);
	EXPECT_TRUE(Part(Gift)->Visible());
	game.Pass(3);
	EXPECT_FALSE(Part(Gift)->Visible());
}

TEST_F(MonthCardPageTest, LeadsToTurntableSkillsAndBenefits) {
	UseScreen(1024, 768, 2);
	OpenTab(DayAndWeekTaskPanel::MonthCards);
	Look("cards-none");
	BuyCard();
	Look("cards-held");
	Tap(Gift);
	Look("cards-gift", "MonthCardRewardUI");
	Tap("MonthCardRewardUI/TrueBtn");
	for (auto [button, panel] :
	     {std::pair{"Meridian", "TurntablePanel"}, {"Skill", "MonthCardSkillPanel"}, {"More", "LongHintPanel"}}) {
		Tap(std::string("Content/4/") + button);
		EXPECT_TRUE(IsOpen(panel)) << panel;
		LoadPanel::ClosePanel(panel);
	}
}

} // namespace
