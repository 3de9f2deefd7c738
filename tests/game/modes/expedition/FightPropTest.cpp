#include "game/fight/engine/records/NewFightData.h"
#include "game/modes/expedition/FightPropModule.h"

#include <gtest/gtest.h>

namespace {

struct Left {
	int hp;
	float damage, attack, defence;
	bool operator==(const Left &) const = default;
};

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
	EXPECT_EQ(After({{1, 10213}, {1, 10213}}, 100), (Left{64, 36, 0.7f * 0.7f, 1})) << "all damage counts";
	EXPECT_EQ(After({{102, 100003}}, 100), (Left{100, 0, 1, 0.5f}));
	EXPECT_EQ(After({{1, 10214}, {102, 100004}}, 100), (Left{100, 0, 1, 1}));
}

} // namespace
