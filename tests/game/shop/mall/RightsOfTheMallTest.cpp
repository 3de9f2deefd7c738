#include "game/home/buildings/crafting/Recipe.h"
#include "game/items/BackpackModule.h"
#include "game/items/EquipRules.h"
#include "game/items/PropType.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "tables/device_make.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

/// With the rows of the game.
TEST(RightsOfTheMall, DoWhatTheySay) {
	Game game;
	game.Begin("ashore");
	enum Rights { KnownPaths = 3, Medicine, OldSmith = 6, TowerPlans, Gear = 10, Master };
	auto buy = [](int right) { PurchaseDropModule::DispensedPurchaseShop(PropType::Right, right); };

	constexpr int Speed = Attributes::MoveSpeed, Club = 1011, Attack = 4, Spear = 1021;
	float pace = Hero::GetHeroAttrib(Speed, false), harm = EquipRules::GetEquipAttrib2(Club, Attack);
	buy(KnownPaths);
	EXPECT_NEAR(Hero::GetHeroAttrib(Speed, false), pace + 21, 0.01);
	buy(OldSmith);
	EXPECT_FLOAT_EQ(EquipRules::GetEquipAttrib2(Club, Attack), harm + 1);
	buy(Master);
	EXPECT_FLOAT_EQ(EquipRules::GetEquipAttrib2(Club, Attack), (harm + 1) * 1.1f);

	Recipe tower(*CSV::device_make::Get(714001));
	EXPECT_TRUE(tower.LacksRight());
	buy(TowerPlans);
	EXPECT_FALSE(tower.LacksRight());

	int spears = BackpackModule::GetPropNum(PropType::Equipment, Spear);
	buy(Gear);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Equipment, Spear), spears + 1) << "in the present game too";
}
