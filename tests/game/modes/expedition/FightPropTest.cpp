/*
 * Checks how tools weaken the enemies of a fight, and when a tool used in a fight leaves the pack.
 * The first test needs no running game: After builds a fight with a single enemy, applies tools to
 * it and returns what is left of him. The second plays through the panels, from the square before
 * the fight to both ways of ending it, and counts the torch in the pack during and after each
 * fight.
 */
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/FightPropModule.h"
#include "game/modes/expedition/OutMapSquarePanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "tests/game/ui/Playing.h"

#include <gtest/gtest.h>

namespace {

// The floats are compared exactly, so an expected value has to be computed as the code does it:
// 0.7f * 0.7f, not 0.49f.
struct Left {
	int hp;
	float damage, attack, defence;
	bool operator==(const Left &) const = default;
};

// The fight shares the unit, so what the tools do to it in there can be read from it afterwards.
// All four factors start at 1, and places 1 and 2 are returned as attack and defence.
Left After(std::initializer_list<std::pair<int, int>> items, int hp) {
	NewFightData fight;
	auto unit = std::make_shared<FightUnit>();
	unit->Hp = hp;
	unit->NewFightAttPara = {1, 1, 1, 1};
	fight.MonsterSquareDic[0] = {unit};
	for (auto [type, id] : items) FightPropModule::UseFightProp(type, id, fight);
	return {unit->Hp, unit->Damage, unit->NewFightAttPara[1], unit->NewFightAttPara[2]};
}

TEST(FightProps, WeakenTheEnemyOnceForEachUse) {
	EXPECT_EQ(After({{1, 10213}}, 7), (Left{5, 2, 0.7f, 1}));
	// The hit points lost and the damage agree: 100 - 64 = 36. The factor for attack is multiplied
	// again by the second use.
	EXPECT_EQ(After({{1, 10213}, {1, 10213}}, 100), (Left{64, 36, 0.7f * 0.7f, 1})) << "all damage counts";
	EXPECT_EQ(After({{102, 100003}}, 100), (Left{100, 0, 1, 0.5f}));
	EXPECT_EQ(After({{1, 10214}, {102, 100004}}, 100), (Left{100, 0, 1, 1}));
}

class FightPropsInUse : public PlayingTest {};

/// If the game is killed during the fight, he has not fought, and nothing may be missing.
TEST_F(FightPropsInUse, LeaveThePackWithTheEndOfTheFight) {
	constexpr int Winter = 100000, Snowman = 702340, Torch = 100003;
	game.Begin("settled");
	MapEntry::Prepare(Winter);
	OutMapUtil::IntoMap(Winter);
	game.Pass(1);
	OutBackpack &pack = OutMapSystem::Instance->outBackpack;
	for (bool getsAway : {true, false}) {
		// Each round needs a new torch, because the end of the round before has taken the last
		// one.
		pack.DropProp_OutMap(PropType::Equipment, Torch, 1);
		Open<OutMapSquarePanel>()->Init(Snowman, ScenarioType::新副本);
		Do("tap OutMapSquarePanel/UseProp/102_100003_1");
		Do("tap OutMapSquarePanel/FightBtn");
		Do("wait 0.5");
		ASSERT_TRUE(NewFightPanel::Me);
		// The torch was chosen before the fight began and still counts as one while it goes on.
		EXPECT_EQ(pack.GetPropCount(PropType::Equipment, Torch), 1);
		getsAway ? Do("tap NewFightPanel/Ret") : NewFightPanel::Me->onClickPass();
		Do("wait 0.2");
		EXPECT_EQ(pack.GetPropCount(PropType::Equipment, Torch), 0) << getsAway;
	}
}

} // namespace
