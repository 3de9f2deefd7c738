/*
 * Checks what happens to defences between and around runs: placing, recycling, repairing,
 * demolishing, and the rebuild that restores the map of the last run. A building is either in the
 * bag or on the map, and the tests count both to see that none is lost or doubled. Whether one
 * existed in the last run decides if a rebuild brings it back, so the tests either start a run or
 * call Age before they damage or remove anything. Some save and restart in between, to see that
 * the records survive.
 */
#include "game/home/invasion/placing/Arranging.h"
#include "game/tasks/TaskbarNature.h"
#include "game/units/HeroInfo.h"
#include "tables/animal_attack_def.h"
#include "tests/game/home/invasion/ProvingGround.h"

#include <random>

using namespace InvasionRecords;
using Lattice::CellOf;
using Module = HomeInvasionModule;
using testing::ElementsAre;

namespace {

class InvasionBuildings : public ProvingGround {
protected:
	static int ItemType(int id) { return BuildingType::ItemType(DefendBuildModule::TypeOf(id)); }
	static int InBag(int id) { return BackpackModule::GetPropNum(ItemType(id), id); }
	// Placing and recycling only move a building between bag and map, so this sum must not change.
	static int Owned(int id) { return InBag(id) + DefendBuildModule::GetBuildNum(FirstMap, id); }
	/// From now on all that stand have been through a run.
	static void Age() { Invasion().InvasionTimes++; }
	void Prices() {
		Set<CSV::animal_attack_def>(
		    1, R"("wall_dia_para": 0.25, "tower_dia_para": 0.5, "repair_dia_min": 3, "repair_dia_max": 60)");
	}
};

TEST_F(InvasionBuildings, StayAsManyHoweverTheyArePlacedCancelledAndRecycled) {
	constexpr int Each = 6;
	for (int id = Gate; id <= Keg; id++) DropModule::AddDropProp(ItemType(id), id, Each, DropPropWay::其他);
	// A fixed seed, so that a failing step fails again at the same place.
	std::mt19937 dice(3);
	auto upTo = [&](size_t count) { return int(dice() % count); };
	Arranging pending;
	size_t most = 0;
	for (int step = 0; step < 600; step++) {
		// Of 100 deeds 70 try to add a piece, 12 confirm, 6 cancel, 8 recycle one building, 1
		// recycles all and 3 let a run go by.
		int deed = upTo(100);
		Arranging::Piece piece{Gate + upTo(6), nullptr, {8 + upTo(7), 13 + upTo(6)}};
		if (deed < 70 && pending.GetBuilNum(piece.BuildID) > 0 && pending.IsCanplace(piece)) pending.Add(piece);
		if (deed >= 70 && deed < 82) pending.Commit();
		if (deed >= 82 && deed < 88) pending.Clear();
		if (deed >= 88 && deed < 96 && !Defences().empty()) {
			auto build = Defences()[size_t(upTo(Defences().size()))];
			// The second call gets a building that is no longer on the map and must not put
			// another one into the bag.
			for (int twice = 0; twice < 2; twice++) DefendBuildModule::Recycle(build);
		}
		if (deed == 96) DefendBuildModule::RecyclingAllBuild();
		if (deed > 96) Age();

		for (int id = Gate; id <= Keg; id++) ASSERT_EQ(Owned(id), Each) << "step " << step;
		// The house's cell counts as taken from the start, so a defence on top of it fails as
		// well.
		Cells taken{StorehouseCell};
		for (const auto &build : Defences()) {
			ASSERT_FALSE(Lattice::Overlap(taken, Lattice::Footprint(*build))) << "step " << step;
			std::ranges::copy(Lattice::Footprint(*build), std::back_inserter(taken));
		}
		most = std::max(most, Defences().size());
	}
	// Without this the test would also pass if hardly anything was ever placed.
	EXPECT_GT(most, 15u);
	SaveAndKill();
	for (int id = Gate; id <= Keg; id++) EXPECT_EQ(Owned(id), Each);
}

TEST_F(InvasionBuildings, AreNotPlacedWhenTheBagHasNoneLeftAtTheConfirmation) {
	DropModule::AddDropProp(ItemType(Wall), Wall, 1, DropPropWay::其他);
	Arranging pending;
	// Add is called without asking the bag first, so two walls are pending while there is one.
	// Commit has to place the first and drop the second.
	pending.Add({Wall, nullptr, {20, 20}});
	pending.Add({Wall, nullptr, {21, 20}});
	pending.Commit();
	EXPECT_EQ(Owned(Wall), 1);
}

TEST_F(InvasionBuildings, AreRepairedForGoldAndRecycledOnlyWhenWhole) {
	auto whole = Build(Wall, {20, 1}), scratched = Build(Wall, {20, 2}), halved = Build(Wall, {20, 3}),
	     ruin = Build(Wall, {20, 4});
	scratched->Hp = 999;
	halved->Hp = 500;
	ruin->Hp = 0;
	// The scratch of 1 life still costs a whole coin and the lost half costs 25. The ruin adds
	// nothing, because a repair does not raise it again.
	EXPECT_EQ(DefendBuildModule::GetRepairAllBuildNeedGold(), 1 + 25);
	DefendBuildModule::RecyclingAllBuild();
	EXPECT_THAT(Defences(), ElementsAre(scratched, halved, ruin));
	EXPECT_FALSE(HomeObstacles::Me->StopsMonster({20, 1}));
	DefendBuildModule::RepairAllBuild();
	EXPECT_EQ(Lost(scratched) + Lost(halved), 0);
	EXPECT_EQ(ruin->Hp, 0);
	EXPECT_FALSE(DefendBuildModule::IsHaveRepairBuild());

	Begin();
	EXPECT_THAT(Defences(), ElementsAre(scratched, halved));
}

TEST_F(InvasionBuildings, DemolishedGiveGoldAndLeaveTheirCellsToTheBeasts) {
	auto gate = Build(Gate, {12, 15});
	gate->Hp = 500;
	int gold = PlayerData::GetHero()->Gold;
	EXPECT_EQ(DefendBuildModule::Demolish(*gate), 50);
	EXPECT_EQ(PlayerData::GetHero()->Gold, gold + 50);
	EXPECT_EQ(PlayerData::Me->TaskbarDic["205"]->FinishNum, gold + 50) << "an achievement looks at it";
	EXPECT_TRUE(HomeObstacles::Me->GetMonsterFindWayObstacles().empty());
	EXPECT_TRUE(HomeObstacles::Me->GetFindWayObstacles().empty());
	Begin();
	// Three cells at two cells a second take 1.5 seconds, so a beast that goes around or stops to
	// attack comes too late.
	auto beast = Spawn(Beast, {15, 15});
	EXPECT_TRUE(Until([&] { return CellOf(*beast) == Cell{12, 15}; }, 2));
}

TEST_F(InvasionBuildings, ThatWereTornDownSinceTheLastRunBeganComeBackAtTheirFullPrice) {
	Prices();
	auto inTheRun = Build(Tower, {20, 1}), afterwards = Build(Tower, {20, 2}), ruin = Build(Tower, {20, 3});
	ASSERT_TRUE(StartRun());
	DefendBuildModule::Demolish(*inTheRun);
	Module::EndRun();
	auto recent = Build(Tower, {20, 4});
	DefendBuildModule::Demolish(*afterwards);
	DefendBuildModule::Demolish(*recent);
	ruin->Hp = 0;
	SaveAndKill();
	EXPECT_EQ(Module::ReductionPrice(), 3 * 50);
	EXPECT_EQ(Module::BuildReductionDifficulty(), 1);
	Module::Reduction();
	std::vector<int> rows;
	for (const auto &build : Defences()) rows.push_back(build->y);
	// The order counts too: the rows come back from 3 down to 1. Row 4 is missing, since that
	// tower was built after the run had begun.
	EXPECT_THAT(rows, ElementsAre(3, 2, 1));
	EXPECT_EQ(InBag(Tower), 0) << "what was placed since is sold for good";
}

TEST_F(InvasionBuildings, TheirRebuildCostsWhatWasLostWithinItsBounds) {
	Prices();
	auto wall = Build(Wall, {20, 1}), tower = Build(Tower, {20, 2}), other = Build(Tower, {20, 3}),
	     third = Build(Tower, {20, 4});
	Age();
	EXPECT_EQ(Module::ReductionPrice(), 0);
	EXPECT_EQ(Module::BuildReductionDifficulty(), 0);

	wall->Hp = 500;
	// The lower bound, repair_dia_min, applies here.
	EXPECT_EQ(Module::ReductionPrice(), 3);
	tower->Hp = 0;
	EXPECT_EQ(Module::ReductionPrice(), 50);
	DefendBuildModule::Recycle(other);
	EXPECT_EQ(Module::ReductionPrice(), 100) << "the bag keeps that tower, so its copy has its full price";
	// Half a wall and two whole towers are lost, 0.5 + 1 + 1 out of four buildings.
	EXPECT_EQ(Module::BuildReductionDifficulty(), 2.5f / 4);

	wall->Hp = tower->Hp = 1000;
	DefendBuildModule::Recycle(third);
	// Two recycled towers at 50 each exceed the upper bound of 60, which holds for repairs alone.
	EXPECT_EQ(Module::ReductionPrice(), 100); // nothing is damaged, so there are no bounds
}

TEST_F(InvasionBuildings, ARebuildBringsBackTheMapOfTheLastRun) {
	auto ruin = Build(Tower, {20, 1}), replaced = Build(Wall, {20, 2}), sat = Build(Gate, {20, 3}),
	     putBack = Build(Wall, {20, 4}), spikes = Build(Spikes, {20, 5});
	Post(Dog, {25, 25});
	Age();
	ruin->Hp = 0;
	for (const auto &build : {replaced, sat, putBack, spikes}) DefendBuildModule::Recycle(build);
	// The wall is back on its old cell, which takes it off the recycling list; the other three
	// remain there.
	ASSERT_TRUE(DefendBuildModule::Place(Wall, 20, 4));
	EXPECT_EQ(Invasion().homeRecyclingList.size(), 3u);
	// This tower is in the way of the old wall. The rebuild moves it to the bag, where it is found
	// below.
	Build(Tower, {20, 2});
	Post(Dog, {21, 3});
	Post(Dog, {20, 1});
	GuardAt({25, 25})->Hp = 0;

	Module::Reduction();
	std::vector<std::pair<int, int>> standing;
	// A building that is not at full life is noted as 0, so that one comparison covers kind, life,
	// row and order.
	for (const auto &build : Defences()) standing.emplace_back(build->Hp == 1000 ? build->ID : 0, build->y);
	EXPECT_EQ(standing, (decltype(standing){{Spikes, 5}, {Wall, 4}, {Gate, 3}, {Wall, 2}, {Tower, 1}}));
	EXPECT_EQ(InBag(Tower), 1);
	PetData::GetHomePetProjection();
	EXPECT_FALSE(GuardAt({21, 3}));
	EXPECT_FALSE(GuardAt({20, 1})) << "the tower stands there again";
	EXPECT_EQ(Lost(GuardAt({25, 25})), 0);
	EXPECT_EQ(Module::ReductionPrice(), 0);
}

TEST_F(InvasionBuildings, RecycledOnOneMapAreNotRebuiltOnAnother) {
	auto wall = Build(Wall, {20, 1});
	Age();
	DefendBuildModule::Recycle(wall);
	Choose(201);
	Module::Reduction();
	EXPECT_TRUE(Defences().empty());
}

} // namespace
