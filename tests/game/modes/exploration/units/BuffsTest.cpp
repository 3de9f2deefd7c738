/*
 * Checks how OutMapBuffManager merges, ends and removes buffs, against a small table of its own.
 * The fixture moves the engine's clock and the manager on together through Pass, and the tests
 * read the outcome from HasBuff, BattleArrayWeaken and the FollowBait callback.
 */
#include "game/modes/exploration/OutMapBuffManager.h"
#include "tables/survive_buff_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

using NewMap_2::OutMapBuffManager;

namespace {

/// Two levels of chill, a weakening without levels, something that lasts, and the bait.
class ExplorationBuffs : public testing::Test {
protected:
	void Pass(double seconds) {
		for (double passed = 0; passed < seconds; passed += 0.5) {
			Engine::Step(0.5f);
			buffs.OnUpdate();
		}
	}

	Game game;
	// Stands before buffs, so the small table is in place when the manager is built and outlives
	// it.
	OnlyRows rows{CSV::survive_buff_def::ms_table, R"([
		{"id": 1, "buff_type": 5, "buff_lv": 1, "buff_points": 10, "buff_time": 30},
		{"id": 2, "buff_type": 5, "buff_lv": 2, "buff_points": 20, "buff_time": 60},
		{"id": 3, "buff_type": 3, "buff_time": 5, "buff_para1": [0.5, 0.6, 0.7, 1]},
		{"id": 4, "buff_type": 0, "buff_time": 0},
		{"id": 1000, "buff_type": 0, "buff_time": 4}])"};
	OutMapBuffManager buffs;
};

TEST_F(ExplorationBuffs, GrowWithEachDoseAndLastFromTheLastOneOn) {
	buffs.AddBuff(1);
	Pass(29);
	EXPECT_TRUE(buffs.HasBuff(2)) << "all levels are one buff";
	buffs.AddBuff(1);
	// Two doses of 10 make 20 points, which is level 2 with its 60 seconds: still there after 59,
	// gone after 61.
	Pass(59);
	EXPECT_TRUE(buffs.HasBuff(1)) << "with 20 points it is the longer one";
	Pass(2);
	EXPECT_FALSE(buffs.HasBuff(1));
}

TEST_F(ExplorationBuffs, WithoutATimeLastUntilTheyAreTaken) {
	for (int id : {1, 4, 77}) buffs.AddBuff(id);
	Pass(100);
	EXPECT_TRUE(buffs.HasBuff(4));
	EXPECT_FALSE(buffs.HasBuff(1) || buffs.HasBuff(77));
	buffs.RemoveBuff(4);
	EXPECT_FALSE(buffs.HasBuff(4));
}

TEST_F(ExplorationBuffs, TellHowMuchALineUpIsWeakened) {
	EXPECT_TRUE(buffs.BattleArrayWeaken().empty());
	buffs.AddBuff(3);
	EXPECT_EQ(buffs.BattleArrayWeaken(), (std::vector<float>{0.5f, 0.6f, 0.7f, 1}));
	Pass(6);
	EXPECT_TRUE(buffs.BattleArrayWeaken().empty());
}

TEST_F(ExplorationBuffs, LureOnlyWhoCanFollowAndToTheNewestBait) {
	Node first, second;
	buffs.AddBuff(1000, &first);
	EXPECT_FALSE(buffs.HasBuff(1000)) << "nobody follows";
	std::vector<NodeRef> followed;
	buffs.FollowBait = [&](NodeRef bait) { followed.push_back(bait); };
	buffs.AddBuff(1000);
	EXPECT_FALSE(buffs.HasBuff(1000)) << "there is no bait";
	buffs.AddBuff(1000, &first);
	// A bait lasts 4 seconds. By the check 6 have passed since the first, so the second must have
	// started the time anew; 2 more make 5 and end it.
	Pass(3);
	buffs.AddBuff(1000, &second);
	Pass(3);
	EXPECT_TRUE(buffs.followBait);
	Pass(2);
	EXPECT_FALSE(buffs.followBait);
	// The empty entry is the call made when the time ran out.
	EXPECT_EQ(followed, (std::vector<NodeRef>{&first, &second, {}}));

	buffs.AddBuff(1000, &first);
	buffs.ClearBuff();
	EXPECT_FALSE(buffs.followBait);
	EXPECT_EQ(followed.size(), 4u) << "whoever is cleared stays where he is";
}

} // namespace
