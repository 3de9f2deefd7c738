/*
 * Opens and closes panels on a bare canvas and checks their order, the speed of the world behind
 * them and what closing one does to the hero, the monsters and the main screen. Nearly all panels
 * get the same tiny layout, since only their names and the rules tied to these matter here.
 * LoadPanel acts at once for whoever asks, but closed nodes leave the canvas only with the next
 * frame, so tests that compare Layers() after closing call Step() first.
 */
#include "game/ui/LoadPanel.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Text.h"
#include "game/app/text/SetFont.h"
#include "game/home/invasion/HomePanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/game_para.h"
#include "tests/engine/ui/Screen.h"
#include "tests/game/config/ChangedRows.h"

#include <gmock/gmock.h>

using testing::AnyOf;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class LoadPanelTest : public ScreenTest {
protected:
	NodeRef canvas;
	// These two values come back as speeds of the world in TheWorldSlowsDownBehindMenus.
	OnlyRows parameters{CSV::game_para::ms_table, R"([{"id": 13, "para": 0.5}, {"id": 14, "para": 0.25}])"};

	void SetUp() override {
		ScreenTest::SetUp();
		canvas = LoadPanel::GetCanvasTrans();
		canvas->Add<SetFont>();
		// These three stand on the canvas throughout and mark the heights between which panels are
		// sorted in.
		for (const char *layer : {"PlayerHandPanel", "AudioPanel", "GameHintPanel"}) canvas->AddChild(layer);
	}
	/// Opens them one after the other, all from an empty layout.
	static void Add(std::initializer_list<const char *> names) {
		for (const char *name : names) {
			Layouts::Define(std::string("UIPanel/") + name, "<node><node name='Box'><text name='Text'/></node></node>");
			LoadPanel::AddPanel(name);
		}
	}
	/// The canvas's children from the lowest to the topmost, without the letters "Panel".
	std::string Layers() const {
		std::string all;
		for (const NodeRef &panel : canvas->Children())
			all += (all.empty() ? "" : " ") + Replace(panel->name, "Panel", "");
		return all;
	}
};

TEST_F(LoadPanelTest, PanelsFindTheirPlaceAmongTheOthers) {
	struct {
		std::initializer_list<const char *> opened;
		// The place depends on what is already open, not only on the panel itself. "AnyPanel"
		// alone goes below Audio, but opened after "DeadPanel" it goes above Dead, which itself
		// lies above Audio.
		const char *layers;
	} cases[] = {
	    {{"AnyPanel"}, "PlayerHand Any Audio GameHint"},
	    {{"WorldMapPanel"}, "WorldMap PlayerHand Audio GameHint"},
	    {{"PausePanel"}, "PlayerHand Audio Pause GameHint"},
	    {{"DeadPanel", "AnyPanel"}, "PlayerHand Audio Dead Any GameHint"},
	    {{"DeadPanel", "LostLandExplorePanel"}, "PlayerHand LostLandExplore Audio Dead GameHint"},
	    {{"OpenEnergyDetectionPanel", "DeadPanel", "MonsterCryptPanel"},
	     "PlayerHand MonsterCrypt OpenEnergyDetection Audio Dead GameHint"},
	    {{"GuidePanel"}, "PlayerHand Audio GameHint Guide"},
	    {{"GuidePanel", "DeadPanel", "StartGameRewardPanel"}, "PlayerHand Audio StartGameReward GameHint Dead Guide"},
	    {{"HomeInvasionHintPanel", "AnyPanel", "PropInfoPanel"},
	     "PlayerHand Audio HomeInvasionHint PropInfo GameHint Any"},
	    {{"StartGameRewardPanel", "PropInfoPanel"}, "PlayerHand Audio PropInfo StartGameReward GameHint"},
	    {{"PropInfoPanel"}, "PlayerHand PropInfo Audio GameHint"},
	    {{"StoneDropPanel", "EscapeInfoPanel"}, "PlayerHand EscapeInfo StoneDrop Audio GameHint"},
	    {{"MainPanel", "AnyPanel", "HomeBuildPlacePanel"}, "PlayerHand HomeBuildPlace Main Any Audio GameHint"},
	    {{"OutMapMainPanel"}, "PlayerHand Audio GameHint OutMapMain"},
	    {{"LimitStorePanel"}, "PlayerHand Audio GameHint LimitStore"},
	    {{"ShopPanel", "AnyPanel", "LimitStorePanel"}, "PlayerHand Shop LimitStore Any Audio GameHint"},
	    {{"PeakPVPPanel", "PeakPVPAwaitPanel"}, "PlayerHand PeakPVP PeakPVPAwait Audio GameHint"},
	};
	for (auto &[opened, layers] : cases) {
		Add(opened);
		EXPECT_EQ(Layers(), layers);
		for (const char *name : opened) LoadPanel::ClosePanel(name);
		// Without this frame the closed panels would still be among the children in the next case.
		Step();
	}
	// Panels with code of their own look for nodes and table rows that do not exist here. Such
	// reports are expected; any other kind fails the test.
	EXPECT_THAT(reports, Each(AnyOf(HasSubstr(" has no "), HasSubstr("no id:")))) << "only what the empty layouts lack";
}

