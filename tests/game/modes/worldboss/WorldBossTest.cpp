/*
 * Tests the world boss: its opening hours, its health, the tries, the reported scores, the rewards
 * and the points store. The fixture sets the calendar, reports a score and loads the ranking anew.
 * Badges are counted in two places, in the player's backpack and at the service, and many tests
 * check that both agree after an answer was lost, a request refused or the game killed. Online::Do
 * and Online::Lose prepare such trouble before the request is made, and game.Pass or Later then
 * gives the answer, or the giving up, time to happen.
 */
#include "engine/base/DateTime.h"
#include "game/items/BackpackModule.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRewards.h"
#include "game/modes/ranks/Ranking.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/modes/worldboss/BossOfWorldExchangePanel.h"
#include "game/modes/worldboss/BossOfWorldFightPanel.h"
#include "game/modes/worldboss/BossOfWorldModule.h"
#include "game/modes/worldboss/BossOfWorldPanel.h"
#include "game/modes/worldboss/BossOfWorldRewardPanel.h"
#include "game/modes/worldboss/BossofWorldChartsPanel.h"
#include "game/modes/worldboss/PointsStore.h"
#include "game/modes/worldboss/RecoveryTimesPanel.h"
#include "game/modes/worldboss/RewardExplainPanel.h"
#include "game/net/requests/Unsettled.h"
#include "game/save/TimeSystem.h"
#include "game/units/HeroInfo.h"
#include "service/payments/Ledger.h"
#include "service/players/Players.h"
#include "tables/Boss_of_World_mall.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/InGame.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Veteran.h"

#include <random>

using Facade = ServicesDataMethod;

namespace {

// The commands to the service and the queries below write this list as 101.
constexpr int List = RankLists::WorldBoss, Badge = 16002;

class TheWorldBoss : public LoggedInGame {
protected:
	/// As the calendar of the game shows it.
	void GoTo(const DateTime &date) {
		// The calendar of the game runs eight hours ahead of the clock, so Sunday 22:00 is set as
		// 14:00. The server time is in milliseconds.
		Clock::SetDate(double(date.Seconds()) - 8 * 3600);
		TimeSystem::Me().SetServerTime(Clock::Date() * 1000);
		game.Pass(0.1);
	}
	void Report(int score) {
		LoadPanel::AddPanel("LoadingPanel");
		Facade::reportScore(List, score);
		game.Pass(0.1);
		LoadPanel::ClosePanel("BossOfWorldRewardPanel");
	}
	void Load() {
		// Erased first, so that what a test reads afterwards was fetched from the service and is
		// not left from an earlier load.
		PlayerData::Me->LoadRankDic.Erase(List);
		Facade::GetRankList(List);
		game.Pass(0.2);
	}
	static int AtTheService() {
		int balance = -1;
		Service::Change([&](Service::State &state) {
			balance = Service::Ledger::Balance(state, Service::Players::Last(state), Badge);
		});
		return balance;
	}
	static int Badges() { return BackpackModule::GetPropNum(PropType::Token, Badge); }
	static BossOfWorld &Boss() { return BossOfWorldModule::Record(); }
};

} // namespace

TEST_F(TheWorldBoss, SleepsFromSundayEveningUntilMondayMorning) {
	const struct {
		DateTime date;
		bool isOpen;
	} Times[] = {{{2026, 3, 8, 21, 59}, true},
	             {{2026, 3, 8, 22, 0}, false},
	             {{2026, 3, 9, 3, 59}, false},
	             {{2026, 3, 9, 4, 0}, true},
	             {{2026, 3, 10, 0, 0}, true}};
	Load();
	for (const auto &[date, isOpen] : Times) {
		GoTo(date);
		EXPECT_EQ(BossOfWorldModule::BossOfWorldIsOpen(), isOpen) << date.Text();
	}
	// There are some minutes of grace after 22:00. At 22:04 a score still counts; at 22:06 the
	// report closes the fight screen and leaves no hint open.
	GoTo({2026, 3, 15, 22, 4}); // somebody was still at it
	Report(10);
	EXPECT_EQ(Ranking::Of(List).FightGrades, 10);
	GoTo({2026, 3, 15, 22, 6});
	LoadPanel::AddPanel("BossOfWorldFightPanel");
	Report(10);
	EXPECT_EQ(Ranking::Of(List).FightGrades, 10);
	EXPECT_FALSE(IsOpen("BossOfWorldFightPanel")) << "no second report would be taken";
	EXPECT_FALSE(IsOpen("SmallHintPanel"));
}

