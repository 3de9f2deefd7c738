/*
 * Walks through the home-invasion panels, takes a picture of each and fails where a panel is not
 * visible or Blemishes reports something in it. The tests open panels by name, through an Init
 * call or by tapping. Steps build on each other: a panel shown with Look stays open for the taps
 * that follow, while LookAndClose clears it away. The suite runs with the parameters 0 and 2, and
 * the parameter is part of the picture's name, so the two runs keep their pictures apart.
 */
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/InvasionLvHintPanel.h"
#include "game/home/invasion/guards/RevivePanel.h"
#include "game/home/invasion/levels/HomeInvasionHints.h"
#include "game/home/invasion/levels/InvasionUnLockPanel.h"
#include "game/home/invasion/levels/LvUnLockHintPanel.h"
#include "tests/game/home/invasion/screens/AtTheGate.h"
#include "tests/game/ui/Looks.h"

namespace {

class InvasionLooks : public AtTheGate, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		AtTheGate::SetUp();
		UseScreen(1024, 768, GetParam());
		Do("later 1s");
		Travel(MapIds::Home);
		Travel(MapIds::InvadedHome);
		Give({{SkillPoints, Notes, 25}, {Trophy, Claw, 12}, {TrainingItem, Grease, 4}, {TrainingItem, BoneMeal, 2}});
	}
	void TearDown() override { EXPECT_EQ(Errors(), ""); }

	/// At what is open now.
	void Look(const std::string &panel, const std::string &name) {
		// Toasts still on the screen would otherwise get into the picture.
		GameHintPanel::ClearAllSuspensions();
		game.Pass(0.3);
		TakePicture(Format("gate-{0}-{1}", GetParam(), name));
		EXPECT_TRUE(Widget(panel)->Visible()) << name;
		EXPECT_THAT(Blemishes(Widget(panel)), testing::IsEmpty()) << name;
	}
	void LookAndClose(const std::string &panel, const std::string &name) {
		Look(panel, name);
		// A panel without a Ret child is closed by name. For the others the button itself is put
		// to the test, as the panel must be gone after the tap.
		if (!Widget(panel)->Child("Ret")) return LoadPanel::ClosePanel(panel);
		Tap(panel + "/Ret");
		EXPECT_FALSE(IsOpen(panel.c_str())) << name;
	}
	void LookByName(const char *panel, const std::string &name) {
		LoadPanel::AddPanel(panel);
		LookAndClose(panel, name);
	}
};

TEST_P(InvasionLooks, OfTheLevels) {
	// Level 105 stays unwon, so the second map is still locked when Next turns to it below.
	Win({101, 102, 103, 104});
	LookByName("HomeInvasinEntryPanel", "entry");
	LoadPanel::AddPanel("HomeInvasinEntryPanel");
	Tap("HomeInvasinEntryPanel/Left/Next");
	game.Pass(1);
	LookAndClose("HomeInvasinEntryPanel", "entry-locked");
	Open<InvasionUnLockPanel>()->InitMap(1002);
	LookAndClose("InvasionUnLockPanel", "unlock-map");
	Open<InvasionUnLockPanel>()->InitLevel(203);
	LookAndClose("InvasionUnLockPanel", "unlock-level");
	Open<LvUnLockHintPanel>()->Init(202);
	LookAndClose("LvUnLockHintPanel", "next-level");
	Choose(105);
	LookByName("InvasionChooseLvPanel", "choice");
	for (int page = 1; page <= 4; page++) {
		Open<InvasionLvHintPanel>()->Init(203, page);
		LookAndClose("InvasionLvHintPanel", Format("hint-{0}", page));
	}
	for (const char *panel : {"InvasionHelpPanel", "IntoHomeInvasionHintPanel", "HomeInvasionHintPanel",
	                          "CleanTowerPanel", "JumpHomeInvasionHintPanel"}) // the last one's way out leads home
		LookByName(panel, panel);
}

TEST_P(InvasionLooks, OfSkillsAndGuards) {
	LoadPanel::AddPanel("HomeSkillPanel");
	// Not closed here, since the next taps are made on this panel; each panel they open is closed
	// before the next tap.
	Look("HomeSkillPanel", "skills");
	Tap("HomeSkillPanel/1/1");
	LookAndClose("HomeSkillLvUpPanel", "skill-raise");
	Tap("HomeSkillPanel/1/5");
	LookAndClose("HomeSkillUnLockPanel", "skill-learn");
	Tap("HomeSkillPanel/Top/Add");
	LookAndClose("StoragePanel", "storage");
	Tap("HomeSkillPanel/Top/Exchange");
	LookAndClose("CurrencyExchangePanel", "exchange");
	Tap("HomeSkillPanel/Tips/2");
	LookAndClose("HomeSkillPanel", "skills-home");

	Tap("MainPanel/HomeInvasion/Shop");
	LookAndClose("SmallShopPanel", "shop");

	Post(RedLizard, {26, 16});
	Give({{PropType::Pet, Crab, 1}});
	LoadPanel::AddPanel("HomePetListPanel");
	Look("HomePetListPanel", "guards");
	Tap("HomePetListPanel/Left/Limit/Image");
	LookAndClose("BuyHomeLimitPanel", "slot");
	Tap("HomePetListPanel/Right/TrueBtn");
	Look("HomePetStrengthPanel", "training");
	Tap(Entry("HomePetStrengthPanel", Grease));
	Look("HomePetStrengthPanel/UseUI", "training-item");
	// Closes the inner UseUI alone; the training panel around it stays and is looked at once more.
	Tap("HomePetStrengthPanel/UseUI/False");
	LookAndClose("HomePetStrengthPanel", "training-again");
	LookAndClose("HomePetListPanel", "guards-again");
}

