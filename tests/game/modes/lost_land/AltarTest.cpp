/*
 * Checks what the altar does with offerings, stones and points, on small rows that the fixture
 * puts into the tables. Offerings become experience and levels up to a wall at level 10 or 20;
 * what is given beyond it is kept until Purging pays a stone. Levels bring points, which
 * SpendPoint places and ResetAltarPoint takes back for a stone. The fixture starts on map 1 with
 * the altar awake and neither timber nor stone in the bag.
 */
#include "engine/base/Random.h"
#include "game/modes/lost_land/altar/LostLandAltarPanel.h"
#include "game/modes/lost_land/run/LostLandPanel.h"
#include "tables/lostland_altar.h"
#include "tables/lostland_altar_def.h"
#include "tests/game/modes/lost_land/LostLand.h"

#include <numeric>

namespace {

using Land = LostLandModule;

/// Each level takes 10, gives a point, and a timber is worth 4. A wall takes a stone.
class AltarTest : public LostLandTest {
protected:
	static constexpr int Stone = 10000, Attack = 4;

	void SetUp() override {
		LostLandTest::SetUp();
		for (int level = 0; level <= 25; level++)
			Change(CSV::lostland_altar::ms_table,
			       "[{\"id\": " + AsText(level) +
			           R"(, "need_exp": 10, "skill_point": 1, "clean_item_type": [1], "clean_item_id": [10000],
				"clean_item_num": [1]}])");
		Change(CSV::lostland_altar_def::ms_table,
		       R"([{"id": 1, "map_id": 1, "cost_item_type": [1], "cost_item_id": [10002],
			"exp": [4], "attribute_type": [1, 4], "attribute_add": [12, 2], "attribute_canbe_taken_away": [4],
			"reset_item_type": [1], "reset_item_id": [10000], "reset_item_num": [1], "level_max": 25}])");
		land().MapID = 1;
		altar().UnLockMapList = {1};
		Have(Timber, 0);
		Have(Stone, 0);
	}
	static LostLandAltars &altar() { return land().lostLandAltars; }
	static void Have(int item, int count) { BackpackModule::ResetPropNum(PropType::Material, item, count); }
	static int Left(int item) { return Owned(PropType::Material, item); }
	static int Spent() {
		int spent = 0;
		for (auto &[attribute, points] : altar().AddPointDic) spent += points;
		return spent;
	}
};

} // namespace

TEST_F(AltarTest, StopsAtAWallAndKeepsWhatItWasGiven) {
	Have(Timber, 30);
	Land::AddAltarExp(1, Timber, 15);
	EXPECT_EQ(altar().Lv, 6);
	Land::AddAltarExp(1, Timber, 99); // there are only 15 left
	// 30 timbers are 120 experience: 100 lead to level 10 and 20 wait at the wall. The 5 timbers
	// below make it 40, and the stone turns these into four levels at once, up to 14.
	EXPECT_EQ(altar().Lv, 10);
	EXPECT_EQ(altar().Exp, 20);
	EXPECT_EQ(Left(Timber), 0);
	Have(Timber, 5);
	Land::AddAltarExp(1, Timber, 5);
	EXPECT_EQ(altar().Lv, 10);
	EXPECT_EQ(altar().Exp, 40);

	EXPECT_FALSE(Land::Purging());
	Have(Stone, 1);
	EXPECT_TRUE(Land::Purging());
	EXPECT_EQ(altar().Lv, 14);
	EXPECT_FALSE(Land::Purging()) << "there is no wall here";
}

TEST_F(AltarTest, GoesOnCountingWhenHeStaysAtHomeAfterAll) {
	land().IsEndExplore = true;
	Open<LostLandPanel>();
	// Leaving the map is decided in ReadjustResourcesPanel and not here. Until Go is tapped MapID
	// must stay, because the altar's bonus is bound to it.
	Do("tap LostLandPanel/True");
	EXPECT_EQ(land().MapID, 1) << "the game may end here";
	Do("tap ReadjustResourcesPanel/Ret");
	EXPECT_EQ(land().MapID, 1);
	land().ResourceValue = 1e6;
	Open<LostLandPanel>();
	Do("tap LostLandPanel/True");
	Do("tap ReadjustResourcesPanel/Go");
	EXPECT_NE(land().MapID, 1);
}

