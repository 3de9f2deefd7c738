/*
 * Puts runs under strain: slow workers, ends in the middle of route searches, random layouts, and
 * saves with impossible records. The worker tests delay the route searches with sleeping jobs and
 * look whether results or cleaning up depend on them. The layout tests watch that no beast idles
 * while houses stand. The tests of bad saves spoil the records, write and reload them with
 * SaveAndKill, and expect a run that still works or ends, along with a log entry that names the
 * culprit.
 */
#include "game/home/invasion/placing/Arranging.h"
#include "tests/game/home/invasion/ProvingGround.h"

#include <atomic>
#include <map>
#include <random>
#include <thread>

using namespace InvasionRecords;
using Lattice::CellOf;
using testing::HasSubstr;

namespace {

/// Gives every worker something else to do for a while.
void OccupyWorkers(int milliseconds) {
	// The searches are held up only if every worker gets a job, so this must not fall below the
	// number of workers.
	constexpr int MoreThanThereAre = 12;
	for (int i = 0; i < MoreThanThereAre; i++)
		RunOnWorker([=] { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); });
}

class InvasionWorkers : public ProvingGround {
protected:
	/// What has become of everybody, twice a second.
	std::vector<std::string> Chronicle(int seed, bool areWorkersSlow) {
		game.Restart();
		Do("resume");
		// Seeded after the restart and before the run starts, so that the run draws its numbers
		// from the same point each time.
		Random::Seed(uint64_t(seed));
		StartRun();
		std::vector<std::string> chronicle;
		// 900 frames of a fixed length are 15 seconds of play, and every 30th gives a line, 30 in
		// all. Real time does not enter into it.
		for (int frame = 0; frame < 15 * 60; frame++) {
			// The delays vary from 3 to 9 milliseconds. They come from the frame number and not
			// from the game's dice, which would change the run itself.
			if (areWorkersSlow && frame % 20 == 0) OccupyWorkers(frame % 7 + 3);
			Engine::Step(1 / 60.0f);
			if (frame % 30 != 0) continue;
			std::string &line = chronicle.emplace_back();
			for (const auto &one : Invaders()) line += Format("{0},{1}:{2} ", one->x, one->y, one->Hp);
			for (const auto &one : Invasion().PlacePetList) line += Format("{0},{1}:{2} ", one->x, one->y, one->Hp);
			for (const auto &one : Defences()) line += Format("{0} ", one->Hp);
		}
		return chronicle;
	}

	/// Leaves twenty monsters waiting for routes that no worker has begun.
	void BeginSearches() {
		Begin();
		Records<MonsterInfo> herd;
		for (int row = 0; row < 20; row++) herd.push_back(Spawn(Beast, {45, row}));
		// The jobs must be queued before the first step, in which the monsters ask for their
		// routes; otherwise a worker could answer at once.
		OccupyWorkers(100);
		ASSERT_TRUE(Until([&] { return UnitOf(herd.back()).unitActive == UnitActive::思考; }, 0.1));
	}
};

TEST_F(InvasionWorkers, OneSeedGivesOneRunHoweverSlowTheyAre) {
	Level(R"("monster_seq_num": [10], "monster_refresh_rate": 0.4, "monster_appear": [1, 2])");
	Set<CSV::pet_def>(Dog, R"("pet_ai_type": 1, "home_patrol_range": 6)");
	Ring(StorehouseCell, 3);
	Build(Tower, {20, 18});
	Post(Dog, {22, 16});
	Do("later 1s");
	TempFolder saved;
	auto copy = [](const std::string &from, const std::string &to) {
		using std::filesystem::copy_options;
		// Work under way could still touch the files while they are copied.
		FinishWork();
		std::filesystem::copy(from, to, copy_options::recursive | copy_options::overwrite_existing);
	};
	copy(game.data.path, saved.path);
	auto again = [&](int seed, bool areWorkersSlow) {
		copy(saved.path, game.data.path);
		return Chronicle(seed, areWorkersSlow);
	};

	auto quick = again(5, false);
	EXPECT_EQ(again(5, true), quick);
	// If another seed gave the same chronicle, the equality above would prove nothing.
	EXPECT_NE(again(6, false), quick);
}

TEST_F(InvasionWorkers, ARunEndsCleanlyWithSearchesUnderWay) {
	BeginSearches();
	HomeInvasionModule::InvasionSettle();
	game.Pass(0.1);
	// Lets the late searches finish after their run is over, when their monsters are no longer
	// wanted.
	FinishWork();
	Settle();
	EXPECT_TRUE(HomePanel::Me->node->At("Image/InvasionList")->Children().empty());
	Begin();
	Spawn(Beast, {14, 15});
	EXPECT_TRUE(UntilHurt(House(Storehouse)));
	EXPECT_EQ(Errors(), "");
}