TEST_P(InvasionLooks, OfCare) {
	Gold() = 500;
	Build(Tower, {26, 20})->Hp = 120;
	Build(Gate, {29, 20})->Hp = 300;
	Post(RedLizard, {26, 16});
	Post(Dog, {29, 16})->Hp = 0;
	// Buildings, guards and Hp were set without the panel's doing, so it has to draw them before
	// they are tapped.
	HomePanel::Me->Redraw();
	TapBuilding(0);
	Look("DefendBuildPanel", "building");
	Tap("DefendBuildPanel/Repair/Button");
	LookAndClose("TreatPanel", "repair-all");
	LoadPanel::ClosePanel("DefendBuildPanel");
	Tap("HomePanel/Image/BuildList/4/Image");
	Look("HomeBuildPanel", "house");
	Tap("HomeBuildPanel/TrueBtn");
	Look("HomeBuildPanel/HintUI", "house-help");
	LoadPanel::ClosePanel("HomeBuildPanel");
	Tap("HomePanel/Image/BuildList/3/Image");
	LookAndClose("HomeBuildPanel", "storehouse");
	TapPet(0);
	Look("HomePetInfoPanel", "pet");
	Tap("HomePetInfoPanel/LookAIBtn");
	Look("HomePetInfoPanel/HelpHintUI", "pet-gifts");
	LoadPanel::ClosePanel("HomePetInfoPanel");
	TapPet(1);
	LookAndClose("HomePetInfoPanel", "pet-other");
	Open<RevivePanel>()->Init(GuardAt({29, 16}));
	LookAndClose("RevivePanel", "revive");
	Tap("HomePanel/FunctionBtn/Reduction");
	LookAndClose("HomeReductionPanel", "rebuild");
	// After these 15 minutes the wait for the attack is over and the game offers to start it;
	// declining uncovers the map.
	Do("later 15m");
	Tap("SmallHintPanel/False");
	Look("HomePanel/FunctionBtn", "map");
	Look("HomePanel/Image/Function", "gauge");
	Pick(Towers, Tower);
	Look("HomeBuildPlacePanel", "placing");
	// Leads from placing to taking back, where the tap on the building opens RecyclingPanel
	// instead of DefendBuildPanel.
	Tap(SideList() + "/Recovery");
	TapBuilding(0);
	Look("RecyclingPanel", "recycle");
}

TEST_P(InvasionLooks, OfARun) {
	Choose(201);
	Look("HomePanel/FunctionBtn", "second-map");
	for (int x : {20, 22, 32, 34}) Build(3203, {x, 15});
	StartRun();
	OpenTab(2);
	Look("PlacePetPanel", "run-pets");
	// One building keeps a third of its Hp and another none, set before InvasionSettle so that the
	// result comes from a run with losses.
	Invasion().HomeBuildDic["3"]->Hp /= 3;
	Invasion().HomeBuildDic["7"]->Hp = 0;
	HomeInvasionModule::InvasionSettle();
	Look("TaskChallengePanel", "result");
	Tap("TaskChallengePanel/InfoBtn");
	Tap("RankListPanel/Content/Ret");
	LoadPanel::ClosePanel("NoviceBenefitPushPanel");
	Look("InvasionSettlePanel", "settlement");
}

TEST_P(InvasionLooks, OfTheEgg) {
	EggsInfo &egg = *PlayerData::Me->HomeEggsInfo;
	// Assigns a whole new value: members not named here, such as IsKillMonster, go back to their
	// defaults.
	egg = {.StateID = 3, .IsLoadMonsterPlot = true, .IsLoadEndPlot = true};
	LoadPanel::AddPanel("HomeTestPanel");
	Look("HomeTestPanel", "egg");
	Tap("HomeTestPanel/State_1/TrueBtn");
	Look("HomeTestPanel", "egg-materials");
	Give({{PropType::Pet, RedLizard, 1}, {PropType::Material, Timber, 20}, {PropType::Material, 10009, 9}});
	Tap("HomeTestPanel/State_3/TrueBtn");
	Look("HomeTestPanel", "egg-waiting");
	// Moves the start back by 86400 seconds instead of moving the clock; AutumnSquarePanel then
	// has to come up without a tap.
	egg.StateStartTime -= 24 * 3600;
	LookAndClose("AutumnSquarePanel", "egg-thieves");
	egg.IsKillMonster = true;
	LoadPanel::AddPanel("HomeTestPanel");
	Look("HomeTestPanel", "egg-reward");
}

INSTANTIATE_TEST_SUITE_P(InLanguage, InvasionLooks, testing::Values(0, 2));

} // namespace