TEST_F(AltarTest, TakesNothingInVain) {
	altar().UnLockTimes = 2;
	Have(Timber, 200);
	Land::AddAltarExp(1, Timber, 200);
	EXPECT_EQ(altar().Lv, 25);
	EXPECT_EQ(Left(Timber), 200 - 63) << "250 experience are 63 timbers";

	Have(Stone, 1);
	EXPECT_FALSE(Land::ResetAltarPoint()) << "no point was spent";
	EXPECT_EQ(Left(Stone), 1);
	Land::SpendPoint(Attack);
	EXPECT_TRUE(Land::ResetAltarPoint());
	EXPECT_EQ(Left(Stone), 0);
}

TEST_F(AltarTest, PointsAndExperienceAddUpWhateverIsDone) {
	for (int seed = 1; seed <= 20; seed++) {
		SCOPED_TRACE(seed);
		Random::Seed(seed);
		altar() = {.UnLockMapList = {1}};
		Have(Timber, 200);
		Have(Stone, 8);
		int stones = 8;
		for (int step = 0; step < 60; step++) {
			int amount = Random::Range(1, 30);
			switch (Random::Range(0, 4)) {
			case 0: Land::AddAltarExp(1, Timber, amount); break;
			// Purging and ResetAltarPoint answer whether they took a stone, and the answer counts
			// as 1 or 0.
			case 1: stones -= Land::Purging(); break;
			case 2: Land::SpendPoint(Random::Range(0, 2) ? Attack : 1); break;
			case 3: stones -= step % 5 == 0 && Land::ResetAltarPoint(); break;
			}
			// Points are either free or spent, and there is one for each level. The cap on levels
			// is 10, 20 or 25 for UnLockTimes 0, 1 and 2.
			ASSERT_EQ(altar().AltarsPoint + Spent(), altar().MaxAltarsPoint);
			ASSERT_EQ(altar().MaxAltarsPoint, altar().Lv);
			ASSERT_LE(altar().Lv, std::min(altar().UnLockTimes * 10 + 10, 25));
			ASSERT_EQ(Left(Stone), stones);
			// Below the top no experience gets lost: level 3 with 6 left over is 36, or 9 timbers.
			// At 25 the sum need not hold, since 63 timbers bring 252 for the 250 that are needed.
			if (altar().Lv < 25) ASSERT_EQ(altar().Lv * 10 + altar().Exp, (200 - Left(Timber)) * 4);
		}
		if (seed % 10 == 0) { // it comes back from the save as it was
			int level = altar().Lv, points = altar().AltarsPoint;
			Do("later 1s");
			game.Restart();
			Do("resume");
			EXPECT_EQ(altar().Lv, level);
			EXPECT_EQ(altar().AltarsPoint, points);
		}
	}
}

TEST_F(AltarTest, AllLeavesWhatTheWallsWillTake) {
	Change(CSV::lostland_altar_def::ms_table,
	       R"([{"id": 1, "map_id": 1, "cost_item_type": [1, 1], "cost_item_id": [10002, 10000], "exp": [4, 4],
			"attribute_type": [1], "attribute_add": [12], "level_max": 25}])");
	Have(Timber, 5);
	Have(Stone, 5);
	Open<LostLandAltarPanel>();
	Do("tap LostLandAltarPanel/Main");
	// Both kinds are worth 4 here, and stone is also what the two walls take. All therefore offers
	// 5 timbers and 3 stones.
	Do("tap LostLandAltarPanel/Offerings/All");
	Do("tap LostLandAltarPanel/Offerings/True");
	EXPECT_EQ(Left(Timber), 0);
	EXPECT_EQ(Left(Stone), 2) << "for levels 10 and 20";
}

TEST_F(AltarTest, ItsBonusHoldsWhereItIsAwake) {
	// Each of the 3 points adds 2. On map 2 the points are still there, but the altar is not
	// awake, so they add nothing.
	altar().AddPointDic[AsText(Attack)] = 3;
	EXPECT_EQ(Land::GetAltarAdd(Attack), 6);
	EXPECT_TRUE(Land::ArtifactIsCanEffect(Attack));
	EXPECT_FALSE(Land::ArtifactIsCanEffect(1));
	land().MapID = 2;
	EXPECT_EQ(Land::GetAltarAdd(Attack), 0);
	EXPECT_FALSE(Land::ArtifactIsCanEffect(Attack));
}
