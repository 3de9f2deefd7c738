/*
 * Follows single monsters from their first step to the house, wall or pet they attack, and then
 * checks the level's assists, which change the rules for one type of defender. Positions are read
 * from the records, which hold whole cells, and harm from the life lost. Tests set up rows,
 * assists and defenders before Begin, and spawn monsters after it so that they start from a known
 * cell.
 */
#include "game/app/Words.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/world/WorldRecords.h"
#include "tests/game/home/invasion/ProvingGround.h"
#include "tests/game/ui/UnseenScreen.h"

using namespace InvasionRecords;
using Lattice::CellOf;
using testing::ElementsAre;

namespace {

// The numbers used in the effect column of the assist rows.
enum Assists { Idle = 1, Passable, Weak };

using InvasionMonsters = ProvingGround;

TEST_F(InvasionMonsters, WalkAtTheirPaceAndAttackTheHousesInTheirOrder) {
	Begin();
	auto beast = Spawn(Beast, {20, 15});
	game.Pass(2.3);
	// A step takes half a second and its cell is recorded as it starts: 2.3 seconds hold four
	// whole steps and the start of a fifth, so 20 becomes 15.
	EXPECT_EQ(CellOf(*beast), (Cell{15, 15}));

	ASSERT_TRUE(UntilHurt(House(Storehouse)));
	EXPECT_EQ(CellOf(*beast), (Cell{11, 15}));
	game.Pass(3.5);
	// The first blow and three more, one a second.
	EXPECT_THAT(Lost(House(Storehouse)), Blows(4, 50));

	House(Storehouse).Hp = 5;
	ASSERT_TRUE(UntilHurt(House(Garden)));
	EXPECT_EQ(House(Storehouse).Hp, 0);
	EXPECT_EQ(Lost(House(Library)), 0);
	// A fallen house frees its cell but keeps its unit, with the life bar hidden; a fallen defence
	// loses its unit.
	EXPECT_FALSE(Lattice::IsAmong(StorehouseCell, HomeObstacles::Me->HomeBuildObstacles));
	EXPECT_FALSE(InvasionUnit::Of(&House(Storehouse))->node->At("Hp")->Shown());
}

TEST_F(InvasionMonsters, GoAroundWallsWhereThereIsAGap) {
	Ring(StorehouseCell, 3);
	// Opens the ring on the side away from the beast, so it has to walk all the way round.
	std::erase_if(Defences(), [](auto &wall) { return CellOf(*wall) == Cell{7, 15}; });
	Begin();
	auto beast = Spawn(Beast, {16, 15});
	ASSERT_TRUE(UntilHurt(House(Storehouse)));
	// West of the house, though it came from the east.
	EXPECT_EQ(beast->x, 9);
	for (const auto &wall : Defences()) EXPECT_EQ(Lost(wall), 0);
}

TEST_F(InvasionMonsters, BreakThroughEitherHalfOfAGateWhereThereIsNone) {
	Ring(StorehouseCell, 3);
	// The gate is two cells wide and takes the place of both walls.
	std::erase_if(Defences(), [](auto &wall) { return wall->y == 18 && (wall->x == 9 || wall->x == 10); });
	auto gate = Build(Gate, {9, 18});
	gate->Hp = 120;
	Begin();
	// Comes down on the gate's right half, while the record names only the left one.
	Spawn(Beast, {10, 21});
	ASSERT_TRUE(UntilHurt(House(Storehouse)));
	EXPECT_EQ(gate->Hp, 0);
	EXPECT_FALSE(InvasionUnit::Of(gate.get()));
	// The gate is among the defences too and is the only one that may be harmed.
	for (const auto &wall : Defences()) EXPECT_TRUE(wall == gate || Lost(wall) == 0);
}

TEST_F(InvasionMonsters, FightThePetInTheirWayAndGoOn) {
	// With a harm of 1 the dog cannot win, so the beast is sure to go on to the house.
	Set<CSV::pet_def>(Dog, R"("harm": 1, "hp": 100)");
	auto dog = Post(Dog, {14, 15});
	Begin();
	Spawn(Beast, {17, 15});
	ASSERT_TRUE(UntilHurt(House(Storehouse)));
	EXPECT_EQ(dog->Hp, 0);
}

TEST_F(InvasionMonsters, WreckTheNearestDefenderWhenNoHouseOfTheirOrderIsLeft) {
	// A 0 names no house, which leaves only defenders to attack.
	Set<CSV::animal_attack_monster_else>(Beast, R"("monster_attack_seq": [0])");
	auto far = Build(Wall, {26, 15}), near = Build(Wall, {20, 19});
	near->Hp = 100;
	Begin();
	Spawn(Beast, {20, 15});
	ASSERT_TRUE(UntilHurt(far));
	EXPECT_EQ(near->Hp, 0);
	EXPECT_EQ(HomeInvasionModule::GetBuildBreakage(), 0);
}

TEST_F(InvasionMonsters, ForgetAPetThatHasLeftThePlayer) {
	Set<CSV::animal_attack_monster_else>(Beast, R"("monster_attack_seq": [0])");
	Set<CSV::pet_def>(Dog, R"("harm": 1)");
	auto wall = Build(Wall, {24, 15});
	auto dog = Post(Dog, {18, 15});
	Begin();
	Spawn(Beast, {20, 15});
	ASSERT_TRUE(UntilHurt(dog));
	// The beast has this dog as its target at this moment and must let go of it.
	HomeGuards::Withdraw(dog);
	EXPECT_TRUE(UntilHurt(wall, 4));
}

TEST_F(InvasionMonsters, LeaveAPatrollingPetThatIsOutOfTheirWay) {
	Set<CSV::pet_def>(Dog, R"("harm": 1)");
	auto dog = Post(Dog, {14, 15});
	Begin();
	Spawn(Beast, {16, 15});
	ASSERT_TRUE(UntilHurt(dog));
	// Moves the dog out of reach by hand in the middle of the fight. Less than 150 lost means that
	// no third blow of 50 landed.
	dog->y = 25;
	EXPECT_TRUE(UntilHurt(House(Storehouse), 5));
	EXPECT_LT(Lost(dog), 150);
}

TEST_F(InvasionMonsters, ThatStrikeAllAroundHitDefendersButNoHouse) {
	Set<CSV::monster_def>(Beast, R"("home_attack_type": 3)");
	auto beside = Build(Wall, {11, 16}), below = Build(Trap, {11, 14}), apart = Build(Wall, {11, 17});
	Begin();
	Spawn(Beast, {12, 15});
	ASSERT_TRUE(UntilHurt(beside));
	EXPECT_THAT(Lost(below), Blows(1, 50));
	EXPECT_EQ(Lost(apart), 0);
	EXPECT_EQ(Lost(House(Storehouse)), 0);
}

TEST_F(InvasionMonsters, StepAsideForEachOtherAndLeaveNoCellTakenBehind) {
	Begin();
	auto dummy = Spawn(Dummy, {14, 15}), beast = Spawn(Beast, {17, 15});
	// Fills the list at once, as the condition below reads it from the start.
	HomeObstacles::Me->SetMonsterObstacles();
	ASSERT_TRUE(Until([&] {
		EXPECT_NE(CellOf(*beast), CellOf(*dummy));
		// Exactly two cells each time: one left behind after a step would be a third.
		EXPECT_THAT(HomeObstacles::Me->MonsterObstacles, testing::UnorderedElementsAre(CellOf(*dummy), CellOf(*beast)));
		// Ends the wait at the first failure instead of repeating it for each frame.
		return Lost(House(Storehouse)) > 0 || HasFailure();
	}));
}

TEST_F(InvasionMonsters, StandStillWhileTheClockDoesAndNoneComes) {
	ASSERT_TRUE(StartRun());
	game.Pass(0.5);
	auto still = std::make_unique<UnseenScreen>();
	Cell before = CellOf(*Invaders()[0]);
	game.Pass(5);
	EXPECT_EQ(CellOf(*Invaders()[0]), before);
	EXPECT_FALSE(Invaders()[1]->IsShow);
	// Giving up the unseen screen lets the clock run again. The 5 seconds under it do not count,
	// or the third invader would be here as well.
	still = nullptr;
	game.Pass(0.8);
	EXPECT_NE(CellOf(*Invaders()[0]), before);
	EXPECT_TRUE(Invaders()[1]->IsShow);
	EXPECT_FALSE(Invaders()[2]->IsShow);
}

TEST_F(InvasionMonsters, AndAllDefendersHoldStillForTheTutorialsLastWord) {
	Build(Tower, {22, 15});
	Post(Dog, {20, 16});
	Begin();
	WorldRecords::Progress().GuideID = 111;
	auto beast = Spawn(Beast, {20, 15});
	EXPECT_FALSE(UntilHurt(beast, 3));
	EXPECT_EQ(CellOf(*beast), (Cell{20, 15}));
}

TEST_F(InvasionMonsters, ThatHaveNotComeYetAreNoTargetsAndTakeNoCell) {
	// A record that has no place yet would seem to stand at the origin, right on these spikes.
	auto spikes = Build(Spikes, {0, 0});
	Begin();
	game.Pass(3);
	EXPECT_EQ(Lost(spikes), 0);
	EXPECT_TRUE(HomeObstacles::Me->GetMonsterObstacles().empty());
}

TEST_F(InvasionMonsters, DropTheirFindOnceAndAreGoneASecondLater) {
	Begin();
	auto dummy = Spawn(Dummy, {20, 15});
	UnitOf(dummy).Suffer({true, true, 1000});
	EXPECT_THAT(Hints(dummy.get()), ElementsAre("1000" + Word(547)));
	game.Pass(0.5);
	EXPECT_FALSE(dummy->IsDead);
	// While it falls it can no longer be hit, although it is not yet marked as dead.
	EXPECT_FALSE(UnitOf(dummy).HitBox());
	game.Pass(0.7);
	EXPECT_TRUE(dummy->IsDead);
	EXPECT_FALSE(MonsterBody::Of(dummy));
	EXPECT_EQ(BackpackModule::GetPropNum(HomeInvasionModule::SpecialItem, Tusk), 1);
}

TEST_F(InvasionMonsters, WithoutSpeedAreLoggedAndStillArrive) {
	Level(R"("level_move_speed_para": 0)");
	Begin();
	Spawn(Beast, {14, 15});
	EXPECT_TRUE(UntilHurt(House(Storehouse)));
	EXPECT_THAT(Errors(), testing::HasSubstr("Invader 59001 has no speed"));
}

using InvasionAssists = ProvingGround;

TEST_F(InvasionAssists, AreToldInOneSentenceWithEqualFactorsTogether) {
	EXPECT_EQ(HomeInvasionModule::GetLvCheatDesc(FirstLevel), "");
	Rows<CSV::animal_attack_level_cheat>(R"([{"id": 901, "target": 2, "target_para": 1, "effect": 3, "effect_para": 2},
		{"id": 902, "target": 1, "target_para": 3, "effect": 1}, {"id": 903, "target": 1, "target_para": 1, "effect": 2},
		{"id": 904, "target": 1, "target_para": 2, "effect": 3, "effect_para": 2}])");
	// The 0 is skipped. The sentence goes by effect and not by this order, and 904 and 901 share
	// the factor 2, so they are told together, buildings before pets.
	Level(R"("level_cheat": [901, 902, 0, 903, 904])");
	enum Texts { WalkThrough = 1939, DoNothing, TakeMore, Beware };
	auto name = BuildGenerate::GetBuildTypeDesc;
	EXPECT_EQ(HomeInvasionModule::GetLvCheatDesc(FirstLevel),
	          Word(Beware) + "，" + Word(WalkThrough) + name(1) + "，" + Format(Word(DoNothing), name(3)) + "，" +
	              Format(Word(TakeMore), name(2) + "、" + PetData::GetPetTypeString(1), 2) + "。");
}

