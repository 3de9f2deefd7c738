#include "game/app/text/TimeFormat.h"
#include "game/shop/cards/MonthCardSkillPanel.h"
#include "game/shop/cards/PrizeWheel.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/roulette_def.h"
#include "tests/game/shop/offers/Customer.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using Manager = MonthCardManager;

namespace {

class MonthCard : public Customer {
protected:
	/// The service's code; 0 when the game did not even ask.
	int Claim() {
		int answer = 0;
		Manager::GetGift([&](int code, std::string) {
			answer = code;
			if (code == 10000) Manager::GetDailyGiftDrop();
		});
		game.Pass(0.2);
		return answer;
	}
};

TEST_F(MonthCard, GivesOneGiftInEachCardDayUntilItHasRunOut) {
	EXPECT_EQ(Claim(), 11901);
	PayFor(14, 10);
	LogIn();
	EXPECT_EQ(Claim(), 10000);
	EXPECT_EQ(Claim(), 0);
	for (auto [hours, code] : {std::pair{16, 11903}, {6, 11903}, {1, 10000}, {1, 11903}}) { // from nine o'clock
		Later(hours * Hour);
		LogIn();
		Manager::GetMonthCardRewardDay = 0; // whatever the game believes
		EXPECT_EQ(Claim(), code) << TimeFormat::GetDateTime().Text();
	}
	EXPECT_EQ(Count(Ticket), 2);
	EXPECT_EQ(Online::Diamonds(), 1040);

	Later(29 * Day + 14 * Hour);
	LogIn();
	EXPECT_FALSE(Manager::CheckDayIsOut());
	Later(Hour);
	EXPECT_TRUE(Manager::CheckDayIsOut());
	EXPECT_EQ(Claim(), 11902);
	EXPECT_FALSE(*Manager::IsBuyMonthCard);
}

TEST_F(MonthCard, DaysAddUpAndARecoveredOrderAddsNone) {
	PurchaseDropModule::ToDrop(14, 10, 1, true);
	PurchaseDropModule::ToDrop(14, 11, 1, true);
	EXPECT_EQ(*Manager::MonthCardRemainingDays, 120);
	PayFor(14, 10), PayFor(14, 11);
	Json told = LogIn()["monthCard"];
	PurchaseDropModule::ToDrop(14, 11, 1, true);
	Manager::Confirmed(told);
	EXPECT_EQ(*Manager::MonthCardRemainingDays, 120);
	EXPECT_EQ(*Manager::MonthCardBuyTimes, 4);
}

TEST_F(MonthCard, ABrokenOneChangesNothing) {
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
	Later(Day - 2 * 60);
	EXPECT_EQ(Manager::AcquisitionCardTime(), "00:01");
	Later(4 * 60);
	EXPECT_FALSE(Manager::AcquisitionCardIsHave());
}

TEST_F(MonthCard, TheTurntableResetsOnceForEachIssue) {
	auto resets = [&] {
		Card().GetTurntsbleLayout();
		return std::exchange(Card().CumulativeTimes, 7) != 7;
	};
	for (bool logsInFirst : {true, false, true, false}) {
		resets();
		DateTime now = TimeFormat::GetDateTime();
		Later(double(DateTime{now.year, now.month + 1, 1, 7}.Seconds() - now.Seconds()));
		int before = LogIn()["monthCard"]["stage"].Int();
		EXPECT_FALSE(resets());
		Later(2 * Hour);
		int count = logsInFirst ? 0 : resets();
		int stage = LogIn()["monthCard"]["stage"].Int();
		count += resets();
		Manager::StageID = 0; // a run without the service
		count += resets();
		Later(Day);
		count += resets();
		LogIn();
		EXPECT_EQ(count + resets(), 1);
		EXPECT_EQ(Card().StageTabID, stage);
		EXPECT_EQ(stage, before % 3 + 1);
	}
}

TEST_F(MonthCard, PointersStopOnTheirPrizesAndNoGrandPrizeIsLate) {
	Show("TurntablePanel");
	auto wheel = Canvas::Node()->Find<PrizeWheel>("TurntablePanel/Wheel");
	for (int seed = 0; seed < 12; seed++) {
		Random::Seed(seed);
		Card().ResetTurntable();
		for (int draws = 1; !Card().GrandPrizesIsEnd(); draws++) {
			ASSERT_LE(draws, Card().InsuranceGuarantTimes());
			Card().Raffle([&](const std::vector<int> &prizes, bool grand) {
				if (grand) draws = 0;
				if (draws > 2) return;
				wheel->Push();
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
	game.Pass(2.1);
	Do("tap TurntablePanel/DiamondDraw");
	EXPECT_EQ(Card().RewardRecords.size(), 1);
	Manager::Deliver(10);
	Do("tap TurntablePanel/DiamondDraw");
	Do("tap TurntablePanel/DiamondDraw");
	EXPECT_EQ(Card().RewardRecords.size(), 2);
	EXPECT_EQ(Online::Diamonds(), 970);
	for (auto [draws, price] : {std::pair{3, 30}, {4, 40}, {50, 200}}) {
		Card().DiamondsRaffleTimes = draws;
		EXPECT_EQ(Card().GetRaffleNeedDiamond(), price);
	}
	Card().DiamondResetTurntsble(nullptr);
	game.Pass(0.2);
	EXPECT_TRUE(Card().RewardRecords.empty());
	EXPECT_EQ(Card().GetResetTurntsbleDiamonds(), 500);
}

TEST_F(MonthCard, ExchangesKeepTheirLimitsForTheirPeriods) {
	Give(Amber, 40);
	Card().UpdateExchangeTimesDic();
	for (const char *id : {"3", "6", "8", "9"}) Card().exchangeTimesDic[id] = 2;
	FileSaveData::Me->GProperty.exchangeTimesDic["5"] = 1;
	Show("MonthCardExchangePanel");
	Do("tap MonthCardExchangePanel/Viewport/Content/3/Buy");
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(Count(Amber), 35);
	for (const char *usedUp : {"3", "5"}) {
		Do(Format("tap MonthCardExchangePanel/Viewport/Content/{0}/Buy", usedUp));
		EXPECT_FALSE(IsOpen("SmallHintPanel"));
	}
	auto after = [&](int days) {
		Later(days * Day);
		Card().UpdateExchangeTimesDic();
		Counts &times = Card().exchangeTimesDic;
		return std::vector{times["3"], times["6"], times["8"], times["9"]};
	};
	EXPECT_THAT(after(6), ElementsAre(3, 0, 2, 2));
	EXPECT_THAT(after(1), ElementsAre(3, 0, 0, 2));
	EXPECT_THAT(after(23), ElementsAre(3, 0, 0, 0));
}

TEST_F(MonthCard, SkillsAreLearntByTheMonthAndKeptWhileTheServiceIsSilent) {
	Manager::Deliver(10);
	Show("MonthCardSkillPanel");
	for (const char *tap :
	     {"Action", "Action", "Skills/102", "Action", "Skills/101", "Action", "Slots/2", "Choose/101"})
		Do(Format("tap MonthCardSkillPanel/{0}", tap));
	EXPECT_THAT(Card().UnLockSkillIDs, ElementsAre(101));
	EXPECT_THAT(Manager::FittedSkills(), ElementsAre(0, 0, 101));
	Manager::ResetData();
	MonthCardSkillPanel::CheckUnLockSkill();
	EXPECT_THAT(Manager::FittedSkills(), ElementsAre(0, 0, 101));
	LogIn();
	MonthCardSkillPanel::CheckUnLockSkill();
	EXPECT_THAT(Manager::FittedSkills(), ElementsAre(0, 0, 0));
}

} // namespace
