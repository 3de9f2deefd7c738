/*
 * Buys in the totem shop up to each of its limits, the quota and the room in the store, and checks
 * that Max never goes beyond them.
 */
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/arcane_weapons/views/TotemShopPanel.h"
#include "tests/game/ui/Playing.h"

#include <gtest/gtest.h>

using namespace Entry;

namespace {

class TotemShopTest : public PlayingTest {};

TEST_F(TotemShopTest, NeverOffersMoreThanIsLeft) {
	game.Begin("collector"); // whose gold buys five umbrellas
	Open<TotemShopPanel>();
	int before = ArcaneWeaponWarehouse::Instance->Count();
	// Max stands at 5 and two taps on Delete make it 3, which leaves a quota of 2. The next Max
	// must stop at those 2, for 5 in all.
	Do("tap TotemShopPanel/Right/SetNum/Max");
	for (int i = 0; i < 2; i++) Do("tap TotemShopPanel/Right/SetNum/Delete");
	Do("tap TotemShopPanel/Right/Buy");
	Do("see TotemShopPanel/Right/Quota 2");
	Do("tap TotemShopPanel/Right/SetNum/Max");
	Do("tap TotemShopPanel/Right/Buy");
	EXPECT_EQ(ArcaneWeaponWarehouse::Instance->Count(), before + 5);
	Do("see TotemShopPanel/Right/Buy 售完");
	Do("tap TotemShopPanel/Right/Buy");
	Do("see \"已经买到上限了\"");
}

TEST_F(TotemShopTest, OffersOnlyWhatTheStoreHasRoomFor) {
	constexpr int Match = 705514;
	game.Begin("collector");
	auto &store = *ArcaneWeaponWarehouse::Instance;
	// Fills the store up to two free places, fewer than the quota of 5 allows. Max therefore buys
	// 2 and leaves 3, and the next try is refused for lack of room.
	DropModule::AddDropProp(PropType::ArcaneWeapon, Match, store.Limit - store.Count() - 2, DropPropWay::其他);
	Open<TotemShopPanel>();
	Do("tap TotemShopPanel/Right/SetNum/Max");
	Do("tap TotemShopPanel/Right/Buy");
	Do("see TotemShopPanel/Right/Quota 3");
	Do("tap TotemShopPanel/Right/Buy");
	Do("see \"仓库满了\"");
	EXPECT_EQ(store.Count(), store.Limit);
}

} // namespace