TEST_F(LoadPanelTest, APanelIsReadyWhenTheCallReturns) {
	struct ReadyPanel : Panel {
		// Runs within AddPanel while the panel hangs in a parent that has no parent itself, so
		// code in Created cannot rely on finding the canvas above it.
		void Created() override {
			SetText("Title", "ready");
			EXPECT_FALSE(node->Parent()->Parent()) << "it does not stand on the canvas yet";
		}
	};
	NameComponent("ReadyPanel", TypeOf<ReadyPanel>());
	Layouts::Define("UIPanel/ReadyPanel", "<panel scale='2'><text name='Title' cutBottom='true'/></panel>");
	// Sets the current font first, so that the panel opened next can be checked against it.
	SetFont::Me->SetNowFont();
	LoadPanel::AddPanel("ReadyPanel");
	NodeRef panel = LoadPanel::GetPanelTrans("ReadyPanel");
	ASSERT_TRUE(panel);
	auto title = panel->Find<Text>("Title");
	EXPECT_EQ(title->text, "ready");
	// Opening also adapts the layout: texts get the current font and lose cutBottom, and the scale
	// of 2 goes back to 1 so that the panel fills the canvas.
	EXPECT_EQ(title->font, SetFont::Me->NowFont);
	EXPECT_FALSE(title->cutBottom);
	EXPECT_EQ(panel->scale, Vec3(1, 1, 1));
	EXPECT_EQ(panel->Size(), canvas->Size());

	LoadPanel::AddPanel("ReadyPanel");
	EXPECT_EQ(LoadPanel::GetPanelTrans("ReadyPanel"), panel) << "there is only one";
	panel->Show(false);
	LoadPanel::AddPanel("ReadyPanel");
	EXPECT_NE(LoadPanel::GetPanelTrans("ReadyPanel"), panel) << "a hidden one gives way to a new one";
	LoadPanel::ClosePanel("ReadyPanel");
	EXPECT_FALSE(LoadPanel::PanelIsActive("ReadyPanel")) << "closed at once";
	// The removal of the closed panel is still pending here. It must not take along the new one of
	// the same name when the frame ends.
	LoadPanel::AddPanel("ReadyPanel");
	Step();
	EXPECT_TRUE(LoadPanel::PanelIsActive("ReadyPanel")) << "and opened again in the same frame";
	EXPECT_EQ(Layers(), "PlayerHand Ready Audio GameHint");
}

TEST_F(LoadPanelTest, TheWorldSlowsDownBehindMenus) {
	Add({"AnyPanel"});
	EXPECT_EQ(Screen::WorldSpeed(), 1);
	Add({"FightEventPanel", "ShopPanel"});
	// ShopPanel asks for 0.5 and FightEventPanel for 0.25; the lowest speed of all open panels
	// wins, whichever lies on top.
	EXPECT_EQ(Screen::WorldSpeed(), 0.25f) << "of two the slower one counts";
	Add({"PeakPVPPanel", "PausePanel"});
	EXPECT_EQ(Screen::WorldSpeed(), 0);
	// Asked for a panel, only those above it count. PausePanel is the topmost, so its own 0 does
	// not slow it down.
	EXPECT_EQ(Screen::WorldSpeed(LoadPanel::GetPanelTrans("PausePanel")), 1) << "nothing above holds it up";
	LoadPanel::ClosePanel("PausePanel");
	EXPECT_EQ(Screen::WorldSpeed(), 0.001f);
	LoadPanel::ClosePanel(LoadPanel::GetPanelTrans("PeakPVPPanel"));
	EXPECT_EQ(Screen::WorldSpeed(), 0.25f) << "closing the upper one does not set free the lower one's world";
	// A hidden panel has no say, and only the shop's 0.5 remains.
	LoadPanel::GetPanelTrans("FightEventPanel")->Show(false);
	EXPECT_EQ(Screen::WorldSpeed(), 0.5f);
	LoadPanel::ClearPanel();
	EXPECT_EQ(Screen::WorldSpeed(), 1);
}

TEST_F(LoadPanelTest, FightsLeaveNothingBehind) {
	HeroInfo &hero = *PlayerData::GetHero();
	hero.MoveState.DestinationID = 2;
	// The dead hero comes first: the living one leaves IsMoving true, which would spoil the check
	// for the other.
	for (float hp : {0.0f, 10.0f}) {
		hero.Hp = hp;
		Add({"FightEventPanel"});
		LoadPanel::ClosePanel("FightEventPanel");
		EXPECT_EQ(hero.MoveState.IsMoving, hp > 0) << "a dead hero goes nowhere";
	}

	hero.MoveState.IsMoving = false;
	Add({"SkillSetPanel", "FightEventPanel"});
	// Closing the skill screen normally sends the hero on his way, but a fight is still open, so
	// he has to stay.
	LoadPanel::ClosePanel("SkillSetPanel");
	EXPECT_FALSE(hero.MoveState.IsMoving) << "he walks on in the middle of the fight";
	LoadPanel::ClosePanel("FightEventPanel");
	Add({"SkillSetPanel"});
	hero.MoveState.IsMoving = false;
	LoadPanel::ClosePanel("SkillSetPanel");
	EXPECT_TRUE(hero.MoveState.IsMoving) << "he has thought better of it";
}