// The rivals stand still as well: the best score at 23:59 is the one of 22:00. On Monday at 3:59,
// a minute before the boss wakes, the list is empty.
TEST_F(TheWorldBoss, GivesNobodyPointsWhileItSleeps) {
	auto best = [this] {
		Load();
		return Ranking::Of(List).NowRankList[0]["score"].Int();
	};
	GoTo({2026, 3, 8, 22, 0});
	int atTheEnd = best();
	EXPECT_GT(atTheEnd, 0);
	GoTo({2026, 3, 8, 23, 59});
	EXPECT_EQ(best(), atTheEnd);
	GoTo({2026, 3, 9, 3, 59});
	Load();
	EXPECT_EQ(Ranking::Of(List).NowRankList.Size(), 0);
}

TEST_F(TheWorldBoss, SellsNoTryOnceItSleeps) {
	GoTo({2026, 3, 8, 21, 59});
	Online::Do("tries 101 2");
	Load();
	PlayerData::GetHero()->Gold = 1000;
	// The offer is opened while the boss is awake and accepted when it sleeps, so the hour has to
	// be checked at the click too. Both the 2 tries and the 1000 gold stay.
	auto offer = Open<RecoveryTimesPanel>();
	GoTo({2026, 3, 8, 22, 0});
	offer->OnClickTrueBtn();
	game.Pass(0.5);
	EXPECT_EQ(Boss().HaveFightTimes, 2);
	EXPECT_EQ(PlayerData::GetHero()->Gold, 1000);
}

TEST_F(TheWorldBoss, HasItsHealthForADay) {
	// Health falls by 14 a day within a range of 14 values: 86 to 99 on Monday, 58 to 71 on
	// Wednesday, and on Sunday 86 - 6 * 14 = 2 up to 15. Further updates on the same day must not
	// draw it again.
	for (auto [day, least, most] : {std::tuple(2, 86, 99), {4, 58, 71}, {8, 2, 15}}) {
		GoTo({2026, 3, day, 12});
		BossOfWorldModule::UpdateBossHp();
		int health = Boss().BossHp;
		EXPECT_TRUE(health >= least && health <= most) << "the " << day << "th: " << health;
		for (int i = 0; i < 5; i++) BossOfWorldModule::UpdateBossHp();
		EXPECT_EQ(Boss().BossHp, health);
	}
	BossOfWorldModule::UpdateBossOfWorld(8, 2);
	BossOfWorldModule::UpdateBossOfWorld(8, 3);
	EXPECT_EQ(Boss().BossID, 2) << "that of a running match stays";
}

TEST_F(TheWorldBoss, AFightCountsOnceWhateverBecomesOfItsAnswer) {
	Load();
	int tries = Boss().HaveFightTimes;
	// The answer to the first report is lost, and after the wait the same score is reported again.
	// Together they must cost one try and bring one payment of 50.
	Online::Lose("/match/reportScore2");
	Report(300);
	for (int i = 0; i < 2; i++) Later(61);
	Report(300);
	EXPECT_EQ(Boss().HaveFightTimes, tries - 1);
	EXPECT_EQ(Ranking::Of(List).FightGrades, 300);
	EXPECT_EQ(Badges(), 50);
	EXPECT_EQ(AtTheService(), 50);
	// Saves the state with one try spent, for the game to return to after Kill. The fight reported
	// next must leave no trace: tries, best score and the 50 badges are as they were here.
	SlotSave::End();

	Online::Do("spoil /match/reportScore2 lost");
	Report(200);
	Kill(); // before any save
	Unsettled::CancelLeftOvers();
	game.Pass(0.2);
	Load();
	EXPECT_EQ(Boss().HaveFightTimes, tries - 1);
	EXPECT_EQ(Ranking::Of(List).FightGrades, 300);
	EXPECT_EQ(Badges(), 50);

	Online::Do("tries 101 0");
	Report(100);
	EXPECT_EQ(AtTheService(), 50) << "without a try nothing counts";
	EXPECT_EQ(Boss().HaveFightTimes, 0) << "whatever he did on another device";
}