TEST_F(InvasionWorkers, TheGameEndsCleanlyWithSearchesUnderWay) {
	BeginSearches();
	game.Restart();
	Do("resume");
	EXPECT_TRUE(IsRunning());
	Spawn(Beast, {14, 15});
	EXPECT_TRUE(UntilHurt(House(Storehouse)));
}

/// By the seed of the layout; the odd ones wall the houses in.
class InvasionLayouts : public ProvingGround, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		ProvingGround::SetUp();
		Level(
		    R"("monster_seq_num": [8], "monster_refresh_rate": 0.7, "monster_appear": [1, 2], "level_move_speed_para": 3)");
		// With so much life the defences hardly stop them, and a house of 1000 life falls at the
		// third blow, so each run comes to an end.
		Set<CSV::monster_attribute>(Beast, R"("hp": 100000, "harm": 400)");
		Set<CSV::pet_def>(Dog, R"("pet_ai_type": 1, "home_patrol_range": 5)");
		Set<CSV::animal_attack_map>(FirstMap, R"("initial_pet_num": 9)");
		if (GetParam() % 2 == 1)
			for (auto [middle, radius] :
			     {std::pair{StorehouseCell, 2}, {StorehouseCell, 4}, {GardenCell, 2}, {BirthCell, 1}})
				Ring(middle, radius);
		// 120 tries, not 120 buildings: a cell that is taken or forbidden is skipped. The
		// buildings go straight onto the map, without the bag.
		for (int i = 0; i < 120; i++)
			if (Arranging::Piece piece{Gate + UpTo(2), nullptr, Anywhere()}; Arranging().IsCanplace(piece))
				DefendBuildModule::Add(DefendBuildModule::Create(piece.BuildID, piece.cell.x, piece.cell.y));
		for (int i = 0; i < 4; i++)
			if (Cell post = Anywhere(); Arranging().IsCanplace({Wall, nullptr, post})) Post(Dog, post);
	}
	int UpTo(size_t count) { return int(dice() % count); }
	// Columns 7 to 28 and rows 8 to 23. Braces evaluate from left to right, so a seed gives the
	// same cells with every compiler; the arguments of a function call would not promise that.
	Cell Anywhere() { return {7 + UpTo(22), 8 + UpTo(16)}; }

	/// Somebody whom it may be attacking or waiting for.
	static bool HasNeighbour(const Invader &beast) {
		Cells taken;
		for (const Victim &one : AIModule::Defenders())
			std::ranges::copy(one.pet ? Lattice::Footprint(*one.pet) : Lattice::Footprint(*one.defence),
			                  std::back_inserter(taken));
		for (auto &[key, house] : Invasion().HomeBuildDic)
			if (house->Hp > 0) taken.push_back(Lattice::GetHomeBuidPoint(*house));
		for (const Invader &other : Invaders())
			if (other != beast && other->IsShow && other->Hp > 0) taken.push_back(CellOf(*other));
		// 1.5 is the beast's reach and includes the diagonal neighbours, at about 1.41.
		return std::ranges::any_of(taken, [&](Cell cell) { return Lattice::Distance(cell, CellOf(*beast)) <= 1.5f; });
	}

	std::mt19937 dice{unsigned(GetParam())};
};

TEST_P(InvasionLayouts, NoBeastStandsWaitingBeforeAnEmptyCell) {
	constexpr int Patience = 6; // quarters of a second: an attack's interval, and the thinking after it
	ASSERT_TRUE(StartRun());
	std::map<Invader, std::pair<Cell, int>> alone;
	for (int quarter = 0; IsRunning(); quarter++) {
		// Every two seconds a defence vanishes, perhaps the very one that a beast is attacking or
		// walking to.
		if (quarter % 8 == 0 && !Defences().empty())
			DefendBuildModule::Demolish(*Defences()[size_t(UpTo(Defences().size()))]);
		for (const Invader &beast : Invaders()) {
			auto &[cell, since] = alone[beast];
			// The count starts again whenever the beast is hidden, has moved or has somebody next
			// to it, so only idling alone adds up.
			if (!beast->IsShow || cell != CellOf(*beast) || HasNeighbour(beast)) cell = CellOf(*beast), since = quarter;
			if (HomeInvasionModule::GetBuildBreakage() < 1)
				ASSERT_LE(quarter - since, Patience) << "on " << cell.x << ", " << cell.y;
		}
		game.Pass(0.25);
	}
	// The run has to end because all houses are down, not because its time is over.
	EXPECT_EQ(HomeInvasionModule::GetBuildBreakage(), 1);
	EXPECT_EQ(Errors(), "");
}