TEST_F(LoadPanelTest, MonstersAreStrongerOnlyUntilTheFightIsOver) {
	Scene::Root()->AddChild("clock")->Add<TimeSchedule>();
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	world.MonsterAttAddOn = world.MonsterDefendAddOn = world.MonsterHpAddOn = 3;
	for (const char *screen : {"SkillSetPanel", "FightEventPanel"}) {
		Add({screen});
		// The fight is opened before the skill screen closes, so at no time are both gone and the
		// higher values survive the change.
		if (screen != std::string("SkillSetPanel")) LoadPanel::ClosePanel("SkillSetPanel");
		Step(2);
		EXPECT_EQ(world.MonsterHpAddOn, 3) << screen;
	}
	LoadPanel::ClearPanel();
	Step();
	// The sum falls from 9 to 3, which is 1 for each when all three go back alike.
	EXPECT_EQ(world.MonsterAttAddOn + world.MonsterDefendAddOn + world.MonsterHpAddOn, 3);
}

TEST_F(LoadPanelTest, ClearingKeepsTheStandingScreens) {
	EXPECT_FALSE(LoadPanel::ExistenceOtherPanel("AnyPanel"));
	Add({"MainPanel", "ShopPanel", "FightEventPanel", "DeadPanel", "AnyPanel"});
	// Hidden panels have to be cleared too, or this one would turn up in the layers below.
	LoadPanel::GetPanelTrans("AnyPanel")->Show(false);
	EXPECT_TRUE(LoadPanel::ExistenceOtherPanel("ShopPanel"));
	LoadPanel::ClearPanel();
	// Main and Dead are still open but do not count as other panels, because clearing spares them.
	EXPECT_FALSE(LoadPanel::ExistenceOtherPanel("")) << "before the frame has ended";
	// Opened before the cleared shop has left the canvas; the new one has to outlive the end of
	// this frame.
	LoadPanel::AddPanel("ShopPanel");
	Step();
	EXPECT_EQ(Layers(), "PlayerHand Main Audio Dead Shop GameHint");
}

TEST_F(LoadPanelTest, AsksForSeveralAtOnce) {
	Add({"MainPanel"});
	// 1 asks whether all the named panels are open, which holds for an empty list. 2 asks whether
	// at least one is, which an empty list never fulfils.
	EXPECT_TRUE(LoadPanel::PanelIsActive(1, {}));
	EXPECT_FALSE(LoadPanel::PanelIsActive(2, {}));
	EXPECT_TRUE(LoadPanel::PanelIsActive(1, {"MainPanel"}));
	EXPECT_FALSE(LoadPanel::PanelIsActive(1, {"MainPanel", "ShopPanel"}));
	EXPECT_TRUE(LoadPanel::PanelIsActive(2, {"MainPanel", "ShopPanel"}));
	EXPECT_FALSE(LoadPanel::PanelIsActive(3, {"MainPanel"}));
}

TEST_F(LoadPanelTest, TheMainScreenHidesBehindTheExplorationMap) {
	Add({"MainPanel", "NewSceneMapPanel"});
	NodeRef main = canvas->Child("MainPanel");
	// Only the scale goes to zero. Hiding the node would stop its work, and closing the map brings
	// the scale back within the same call.
	EXPECT_EQ(main->scale, Vec3(0, 0, 0));
	EXPECT_TRUE(main->Visible()) << "it goes on working";
	LoadPanel::ClosePanel("NewSceneMapPanel");
	EXPECT_EQ(main->scale, Vec3(1, 1, 1));
}

TEST_F(LoadPanelTest, AJourneyClosesEveryMap) {
	Add({"MainPanel", "SceneMapPanel", "HomeBuildPlacePanel", "MuseumPanel", "AnyPanel"});
	// The named map is spared. The other two maps go, while Main and Any stay since their screens
	// are not marked as maps.
	LoadPanel::CloseAll(&Screen::isMap, "SceneMapPanel");
	Step();
	EXPECT_EQ(Layers(), "SceneMap PlayerHand Main Any Audio GameHint");
	LoadPanel::CloseAll(&Screen::isMap);
	EXPECT_FALSE(LoadPanel::PanelIsActive("SceneMapPanel"));
}

TEST_F(LoadPanelTest, AMissingLayoutOpensNothing) {
	LoadPanel::AddPanel("NowherePanel");
	EXPECT_EQ(Layers(), "PlayerHand Audio GameHint");
	EXPECT_EQ(reports.size(), 1u);
	// Closing a name that never opened, or an empty reference, has to pass quietly.
	LoadPanel::ClosePanel("NowherePanel");
	LoadPanel::ClosePanel(NodeRef());
}

} // namespace