TEST_F(TheWorldBoss, AFightThatIsLeftWithoutAnAnswerIsFree) {
	LoadPanel::AddPanel("BossOfWorldFightPanel");
	game.Pass(3);
	// The service books the reward, but its answer does not arrive. Leaving with Ret takes the
	// booking back, so the balance returns to 0 and no request stays unsettled.
	Online::Lose("/match/reportScore2");
	Canvas::Node()->Find<Button>("BossOfWorldFightPanel/Button")->click();
	game.Pass(0.2);
	for (int i = 0; i < 2; i++) Later(61);
	EXPECT_GT(AtTheService(), 0);
	Canvas::Node()->Find<Button>("BossOfWorldFightPanel/Ret")->click();
	game.Pass(0.3);
	EXPECT_EQ(AtTheService(), 0);
	EXPECT_TRUE(FileSaveData::Me->GSystem.UnsettledRequests.empty());
}

TEST_F(TheWorldBoss, AsksAgainForTriesThatItWasNotTold) {
	Online::Do("spoil /match/getBossID code 500");
	Open<BossOfWorldPanel>();
	Do("wait 1");
	LoadPanel::ClosePanel("ShowHintInfoPanel"); // the refusal
	LoadPanel::ClosePanel("ResetNameHintPanel");
	// A count that is not known is shown as a dash and not as 0. The first tap on Fight asks the
	// service again, and the second, with 5/5 known, brings up the hint for the fight.
	Do("see BossOfWorldPanel/Right/ResidualsTimes –/5");
	Do("tap BossOfWorldPanel/Right/Fight");
	Do("until BossOfWorldPanel/Right/ResidualsTimes");
	LoadPanel::ClosePanel("ResetNameHintPanel");
	Do("see BossOfWorldPanel/Right/ResidualsTimes 5/5");
	Do("tap BossOfWorldPanel/Right/Fight");
	Do("until BossOfWorldPanel/FightHintUI");
}

TEST_F(TheWorldBoss, TheStoreDeliversWhatWasPaidForAndKeepsItsLimits) {
	ChangedRows goods(CSV::Boss_of_World_mall::ms_table, R"([
		{"id": 1, "mall_id": 1, "type": 1, "item_id": 10002, "item_num": 2, "cost_item_types": [505, 201],
			"cost_item_ids": [16002, 1], "cost_item_nums": [20, 100], "limit_times": 5, "limit_type": 1},
		{"id": 2, "mall_id": 1, "type": 1, "item_id": 10010, "item_num": 1, "cost_item_types": [201],
			"cost_item_ids": [1], "cost_item_nums": [10], "limit_times": -1}])");
	const auto &stones = *CSV::Boss_of_World_mall::Get(1), &reeds = *CSV::Boss_of_World_mall::Get(2);
	auto count = [](int id) { return BackpackModule::GetPropNum(PropType::Material, id); };
	int stonesBefore = count(10002), reedsBefore = count(10010);
	Online::Do("coins 101 100");
	Load();
	PlayerData::GetHero()->Gold = 1000;
	PointsStore::UpdateShop();

	// Three stones cost 3 * 20 badges and 3 * 100 gold, four reeds 4 * 10 gold. So 100 badges
	// become 40, and the gold is 1000 - 300 - 40 = 660. Each purchase of stones gives two, which
	// makes six.
	PointsStore::Buy(stones, 3, {});
	PointsStore::Buy(reeds, 4, {}); // without the service, while that is still thinking
	game.Pass(0.1);
	EXPECT_EQ(count(10002), stonesBefore + 6);
	EXPECT_EQ(count(10010), reedsBefore + 4);
	EXPECT_EQ(AtTheService(), 40);
	EXPECT_EQ(Badges(), 40);
	EXPECT_EQ(PlayerData::GetHero()->Gold, 660);
	EXPECT_EQ(PointsStore::Left(stones), 2);
	EXPECT_EQ(PointsStore::Left(reeds), PointsStore::Unlimited);

	PointsStore::Buy(stones, 3, {}); // too many, and too dear
	game.Pass(0.1);
	EXPECT_EQ(AtTheService(), 40);
	GoTo({2026, 3, 9, 12});
	PointsStore::UpdateShop();
	EXPECT_EQ(PointsStore::Left(stones), 5);
}

/// The counts are the account's, and what was bought is gone with the hero.
TEST_F(TheWorldBoss, WhatOneHeroHasBoughtTheNextCanBuyAgain) {
	// A row passes if its limit is negative, which means none, or if its limit type is above 0.
	// The table must have rows, or the loop would prove nothing.
	ASSERT_GT(CSV::Boss_of_World_mall::ms_table.size(), 0);
	for (const auto &goods : CSV::Boss_of_World_mall::ms_table)
		EXPECT_TRUE(goods.limit_times() < 0 || goods.limit_type() > 0) << goods.id();
}

