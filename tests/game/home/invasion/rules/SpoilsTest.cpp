/*
 * Checks what a run of the home invasion pays and costs: stars and points, the level's drops, the
 * garden's timber and the reed lost from the bag. Many tests skip the fight: Leave writes the
 * outcome into the records and marks it Scored, and Settle or one of its parts turns that into
 * items. SetUp replaces the tables with small rows, so that the expected numbers can be reckoned
 * by hand. The last tests play real runs and restart the game around the settlement, where the
 * totals must come out as if nothing had happened.
 */
#include "game/save/FileSaveData.h"
#include "tables/animal_attack_storage_strength.h"
#include "tables/drop_def.h"
#include "tables/item_type_def.h"
#include "tests/game/home/invasion/ProvingGround.h"

using namespace InvasionRecords;
using Module = HomeInvasionModule;
using testing::AllOf, testing::ElementsAre, testing::Ge, testing::Le;

namespace {

/// The level drops 100 stone the first time and 40 later, the garden makes 100 to 150 timber, and a ruined storehouse
/// costs a quarter to a half of the reed.
class InvasionSpoilsTest : public ProvingGround {
protected:
	static constexpr int Material = 1, Stone = 10000, Timber = 10002, Reed = 10010;

	void SetUp() override {
		ProvingGround::SetUp();
		// Equal minimum and maximum make the amount exact, and the span from 0 to 10000 makes the
		// drop certain, so the tests can expect stone to the unit.
		for (auto [id, count] : {std::pair{97399, 100}, {97398, 40}})
			Set<CSV::drop_def>(
			    id, Format(R"("item_type": [1], "item_id": [10000], "min_item_num": [{0}], "max_item_num": [{0}],
				"min_rand_pos": [0], "max_rand_pos": [10000])",
			               count));
		Level(R"("first_drop_id": 97399, "follow_drop_id": 97398, "animal_attack_lost_rand": 10000,
			"animal_attack_lost_para": 0.5, "animal_attack_lost_limit": 9)");
		Set<CSV::animal_attack_device>(
		    Garden, R"("product_material_type": [1], "product_material_id": [10002], "product_material_num": [100])");
		// Without a storage nothing caps the timber; the test of the caps puts its own row here.
		Set<CSV::animal_attack_map>(FirstMap, R"("storage_id": [])");
		// What is listed here stays in the bag: stone and timber are spared, while reed, which is
		// not listed, can be lost.
		Set<CSV::item_type_def>(Material, R"("is_intrude": [10000, 10002])");
		// Emptied after the base has set up, so that the bag holds nothing but the reed given
		// next.
		PlayerData::GetbackpackInfo()->PropList.clear();
		Give(Reed, 1000);
	}
	static void Give(int id, int count) { DropModule::AddDropProp(Material, id, count, DropPropWay::其他); }
	static int Have(int id) { return BackpackModule::GetPropNum(Material, id); }

	/// Leaves the records as a run does in which so many of the four monsters fell.
	static void Leave(int kills, double storehouse = 1000, double garden = 1000, double library = 1000) {
		// This comes first because it renews the monsters and houses that the next lines change; a
		// test can therefore call Leave again with fewer kills than before. The kills must not
		// exceed the number of invaders, as the index is not checked.
		Module::InitMapUnit();
		for (int i = 0; i < kills; i++) Invaders()[size_t(i)]->Hp = 0;
		House(Storehouse).Hp = storehouse;
		House(Garden).Hp = garden;
		House(Library).Hp = library;
		// Settle accepts a run in this state and then returns false until Leave sets the state
		// anew.
		Invasion().InvasionState = Scored;
	}
};

