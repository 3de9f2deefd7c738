/*
 * Opens the screens of an exploration, takes pictures of them and checks them for blemishes or
 * misprints, once for each of two languages. SetOut puts the player into a running exploration
 * with events and finds; Look shows a list of screens one after another, and LookInto a box that
 * opens over one. The state in land() is built up as a player would meet it, so the order of the
 * calls decides what a screen has to show.
 */
#include "tests/game/ui/Looks.h"
#include "game/modes/lost_land/LostLandBossPanel.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/lost_land/camp/LostLandChildPanel.h"
#include "game/modes/lost_land/camp/LostLandSkillPanel.h"
#include "game/modes/lost_land/events/LostLandPassPanel.h"
#include "game/modes/lost_land/events/LostLandRewaedEventPanel.h"
#include "game/modes/lost_land/events/LostLandTaskPanel.h"
#include "game/modes/lost_land/events/LostLandTrellisPanel.h"
#include "game/modes/lost_land/events/LostLandTurntablePanel.h"
#include "game/modes/lost_land/events/LostLandUnLockPanel.h"
#include "game/modes/lost_land/run/ReadjustResourcesPanel.h"
#include "game/modes/lost_land/run/TransmutesPanel.h"
#include "game/modes/lost_land/shop/LostLandShopPanel.h"
#include "tests/game/modes/lost_land/LostLand.h"

namespace {

/// Its screens with the game's own rows, in the middle of an exploration.
class LostLandLooks : public PlayingTest, public testing::WithParamInterface<int> {
protected:
	enum Map { Valley = 10000, Shore = 10001 };

	void SetUp() override {
		game.Begin("settled");
		PlayerData::Me->explorationSchedule->IsFinishLostLandGuide = true;
		// The parameter is the language, and it ends up in the name of every picture, so the two
		// runs do not overwrite each other's.
		UseScreen(1024, 768, GetParam());
	}
	static LostLandInfo &land() { return *PlayerData::Me->ThisLostLandInfo; }
	/// With one event of each kind, the first of them a wheel.
	static void SetOut(Map map) {
		land().ResourceValue = 800;
		LostLandModule::InitLostLandInfo(map);
		// Kind 2 comes first, so an event's index is its kind less 2, and OnTheWay picks its
		// events by that index. The valley's wheel gets the id 703100 + 20 + 2 = 703122.
		for (int kind = 2; kind <= 6; kind++) {
			int id = (map == Valley ? 703100 : 703200) + 10 * kind + 2;
			land().EventList.push_back(std::make_shared<EventInfo>(EventInfo{.ID = id, .Type = kind, .UseTimes = 1}));
		}
		for (auto [type, id, num] : {std::tuple{1, 10002, 12}, {505, 16001, 34}, {500, 1, 210}, {1, 10105, 2}})
			LostLandModule::LostLandPropDrop(type, id, num, false);
	}
	/// A box that opens over a screen when that button is tapped.
	void LookInto(const std::string &panel, const std::string &button, const char *box, const std::string &name) {
		SCOPED_TRACE(name);
		LoadPanel::AddPanel(panel);
		Do("tap " + panel + "/" + button);
		TakePicture(Format("lostland-{0}-{1}", name, GetParam()));
		// Only the box is checked, since the screen behind it has its own turn in Look.
		EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans(panel)->At(box)), testing::IsEmpty());
		LoadPanel::ClearPanel();
	}
	void Look(const std::string &place, std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) {
			LookAt(exhibit, Format("lostland-{0}-{1}-{2}", place, exhibit.name, GetParam()));
			LoadPanel::ClearPanel();
		}
	}
};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, LostLandLooks, testing::Values(0, 2));

// Panel::Me is looked up when the function runs and not when the list of exhibits is written,
// because the panel is not open by then.
template<class Panel> std::function<void()> Showing(int subject) {
	return [subject] { Panel::Me->Init(subject); };
}
// A true result of Do means that the tap failed. The pointer is kept and not the text, so button
// has to be a literal or live as long as the function.
std::function<void()> Tapping(const char *button) {
	return [button] {
		Game::Pass(0.1);
		EXPECT_FALSE(PlayHand().Do(std::string("tap ") + button));
	};
}

} // namespace

