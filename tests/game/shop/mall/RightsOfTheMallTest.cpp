/*
 * Checks that goods do what their texts promise, with the game's own tables. Rights are delivered
 * without a payment, and their effect is read from the rules they touch: pace, harm, recipes and
 * the bag. For goods and looks, the number written in the text is compared with the one in the
 * table. A last test delivers the rights one after another and demands that the account changes
 * each time, so a new row whose kind has no code behind it is found here.
 */
#include "game/home/buildings/crafting/Recipe.h"
#include "game/items/BackpackModule.h"
#include "game/items/EquipRules.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"
#include "game/save/Saved.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/delivery/Rights.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "tables/device_make.h"
#include "tables/drop_def.h"
#include "tables/small_mall.h"
#include "tables/system_mall_authority_function_def.h"
#include "tables/system_mall_diamond_def.h"
#include "tables/system_mall_home_decorate_def.h"
#include "tables/system_mall_home_skin_def.h"
#include "tables/system_mall_role_headframe_def.h"
#include "tables/system_mall_role_skin_def.h"
#include "tables/system_mall_talent_def.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

/// With the rows of the game.
TEST(RightsOfTheMall, DoWhatTheySay) {
	Game game;
	game.Begin("ashore");
	// Ids of rights; those without a number follow the one before, so TowerPlans is 7 and Master
	// is 11.
	enum Rights { KnownPaths = 3, Medicine, OldSmith = 6, TowerPlans, Gear = 10, Master };
	auto buy = [](int right) { PurchaseDropModule::DispensedPurchaseShop(PropType::Right, right); };

	constexpr int Speed = Attributes::MoveSpeed, Club = 1011, Attack = 4, Spear = 1021;
	// Read before anything is bought, as the later values are measured against these.
	float pace = Hero::GetHeroAttrib(Speed, false), harm = EquipRules::GetEquipAttrib2(Club, Attack);
	buy(KnownPaths);
	EXPECT_NEAR(Hero::GetHeroAttrib(Speed, false), pace + 21, 0.01);
	buy(OldSmith);
	EXPECT_FLOAT_EQ(EquipRules::GetEquipAttrib2(Club, Attack), harm + 1);
	buy(Master);
	// The order of the two rights' effects counts: one is added first, then a tenth. A harm of 10
	// becomes 12.1, where the other way round would give 12.
	EXPECT_FLOAT_EQ(EquipRules::GetEquipAttrib2(Club, Attack), (harm + 1) * 1.1f);

	// The recipe is made before the purchase and asked again after it, so it must look the right
	// up at each call.
	Recipe tower(*CSV::device_make::Get(714001));
	EXPECT_TRUE(tower.LacksRight());
	buy(TowerPlans);
	EXPECT_FALSE(tower.LacksRight());

	int spears = BackpackModule::GetPropNum(PropType::Equipment, Spear);
	buy(Gear);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Equipment, Spear), spears + 1) << "in the present game too";
}

namespace {

/// The last number in a text: 20 in "Max vigour +20".
int NumberIn(std::string_view text) {
	size_t end = text.find_last_of("0123456789");
	if (end == text.npos) return 0;
	// If the text begins with the number, nothing is found and begin is npos. Adding one then
	// wraps to 0, and the length comes out right as well.
	size_t begin = text.find_last_not_of("0123456789", end);
	return ToInt(text.substr(begin + 1, end - begin));
}

// Looks without an attribute, or with 0 as the first, promise nothing and are passed over. Only
// the first attribute is compared, with the last number of the description.
template<class Looks> void ExpectThatLooksDoWhatTheySay(const Looks &table) {
	for (auto &look : table)
		if (look.change_attribute_id().size() > 0 && look.change_attribute_id()[0])
			EXPECT_EQ(look.change_attribute_value()[0], NumberIn(look.function_desc())) << look.id();
}

/// "Rope ×5" brings five ropes.
template<class Goods> void ExpectAsManyAsTheNameSays(const Goods &table) {
	// Goods without the sign in their name, or whose drop is not in the table, are skipped. Of a
	// drop only the first item is looked at.
	for (auto &goods : table) {
		std::string_view name = goods.name();
		auto *drop = name.find("×") == name.npos ? nullptr : CSV::drop_def::Find(goods.drop_id());
		if (!drop) continue;
		int type = drop->item_type()[0]; // fragments are called by a shorter name
		EXPECT_TRUE(type == PropType::ChestFragment ||
		            name.starts_with(PropModule::GetPropName(type, drop->item_id()[0])))
		    << name;
		// The least and the most must both equal the number in the name, so the amount cannot be
		// left to chance.
		EXPECT_EQ(drop->min_item_num()[0], NumberIn(name)) << goods.id() << " " << name;
		EXPECT_EQ(drop->max_item_num()[0], NumberIn(name)) << goods.id() << " " << name;
	}
}

} // namespace

TEST(GoodsOfTheMall, SayWhatTheyBring) {
	Game game;
	ExpectAsManyAsTheNameSays(CSV::system_mall_diamond_def::ms_table);
	ExpectAsManyAsTheNameSays(CSV::small_mall::ms_table);
	ExpectThatLooksDoWhatTheySay(CSV::system_mall_role_skin_def::ms_table);
	ExpectThatLooksDoWhatTheySay(CSV::system_mall_role_headframe_def::ms_table);
	ExpectThatLooksDoWhatTheySay(CSV::system_mall_home_skin_def::ms_table);
	ExpectThatLooksDoWhatTheySay(CSV::system_mall_home_decorate_def::ms_table);
	ExpectThatLooksDoWhatTheySay(CSV::system_mall_talent_def::ms_table);
}

/// A right whose kind nobody knows would be paid for, and change nothing.
TEST(RightsOfTheMall, EachChangesTheAccount) {
	Game game;
	game.Begin("ashore");
	for (auto &right : CSV::system_mall_authority_function_def::ms_table) {
		// The account is compared in the form in which it is saved, so a change in any saved field
		// counts and no field has to be named.
		auto account = [] { return SavedText(FileSaveData::Me->GProperty); };
		// Rights are not taken back between rounds, so the text is read afresh for each one.
		std::string before = account();
		Rights::DropFunction(right.id());
		EXPECT_NE(account(), before) << right.id();
	}
}