// Neighbouring rows stand on both sides of a limit: with four kills, 900 left in all three houses
// gives 5 stars, and one point less in the library gives 4. With two kills the same step from 200
// to 199 turns 3 stars into 2. Two ruins hold the stars down to 2 even after four kills.
TEST_F(InvasionSpoilsTest, StarsAndPointsFollowKillsBreakageAndRuins) {
	const struct {
		int kills;
		double storehouse, garden, library;
		int stars, points;
	} cases[] = {
	    {4, 1000, 1000, 1000, 5, 150}, {4, 900, 900, 900, 5, 150},    {4, 900, 900, 899, 4, 125},
	    {4, 200, 200, 199, 3, 100},    {2, 1000, 1000, 1000, 4, 125}, {2, 200, 200, 200, 3, 100},
	    {2, 200, 200, 199, 2, 25},     {1, 1000, 1000, 1000, 3, 100}, {1, 100, 100, 100, 1, 0},
	    {0, 1000, 1000, 1000, 1, 0},   {4, 0, 0, 1000, 2, 25},        {1, 0, 0, 0, 1, 0},
	};
	for (auto &one : cases) {
		Leave(one.kills, one.storehouse, one.garden, one.library);
		// The difference of the pointers is the row's index, which names the case that failed.
		EXPECT_EQ(Module::GetScoringStar(), one.stars) << &one - cases;
		EXPECT_EQ(Module::AddIntegral(), one.points) << &one - cases;
	}
}

// The points work as a percentage on the drop. One kill brings 100 points, so first 100 stone and,
// with the same stars again, 40. Four kills bring 150 points, so 100 becomes 150 and the later 40
// becomes 60.
TEST_F(InvasionSpoilsTest, EachNumberOfStarsGivesTheFirstDropOnce) {
	for (auto [kills, stone, isPassed] :
	     {std::tuple{0, 0, false}, {1, 100, true}, {1, 40, true}, {2, 125, true}, {4, 150, true}, {4, 60, true}}) {
		int before = Have(Stone);
		Leave(kills);
		ASSERT_TRUE(Module::Settle());
		EXPECT_EQ(Have(Stone) - before, stone) << kills;
		// The size is compared with 0 or 1, so a level that is won repeatedly must be entered only
		// once.
		EXPECT_EQ(Invasion().PassLvList.size(), isPassed);
		EXPECT_FALSE(Module::Settle());
	}
	// The run without a kill is entered too, with its one star, though its 0 points left no stone.
	EXPECT_THAT(Invasion().ScoringStarList, ElementsAre("101_1", "101_3", "101_4", "101_5"));
}

// An item is listed with the amount that is certain, or with 0 if it depends on luck or on the
// stars. The reed has a chance of 4000 in 10000 and is therefore shown as 0.
TEST_F(InvasionSpoilsTest, TheProspectsAreThoseOfTheNextWin) {
	Set<CSV::drop_def>(97398, R"("item_type": [1, 1], "item_id": [10000, 10010], "min_item_num": [40, 1],
		"max_item_num": [60, 1], "min_rand_pos": [0, 0], "max_rand_pos": [10000, 4000])");
	auto prospects = [] {
		std::string text;
		for (auto &item : InvasionSpoils::Prospects(*CurrentLevel())) text += Format("{0}x{1} ", item->ID, item->Num);
		return text;
	};
	// One and two stars do not count as a win, so the first drop with its 100 stone is still to
	// come.
	Invasion().ScoringStarList = {"101_1", "101_2"};
	EXPECT_EQ(prospects(), "10000x100 10010x0 ");
	// With four stars already reached, a further win may bring only the later drop, so its minimum
	// of 40 is shown.
	Invasion().ScoringStarList = {"101_4"};
	EXPECT_EQ(prospects(), "10000x40 10010x0 ");
	Set<CSV::drop_def>(97399, R"("item_type": [1], "item_id": [10002], "min_item_num": [1], "max_item_num": [1],
		"min_rand_pos": [0], "max_rand_pos": [10000])");
	EXPECT_EQ(prospects(), "10000x40 10010x0 10002x0 ") << "with other stars";
	// Once 3, 4 and 5 stars have all been reached no first drop is left, and the timber goes from
	// the list.
	Invasion().ScoringStarList = {"101_3", "101_4", "101_5"};
	EXPECT_EQ(prospects(), "10000x40 10010x0 ");
}

TEST_F(InvasionSpoilsTest, ThePurchaseDoublesTheDrops) {
	auto bought = FileSaveData::Me->GProperty.shopInfoList.emplace_back(std::make_shared<ShoppingInformation>());
	bought->ShopType = 2;
	bought->ShopID = Module::DoubleDrops;
	bought->Num = 1;
	// A perfect run has 150 points: 100 stone become 150, and the purchase makes them 300.
	Leave(4);
	Module::Settle();
	EXPECT_EQ(Have(Stone), 300);
}