INSTANTIATE_TEST_SUITE_P(InvasionSeeds, InvasionLayouts, testing::Range(0, 6));

using InvasionBadSaves = ProvingGround;

TEST_F(InvasionBadSaves, DefendersThatCannotStandAreLoggedAndNeitherBlockNorAttract) {
	Set<CSV::animal_attack_monster_else>(Beast, R"("monster_attack_seq": [0])");
	Build(Wall, {0, 10});
	// One outside the map, one so far off that sums of its coordinates could overflow, and one of
	// an unknown kind. They are put straight into the records, past all checks of placing.
	for (auto [id, cell] : {std::pair{int(Gate), Cell{-1, 13}}, {Wall, {2000000000, -2000000000}}, {4711, {0, 18}}})
		Defences().push_back(std::make_shared<DefenseBuild>(
		    DefenseBuild{.ID = id, .Hp = 9999, .MaxHp = 9999, .x = cell.x, .y = cell.y}));
	Post(Dog, {-1, 19});
	Post(Dog, {1, 19});
	for (const auto &pet : PlayerData::GetPetHouse())
		if (pet->placeX == 1) pet->ID = 4713;
	SaveAndKill();
	Begin();
	auto beast = Spawn(Beast, {0, 20});
	// Some nine cells at two a second take 4.5 seconds, so there is no time for a detour.
	EXPECT_TRUE(UntilHurt(Defences()[0], 6));
	EXPECT_EQ(beast->x, 0);
	for (const char *who : {"9001 cannot stand on cell -1, 13", "9002 cannot", "4711 cannot", "10030 cannot", "4713"})
		EXPECT_THAT(Errors(), HasSubstr(who));
}

TEST_F(InvasionBadSaves, ARunWithStrangeMonstersAndHousesGoesOnToItsEnd) {
	ASSERT_TRUE(StartRun());
	game.Pass(1.5);
	Invaders()[0]->x = 5000;
	Invaders()[0]->monsterTalentInfos = {{.TalentID = 4711}};
	Invaders()[0]->SplitTalentID = 4711;
	Invaders()[1]->ID = 4711;
	House(Storehouse).X = -70;
	House(Library).ID = 4712;
	House(Garden).Hp = 200;
	SaveAndKill();
	EXPECT_TRUE(Lattice::Contains(CellOf(*Invaders()[0])));
	ASSERT_TRUE(Until([] { return !IsRunning(); }, 40));
	Settle();
	EXPECT_EQ(Invasion().InvasionState, Settled);
	for (const char *who :
	     {"59001 cannot stand on cell 5000", "no id:4711 in monster_def", "903 cannot", "4712 cannot"})
		EXPECT_THAT(Errors(), HasSubstr(who));
}

TEST_F(InvasionBadSaves, ARunOfAnUnknownLevelOrMapEndsAndIsSettled) {
	for (auto id : {&HomeInvasionInfo::Lv, &HomeInvasionInfo::MapID}) {
		// The short time limit lets the run end soon, and choosing the level anew mends what the
		// pass before has spoiled.
		Level(R"("monster_attack_defeat_time": 1)");
		Choose(FirstLevel);
		ASSERT_TRUE(StartRun());
		Invasion().*id = 4711;
		SaveAndKill();
		ASSERT_TRUE(Until([] { return !IsRunning(); }, 20));
		Settle();
		EXPECT_EQ(Invasion().InvasionState, Settled);
		EXPECT_THAT(Errors(), HasSubstr("4711"));
	}
}

TEST_F(InvasionBadSaves, ABirthPointThatTheMapLacksIsLoggedAndAllComeFromTheOthers) {
	// The dummies stand still, so their cells still tell after four seconds where they were born.
	Level(R"("monster_seq": [59002], "monster_appear": [3, 1, 0])");
	ASSERT_TRUE(StartRun());
	game.Pass(4);
	for (const auto &monster : Invaders()) EXPECT_EQ(CellOf(*monster), BirthCell);
	EXPECT_THAT(Errors(), HasSubstr("Map 1001 has no birth point 3"));
}

} // namespace