TEST_F(InvasionAssists, LetMonstersWalkThroughWalls) {
	Assist(true, BuildingType::Wall, Passable);
	// A closed ring: without the assist the beast would have to break a wall.
	Ring(StorehouseCell, 2);
	Begin();
	Spawn(Beast, {15, 15});
	ASSERT_TRUE(UntilHurt(House(Storehouse), 4));
	for (const auto &wall : Defences()) EXPECT_EQ(Lost(wall), 0);
}

TEST_F(InvasionAssists, LetMonstersWalkThroughEveryPet) {
	// Type 0 means pets of every type.
	Assist(false, 0, Passable);
	auto dog = Post(Dog, {13, 15});
	Begin();
	Spawn(Beast, {15, 15});
	ASSERT_TRUE(UntilHurt(House(Storehouse), 4));
	EXPECT_EQ(Lost(dog), 0);
}

TEST_F(InvasionAssists, KeepOneTypeOfBuildingIdle) {
	Assist(true, BuildingType::Tower, Idle);
	Build(Tower, {20, 15});
	// Spikes are of another type and have to go on working.
	Build(Spikes, {20, 25});
	Begin();
	auto atTower = Spawn(Dummy, {22, 15}), atSpikes = Spawn(Dummy, {20, 25});
	game.Pass(4);
	EXPECT_EQ(Lost(atTower), 0);
	EXPECT_GT(Lost(atSpikes), 0);
}

TEST_F(InvasionAssists, KeepPetsIdle) {
	Assist(false, 1, Idle);
	Post(Dog, {20, 15});
	Begin();
	EXPECT_FALSE(UntilHurt(Spawn(Dummy, {21, 15}), 4));
}

TEST_F(InvasionAssists, MultiplyTheBlowsOnOneType) {
	Assist(true, BuildingType::Wall, Weak, 3);
	Set<CSV::monster_def>(Beast, R"("home_attack_type": 3)");
	auto wall = Build(Wall, {11, 16}), gate = Build(Gate, {11, 14});
	Begin();
	Spawn(Beast, {12, 15});
	ASSERT_TRUE(UntilHurt(wall));
	// Three times the plain blow for the wall, while the gate beside it counts as another type and
	// takes one.
	EXPECT_THAT(Lost(wall), Blows(3, 50));
	EXPECT_THAT(Lost(gate), Blows(1, 50));
}

} // namespace