// The full garden makes 100 to 150 timber. With 100 of 1000 life left the bounds shrink to 10 and
// 10 * 3 / 2 = 15, and a ruin has 0 for both.
TEST_F(InvasionSpoilsTest, ProductionFallsWithAHousesLifeAndARuinMakesNothing) {
	for (auto [life, least] : {std::pair{1000, 100}, {100, 10}, {0, 0}}) {
		int before = Have(Timber);
		Leave(4, 1000, life);
		Module::Settle();
		EXPECT_THAT(Have(Timber) - before, AllOf(Ge(least), Le(least * 3 / 2))) << life;
		EXPECT_EQ(Lost(House(Garden)), 0);
	}
}

TEST_F(InvasionSpoilsTest, AStorageCapsWhatIsGrantedButNotWhatIsShown) {
	Rows<CSV::animal_attack_storage_strength>(
	    R"([{"id": 901, "items_type_id": 1, "items_id": 10002, "first_storage_max": 100,
		"expand_effect_para": [1, 10, 5]}])");
	Set<CSV::animal_attack_map>(FirstMap, R"("storage_id": [901])");
	Give(Timber, 90);
	Leave(4);
	// GetHomeBuildDrop grants the timber as well as returning it. The bag holds 90 and has room
	// for 10 more, yet the returned amount is the full production.
	EXPECT_GE(Module::GetHomeBuildDrop(House(Garden)).at(0)->Num, 100);
	EXPECT_EQ(Have(Timber), 100);

	// At level 2 the parameters 1, 10 and 5 add 1 * 2 * 2 + 10 * 2 + 5 = 29 to the first maximum
	// of 100. An item without a storage row, such as the reed, has the limit 0.
	Invasion().StorageStrengthDic["901"] = std::make_shared<StorageStrength>(StorageStrength{901, 2});
	EXPECT_EQ(Module::GetStorageLimit(Material, Timber), 100 + 4 + 20 + 5);
	EXPECT_EQ(Module::GetStorageLimit(Material, Reed), 0);
}

TEST_F(InvasionSpoilsTest, TheBagLosesWithTheStorehousesDamageWhatMayBeLost) {
	constexpr int Fibre = 10001;
	Give(Stone, 1000);
	Give(Fibre, 1000);
	// A ruined garden costs nothing from the bag; only the storehouse's damage counts.
	Leave(0, 1000, 0);
	EXPECT_TRUE(Module::HomeBagLoss().empty());

	// Half the storehouse's life is gone, so the loss of a quarter to a half is halved too: 125 to
	// 250 of 1000. Reed and fibre are hit, the stone is spared, and the call itself takes the
	// items out of the bag.
	Leave(0, 500);
	auto losses = Module::HomeBagLoss();
	ASSERT_EQ(losses.size(), 2u);
	EXPECT_THAT(losses[0]->Num, AllOf(Ge(125), Le(250)));
	EXPECT_EQ(Have(Reed), 1000 - losses[0]->Num);
	EXPECT_EQ(Have(Stone), 1000);

	Level(R"("animal_attack_lost_limit": 1)");
	EXPECT_EQ(Module::HomeBagLoss().size(), 1u);
	Level(R"("animal_attack_lost_rand": 1)");
	EXPECT_TRUE(Module::HomeBagLoss().empty());
}

TEST_F(InvasionSpoilsTest, TheSettlementTellsTheFindOfABeastWhoseHalvesFightOn) {
	Talent(R"("max_cd_times": 1, "trigger_type": 3, "effect_id": 301, "effect_para": [1, 0.4])");
	Begin();
	Spawn(Dummy, {20, 20})->Hp = 0;
	// The count is captured before any time passes, so the two halves are recognised as additions.
	ASSERT_TRUE(Until([before = Invaders().size()] { return Invaders().size() == before + 2; }));
	// Ruining the houses ends the run while the halves still live; the find of the fallen beast
	// must be paid all the same.
	for (int house : {Storehouse, Garden, Library}) House(house).Hp = 0;
	ASSERT_TRUE(Until([] { return IsOpen("TaskChallengePanel"); }));
	Do("tap TaskChallengePanel/Ret");
	Do("see InvasionSettlePanel/Special/Desc *1");
	EXPECT_EQ(BackpackModule::GetPropNum(Module::SpecialItem, Tusk), 1);
}

