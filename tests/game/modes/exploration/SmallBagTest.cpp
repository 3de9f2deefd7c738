#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "tests/game/modes/exploration/Woods.h"
#include "tests/game/ui/Looks.h"

#include <gtest/gtest.h>

#include <algorithm>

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

/// The next thing moves up as soon as one is used.
TEST(SmallBag, ADoubleTapUsesOneThing) {
	constexpr int Axe = 5011;
	Woods woods;
	OutBackpack &bag = Woods::Visit().outBackpack;
	PropInfo &worn = HeroInfo::EquipArray()[4];
	worn = {};
	bag.propList.clear();
	for (int durable : {7, 9}) {
		bag.DropProp_OutMap(PropType::Equipment, Axe, 1);
		bag.propList.back()->Durable = durable;
	}
	Do("tap OutMapMainPanel/SmallBag/Icon");
	NodeRef cell = Canvas::Node()->At("OutMapMainPanel/SmallBag/List/Shelf/Scroll View/Viewport/Content/0");
	Vec2 place = Canvas::ToScreen(cell->WorldPos());
	for (int taps = 0; taps < 2; taps++) {
		Input::Press(place);
		Game::Pass(0.05);
		Input::Release();
		Game::Pass(0.1);
	}
	EXPECT_EQ(worn.Durable, 7);
}

/// Whoever lacks vines here would look for them on the island, and could not bring them.
TEST(SmallBag, NamesNoPlaceOnTheIslandAsTheSourceOfAThing) {
	constexpr int Vine = 10003;
	Woods woods;
	Woods::Visit().outBackpack.DropProp_OutMap(PropType::Material, Vine, 1);
	Open<OutMapBagPanel>();
	woods.game.Pass(0.1);
	Do("pick 1 10003");
	std::string about = PropModule::GetPropDesc(PropType::Material, Vine);
	Do("is [PropInfoPanel/Main/1/Scroll View/Viewport/Content/Text] " + about.substr(0, about.find('\n')));
}

/// Where he comes in, the map can't be moved any further from the corner in which his tasks are told.
TEST(TaskCard, DoesNotHideTheHeroInALowWindow) {
	Woods woods(false);
	UseScreen(2400, 1080, 2);
	woods.Enter();
	auto corner = [](const NodeRef &node, float x, float y) {
		Rect box = node->Box();
		return Canvas::ToScreen(node->ToWorld().Apply({box.x + x * box.w, box.y + y * box.h}));
	};
	NodeRef card = Canvas::Node()->Child("OutMapMainPanel/LeftUp/TaskList");
	Vec2 hero = Canvas::ToScreen(Woods::Hero().node->WorldPos()), low = corner(card, 0, 0), high = corner(card, 1, 1);
	constexpr float Head = 55; // pixels above his middle
	EXPECT_FALSE(hero.x > low.x && hero.x < high.x && hero.y - Head < std::max(low.y, high.y))
	    << hero.x << " " << hero.y << " " << high.x << " " << low.y;
}

} // namespace
