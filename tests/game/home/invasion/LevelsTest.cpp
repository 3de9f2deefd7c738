/*
 * Proves that each level of the invasion can be won with what the levels before it gave, and is
 * lost when nothing is placed. Every entry of Plans becomes one run of the parameterised tests:
 * Fortify places its buildings and dog, Fight plays the level with a fixed seed, and BeginAnew
 * clears up for the next seed. A last test checks the level tables themselves.
 */
#include "game/home/invasion/placing/Arranging.h"
#include "tables/drop_def.h"
#include "tests/game/home/invasion/DefencePlans.h"
#include "tests/game/home/invasion/OnGuard.h"

#include <map>
#include <set>

namespace {

using namespace InvasionRecords;
using namespace DefencePlans;

constexpr int Dog = 10030;

bool IsFestive(const CSV::animal_attack_level &level) { return level.show_type() != 0; }

/// The tutorial's tower, and the least that a first win of each earlier level brings. A festival's level comes after the
/// ordinary ones of its map.
std::map<int, int> GiftsBefore(int id) {
	std::map<int, int> gifts{{Tower, 1}};
	auto &level = *CSV::animal_attack_level::Get(id);
	for (auto &earlier : CSV::animal_attack_level::ms_table) {
		// For 103 the gifts of 101 and 102 count. A festival's level has a higher id than levels
		// of other maps too, so for it the map must match as well.
		if (earlier.id() >= id || IsFestive(earlier) || (IsFestive(level) && earlier.map_id() != level.map_id())) continue;
		auto &drop = *CSV::drop_def::Get(earlier.first_drop_id());
		for (int i = 0; i < drop.item_id().size(); i++)
			if (drop.item_type()[i] == BuildingType::ItemType(DefendBuildModule::TypeOf(drop.item_id()[i])))
				gifts[drop.item_id()[i]] += drop.min_item_num()[i];
	}
	return gifts;
}

class InvasionLevel : public OnGuard, public testing::WithParamInterface<Defence> {
protected:
	void SetUp() override {
		OnGuard::SetUp();
		Choose(GetParam().level);
	}

	static void Fortify() {
		auto gifts = GiftsBefore(GetParam().level);
		for (auto &[id, cells] : GetParam().buildings) {
			// A building that no earlier level gave has 0 in `gifts`, so a plan that uses it fails
			// here.
			EXPECT_LE(int(cells.size()), gifts[id]) << "of building " << id;
			for (Cell cell : cells) {
				// Has to be asked before Build, which places the building even on a cell that is
				// taken.
				EXPECT_TRUE(Arranging().IsCanplace({.BuildID = id, .cell = cell})) << cell.x << " " << cell.y;
				Build(id, cell);
			}
		}
		for (Cell cell : GetParam().dog) Post(Dog, cell);
	}
	/// In the long frames of a slow device, which keeps the test short. Gives the stars.
	static int Fight(int seed) {
		Random::Seed(seed);
		EXPECT_TRUE(StartRun());
		// Stops after 300 seconds of game time, so a run that never ends fails the check below
		// instead of hanging.
		for (int frames = 0; frames < 300 * 20 && IsRunning(); frames++) Engine::Step(1 / 20.0f);
		EXPECT_FALSE(IsRunning());
		return HomeInvasionModule::GetScoringStar();
	}
	/// Clears the screen and the map.
	void BeginAnew() {
		Settle();
		InvasionRecords::Defences().clear();
		// Goes through a copy, so that withdrawing a pet may change the list itself.
		for (const auto &pet : Records<Pet>(Invasion().PlacePetList)) HomeGuards::Withdraw(pet);
		HomePanel::Me->Redraw();
	}
};

TEST_P(InvasionLevel, IsWonWithWhatTheEarlierOnesGave) {
	for (int seed = 1; seed <= 3; seed++) {
		Fortify();
		EXPECT_GE(Fight(seed), HomeInvasionModule::StarsToPass) << "seed " << seed;
		BeginAnew();
	}
	EXPECT_EQ(Errors(), "");
}

TEST_P(InvasionLevel, IsLostWithNothingPlaced) {
	EXPECT_EQ(Fight(9), 1);
	EXPECT_GE(HomeInvasionModule::GetBadBuildNum(), 1);
}

// Test names come from PrintTo, which writes just the level, so no two plans may share one.
INSTANTIATE_TEST_SUITE_P(Each, InvasionLevel, testing::ValuesIn(Plans), testing::PrintToStringParamName());

TEST(InvasionLevels, EachBringsANewBeastAndNoDiamonds) {
	constexpr int Diamonds = 200;
	Game game;
	std::set<int> known;
	size_t levels = 0;
	for (auto &level : CSV::animal_attack_level::ms_table) {
		size_t before = known.size();
		for (int monster : level.monster_seq()) known.insert(monster);
		if (!IsFestive(level)) EXPECT_GT(known.size(), before) << level.id();
		for (int drop : {level.first_drop_id(), level.follow_drop_id()})
			for (int type : CSV::drop_def::Get(drop)->item_type()) EXPECT_NE(type, Diamonds) << drop;
		levels++;
	}
	// A level added to the table without a plan fails here, as the tests above would pass it over
	// in silence.
	EXPECT_EQ(levels, std::size(Plans)) << "a level without a defence that wins it";
}

} // namespace