TEST_P(LostLandLooks, BeforeAndAfterAnExploration) {
	Look("way", {{"LostLandPanel", "maps", [] {}}});
	land().MapID = Valley;
	land().IsFirstExplore = false;
	for (int food : {1, 5, 7, 11}) DropModule::AddDropProp(PropType::Food, food, 12, DropPropWay::其他);
	Look("way", {{"ReadjustResourcesPanel", "packing", Tapping("ReadjustResourcesPanel/Automatic")}});
	LoadPanel::AddPanel("ReadjustResourcesPanel");
	Look("way", {{"FoodTransmutesPanel", "food", [] { FoodTransmutesPanel::Me->Init({}, {}); }},
	             {"MaterialsTransmutesPanel", "timber", [] { MaterialsTransmutesPanel::Me->Init({}, 0, {}); }}});
	// The bag and the conclusion come last, as they are to show the finds that SetOut drops.
	SetOut(Valley);
	Look("way", {{"LostLandBagPanel", "finds", [] {}}, {"LostLandConclusionPanel", "conclusion", [] {}}});
}

TEST_P(LostLandLooks, OnTheWay) {
	for (Map map : {Valley, Shore}) {
		SetOut(map);
		// These ids belong to the map, so another map needs all three of its own: a locked box, an
		// open one and a camp.
		int locked = map == Valley ? 10018 : 11021, open = map == Valley ? 10004 : 11004,
		    camp = map == Valley ? 703003 : 703055;
		std::string place = map == Valley ? "valley" : "shore";
		LoadPanel::AddPanel("LostLandExplorePanel");
		game.Pass(3);
		TakePicture(Format("lostland-{0}-map-{1}", place, GetParam()));
		EXPECT_THAT(Misprints(LostLandExplorePanel::Me->node), testing::IsEmpty());
		LoadPanel::ClearPanel();
		// The numbers 0, 2, 3 and 4 are places in the list that SetOut filled, while boxes and
		// camps go by id.
		Look(place, {{"LostLandTurntablePanel", "wheel", Showing<LostLandTurntablePanel>(0)},
		             {"LostLandRewaedEventPanel", "reward", Showing<LostLandRewaedEventPanel>(2)},
		             {"LostLandPassPanel", "path", Showing<LostLandPassPanel>(3)},
		             {"LostLandTaskPanel", "errand", Showing<LostLandTaskPanel>(4)},
		             {"LostLandTrellisPanel", "box", Showing<LostLandTrellisPanel>(open)},
		             {"LostLandUnLockPanel", "locked", Showing<LostLandUnLockPanel>(locked)},
		             {"LostLandSpeedUpPanel", "speed-up", [] {}},
		             {"LostLandSkillPanel", "skill", Showing<LostLandSkillPanel>(camp)},
		             {"LostLandChildPanel", "skills", [] {}},
		             {"LostLandChildPanel", "fights", Tapping("LostLandChildPanel/Tag/2")},
		             {"LostLandChildPanel", "stall", Tapping("LostLandChildPanel/Tag/3")},
		             {"LostLandChildPanel", "tasks", Tapping("LostLandChildPanel/Tag/4")}});
		LookInto("LostLandSpeedUpPanel", "Round/Button", "Items", place + "-hourglasses");
	}
}

TEST_P(LostLandLooks, AtTheAltarAndInTheShop) {
	SetOut(Shore);
	Look("altar", {{"LostLandULockAltarPanel", "asleep", [] {}}});
	// Level 10 with UnLockTimes at 0 stands before the first wall. The points add up as the altar
	// keeps them: 4 free and 8 spent are 12.
	land().lostLandAltars = {.Lv = 10, .Exp = 900, .AltarsPoint = 4, .MaxAltarsPoint = 12, .UnLockMapList = {Shore}};
	land().lostLandAltars.AddPointDic["4"] = 8;
	Look("altar", {{"LostLandAltarPanel", "wall", [] {}}});
	LookInto("LostLandAltarPanel", "Reset", "ResetUI", "altar-reset");
	// One unlock lifts the cap to 20, so level 10 is no wall any more when the offerings are
	// looked at.
	land().lostLandAltars.UnLockTimes = 1;
	LookInto("LostLandAltarPanel", "Main", "Offerings", "altar-offerings");
	Look("shop", {{"LostLandShopPanel", "packs", [] {}},
	              {"LostLandShopPanel", "hourglasses", [] { LostLandShopPanel::Me->Init(3, 432); }}});
}