/// Fights, purchases and claims in any order, with answers that get lost or spoilt, kills, and days that pass.
TEST_F(TheWorldBoss, WhateverGoesWrongTheBooksAgree) {
	constexpr int Steps = 120;
	std::mt19937 chance(7); // the game's own begins anew with each kill
	// The upper bound is left out: roll(0, 8) gives 0 to 7. Since 5, 6 and 7 all reach the default
	// below, about three steps in eight report a score.
	auto roll = [&](int low, int high) { return low + int(chance() % unsigned(high - low)); };
	const char *const Troubles[] = {"lost", "garbage", "code 500", "signature"}, *const Paths[] = {
	                                                                                 "reportScore2", "consume",
	                                                                                 "getReward", "getCurRank",
	                                                                                 "buyTimes"};
	const auto &crate = *CSV::Boss_of_World_mall::Get(706005);
	auto count = [](const char *sql) {
		int result = -1;
		Service::Change([&](Service::State &state) { result = state.store.Value(sql).Int(); });
		return result;
	};
	auto settle = [&] {
		for (int i = 0; i < 2; i++) Later(61); // whoever waits for a lost answer gives up
		LoadPanel::ClearPanel();
	};
	for (int step = 0; step < Steps; step++) {
		switch (roll(0, 8)) {
		case 0: Online::Do(Format("spoil /match/{0} {1}", Paths[roll(0, 5)], Troubles[roll(0, 4)])); break;
		case 1: PointsStore::Buy(crate, roll(1, 3), {}); break;
		// GoTo takes eight hours off again, so they are added here first. The jump is one to three
		// days.
		case 2: GoTo(DateTime::From(Clock::Date() + 8 * 3600 + roll(1, 4) * 86400)); break;
		case 3:
			Kill();
			Unsettled::CancelLeftOvers();
			break;
		case 4:
			Load();
			RankRewards::Claim(List);
			break;
		default: Report(100 + step);
		}
		settle();
	}
	// The books are compared after one more kill, so they have to agree in what a restarted game
	// loads. Paid matches and their bookings must be equal in number, and more than ten rewards
	// must have been booked, or the agreement would say little.
	Kill();
	Unsettled::CancelLeftOvers();
	settle();
	Load();
	EXPECT_EQ(Badges(), AtTheService());
	EXPECT_EQ(Boss().HaveFightTimes, count("SELECT left FROM tries WHERE list = 101"));
	EXPECT_EQ(count("SELECT count(*) FROM paid_matches WHERE list = 101"),
	          count("SELECT count(*) FROM bookings WHERE reason = 'list 101' AND amount > 0"));
	EXPECT_GT(count("SELECT count(*) FROM bookings WHERE reason = 'world boss'"), 10) << "too much went wrong";
}

TEST_F(TheWorldBoss, LooksGoodInBothLanguages) {
	Online::Do("score 101 0 7654321");
	Online::Do("coins 101 98765");
	Online::Do("coins 102 98765");
	Records<PropInfo> items{std::make_shared<PropInfo>(PropInfo{.ID = Badge, .Type = PropType::Token, .Num = 50}),
	                        std::make_shared<PropInfo>(PropInfo{.ID = 1, .Type = PropType::Gold, .Num = 100})};
	const Exhibit exhibits[] = {
	    {"BossOfWorldPanel", "hub", [] {}, 1},
	    {"BossofWorldChartsPanel", "ranking", [] {}, 1},
	    {"RewardExplainPanel", "rewards", [] {}},
	    {"RecoveryTimesPanel", "more-tries", [] {}},
	    {"BossOfWorldExchangePanel", "store",
	     [] { BossOfWorldExchangePanel::Me->Init(ThePointsStoreType::世界Boss, true); }},
	    {"BossOfWorldExchangePanel", "arena-store",
	     [] { BossOfWorldExchangePanel::Me->Init(ThePointsStoreType::PVP挑战, true); }},
	    {"BossOfWorldFightPanel", "fight", [] {}, 4},
	    {"BossOfWorldRewardPanel", "result",
	     [&] {
		     BossOfWorldRewardPanel::Me->Init(1234567, items);
		     LoadPanel::ClosePanel("BoxDropPanel"); // which the fight may have left
	     }},
	};
	for (int language : {0, 2}) {
		UseScreen(1024, 768, language);
		BecomeVeteran();
		game.Pass(0.1);
		// Loaded after the change of language, so that the ranking in the pictures was fetched
		// under that language.
		Load();
		for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("boss-{0}-{1}", exhibit.name, language));
	}
}
