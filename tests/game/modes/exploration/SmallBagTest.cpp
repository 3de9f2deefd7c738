#include "game/items/PropType.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "tests/game/modes/exploration/Woods.h"

#include <gtest/gtest.h>

namespace {

void Do(const std::string &line) { EXPECT_EQ(PlayHand().Do(line), std::nullopt) << line; }

/// It stays open over the map while other screens use up what it shows.
TEST(SmallBag, GivesNothingTwice) {
	constexpr int Axe = 5011;
	const std::string cell = "[OutMapMainPanel/SmallBag/List/Shelf/Scroll View/Viewport/Content/0]";
	Woods woods;
	OutBackpack &bag = Woods::Visit().outBackpack;
	PropInfo &worn = HeroInfo::EquipArray()[4];
	worn = {};
	bag.propList.clear();
	bag.DropProp_OutMap(PropType::Equipment, Axe, 1);
	Do("tap OutMapMainPanel/SmallBag/Icon");
	Open<OutMapBagPanel>();
	woods.game.Pass(0.1);
	Do("tap [OutMapBagPanel/Right/Shelf/Scroll View/Viewport/Content/0]");
	Do("tap PropInfoPanel/Use");
	Do("tap OutMapBagPanel/Ret");
	EXPECT_EQ(worn.ID, Axe);
	Do("gone " + cell);

	// Nor what has gone without a screen.
	worn = {};
	bag.DropProp_OutMap(PropType::Equipment, Axe, 1);
	for (int taps = 0; taps < 2; taps++) Do("tap OutMapMainPanel/SmallBag/Icon");
	bag.propList.clear();
	Do("tap " + cell);
	EXPECT_EQ(worn.ID, 0);
	Do("gone " + cell);
}

} // namespace