// Choosing level 102 settles the waiting run first, and its stars must be entered under 101, the
// level that was played.
TEST_F(InvasionSpoilsTest, ALevelThatIsChosenBeforeTheSettlementPaysTheLastRunFirst) {
	Leave(4);
	Module::Choose(FirstMap, 102);
	EXPECT_EQ(Have(Stone), 150);
	EXPECT_THAT(Invasion().ScoringStarList, ElementsAre("101_5"));
}

// Settling and restarting at once must leave one payment: 150 points, 100 stone raised to 150, and
// one harvest of timber.
TEST_F(InvasionSpoilsTest, AKillInTheFrameOfTheSettlementPaysOnceAfterTheRestart) {
	Begin();
	Module::InvasionSettle();
	Do("later 1s");
	ASSERT_TRUE(Module::Settle());
	Kill();
	EXPECT_TRUE(IsOpen("InvasionSettlePanel"));
	EXPECT_EQ(Invasion().Integral, 150);
	EXPECT_EQ(Have(Stone), 150);
	EXPECT_THAT(Have(Timber), AllOf(Ge(100), Le(150)));
}

enum class Moment { InTheRun, AtTheResult, AtTheSettlement, Afterwards };

/// With whether the game was put aside first, which saves it; else it has only what it saved by itself.
class InvasionKilled : public InvasionSpoilsTest, public testing::WithParamInterface<std::tuple<Moment, bool>> {
protected:
	void KillIf(Moment now) {
		auto [moment, saves] = GetParam();
		if (moment != now) return;
		for (int i = 0; i < 4; i++) Do("wait 0.3"); // made-up time runs ahead of the disk
		saves ? SaveAndKill() : Kill();
	}
	// Waits until the monster has appeared or is already dead, so it can be called again for one
	// that fell before. A failed wait leaves only this helper, not the test that called it.
	static void Fell(size_t monster) {
		ASSERT_TRUE(Until([=] { return Invaders()[monster]->IsShow || Invaders()[monster]->IsDead; }));
		Invaders()[monster]->Hp = 0;
		Game::Pass(0.1);
	}
};

TEST_P(InvasionKilled, PointsDropsProductionAndLossesComeOnce) {
	Level(R"("monster_seq": [59002])");
	ASSERT_TRUE(StartRun());
	Fell(0);
	Fell(1);
	KillIf(Moment::InTheRun);
	// With 1 life left the storehouse still stands but is damaged almost wholly, so 250 to 500
	// reed go and at least 500 of the 1000 remain. Its damage also keeps four kills at 125 points
	// instead of 150.
	House(Storehouse).Hp = 1;
	// Starts from the first monster again, so that it does not matter whether the two early kills
	// outlived a restart.
	for (size_t monster = 0; monster < 4; monster++) Fell(monster);
	ASSERT_EQ(RunToEnd(), 4);
	KillIf(Moment::AtTheResult);
	if (IsOpen("TaskChallengePanel")) Do("tap TaskChallengePanel/Ret");
	game.Pass(1);
	ASSERT_TRUE(IsOpen("InvasionSettlePanel"));
	// Remembered while the settlement is open; the same amounts at the end show that no later
	// restart paid or took anything again.
	int timber = Have(Timber), reed = Have(Reed);
	KillIf(Moment::AtTheSettlement);
	for (const char *panel : {"NoviceBenefitPushPanel", "InvasionSettlePanel"}) LoadPanel::ClosePanel(panel);
	KillIf(Moment::Afterwards);
	game.Pass(1);

	EXPECT_EQ(Invasion().InvasionState, Settled);
	EXPECT_EQ(Invasion().Integral, 125);
	EXPECT_EQ(Have(Stone), 125);
	EXPECT_THAT(Have(Timber), AllOf(timber, Ge(100), Le(150)));
	EXPECT_THAT(Have(Reed), AllOf(reed, Ge(500), Le(751)));
	EXPECT_EQ(BackpackModule::GetPropNum(Module::SpecialItem, Tusk), 4);
	EXPECT_EQ(Errors(), "");
}

// Four moments, each with and without saving first, make eight runs with the same expected result.
INSTANTIATE_TEST_SUITE_P(InvasionMoments, InvasionKilled,
                         testing::Combine(testing::Values(Moment::InTheRun, Moment::AtTheResult,
                                                          Moment::AtTheSettlement, Moment::Afterwards),
                                          testing::Bool()));

} // namespace
