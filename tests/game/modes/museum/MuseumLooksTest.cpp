/*
 * Opens the museum's screens in two language settings, takes pictures of them and checks their
 * texts for misprints. SetUp turns the curator save into a museum far along, so that the screens
 * have something to show. Plain screens go through Look, which hands a panel, a picture name and a
 * preparing step to LookAt. The other tests drive panels by hand: buttons within a screen, the
 * place where the reward list begins, and the map with one of each thing on it. Museum::Instance
 * is shared, so what one preparing step changes is still there for the next.
 */
#include "engine/ui/Scroll.h"
#include "engine/ui/Slider.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/modes/museum/flags/MuseumSelectPatternPanel.h"
#include "game/modes/museum/grid/MuseumAreaUnlockPanel.h"
#include "game/modes/museum/scene/MuseumEditor.h"
#include "game/modes/museum/workshop/MuseumBackpackPanel.h"
#include "game/modes/museum/workshop/MuseumBuildPanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/museum_reward.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

namespace Museum {

class MuseumLooks : public PlayingTest, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		game.Begin("curator");
		UseScreen(1024, 768, GetParam());
		MuseumCollection::Refresh();
		MuseumFlags::UpdateFlagPatterns();
		MuseumPlacing::InitMapData();
		for (MuseumFlag &flag : Museum::Instance->museumFlagList) {
			// Counting from 1 makes 27 upgrades for each flag. The times are in seconds: 4 * 3600
			// = 14400, which is 240 minutes of waiting goods.
			constexpr int SomeWeeks = 28, FourHours = 4 * 3600;
			for (int level = 1; level < SomeWeeks; level++) flag.FlagUpgradation();
			flag.totalTime = flag.todayRewardTime = FourHours;
		}
		// Comes after the upgrades, so that the flags' items are made for the levels just reached.
		MuseumFlags::UpdateFlagItem();
		Museum::Instance->finishGuide2 = true;
		PlayerData::Me->explorationSchedule->OpenFunctionList.clear(); // else luck for the day is offered
		Museum::Instance->maxScore = 300;
	}
	void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("museum-{0}-{1}", exhibit.name, GetParam()));
	}
};
// The parameter goes to UseScreen and also ends the picture names, which keeps the pictures of the
// two runs apart.
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, MuseumLooks, testing::Values(0, 2));

TEST_P(MuseumLooks, OfItsScreens) {
	constexpr int Flag = 710113, Tree = 710028, Coin = 10245;
	Look({
	    {"MuseumGuidePanel", "guide", [] {}},
	    {"MuseumSettingPanel", "settings", [] {}},
	    {"MuseumSignInPanel", "gifts", [] {}},
	    {"MuseumRewardPanel", "rewards", [] {}},
	    {"MuseumPresetPanel", "layouts", [] {}},
	    {"MuseumAreaUnlockPanel", "area", [] { MuseumAreaUnlockPanel::Me->Init(1); }},
	    {"MuseumFlagPanel", "flags", [] {}},
	    {"MuseumSelectFlagPanel", "choice-of-flags", [] {}},
	    {"MuseumSelectPatternPanel", "patterns",
	     [] { MuseumSelectPatternPanel::Me->Init(Museum::Instance->museumFlagList[0], {}); }},
	    {"MuseumShowroomPanel", "companions",
	     [this] {
		     // Filled showcases and one under construction must exist before the page is turned.
		     // These calls change the museum and not just the panel, so the showroom entry below,
		     // which prepares nothing, finds them too.
		     MuseumShowrooms::AddExhibits(MuseumShowroom::Artifact, 1, Museum::Instance->unlockElementList[2].ID);
		     MuseumShowrooms::AddExhibits(MuseumShowroom::Pet, 2, Museum::Instance->unlockElementPetList[0].ID);
		     MuseumShowrooms::BeginBuild(MuseumShowroom::Artifact, 3);
		     Do("tap MuseumShowroomPanel/Next");
	     }},
	    {"MuseumShowroomPanel", "showroom", [] {}},
	    {"MuseumSynthesisPanel", "workshop", [] {}},
	    {"MuseumBackpackPanel", "store", [] { MuseumBackpackPanel::Me->Init_Backpack(); }},
	    {"MuseumBackpackPanel", "exhibits",
	     [] { MuseumBackpackPanel::Me->Init_ShowroonSelect(MuseumPropList::Elements, {}); }},
	    {"MuseumBuildPanel", "tree",
	     [] {
		     MuseumBuildPanel::Me->Init(MuseumBuildPanel::Build, {Tree, 407, 0});
	     }},
	    {"MuseumBuildPanel", "coin",
	     [] {
		     MuseumBuildPanel::Me->Init(MuseumBuildPanel::Build, {Coin, 1, 0});
	     }},
	    {"MuseumBuildPanel", "flag",
	     [] {
		     MuseumBuildPanel::Me->Init(MuseumBuildPanel::View, {Flag, 407, 0});
	     }},
	    {"MuseumBuildPanel", "tree-seen",
	     [] {
		     MuseumBuildPanel::Me->Init(MuseumBuildPanel::View, {Tree, 407, 0});
	     }},
	});
}

TEST_P(MuseumLooks, OfWhatOpensWithinAScreen) {
	for (auto [panel, button] : {std::pair("MuseumFlagPanel", "UpgradationButton"),
	                             std::pair("MuseumFlagPanel", "AttributeButton"), // the game offers it nowhere yet
	                             std::pair("MuseumRewardPanel", "Scroll View/Viewport/Content/710001/Button2")}) {
		LoadPanel::AddPanel(panel);
		// Shown by force, so that the tap finds the button whatever the panel has decided about
		// it.
		LoadPanel::GetPanelTrans(panel)->At(button)->Show(true);
		Do(Format("tap [{0}/{1}]", panel, button));
		EXPECT_THAT(Misprints(LoadPanel::GetPanelTrans(panel)), testing::IsEmpty());
		// A button's path with slashes would make a poor picture name, so the one that starts with
		// S gives way to its panel: museum-within-MuseumRewardPanel-0, but
		// museum-within-AttributeButton-0.
		TakePicture(Format("museum-within-{0}-{1}", button[0] == 'S' ? panel : button, GetParam()));
		LoadPanel::ClearPanel();
	}
}

TEST_P(MuseumLooks, RewardsBeginWithWhatTheCollectionCardStillBrings) {
	for (const CSV::museum_reward &row : CSV::museum_reward::ms_table)
		Museum::Instance->receiveMuseumNormalReward.push_back(row.id());
	// Leaves the last normal reward as the one not yet received.
	Museum::Instance->receiveMuseumNormalReward.pop_back();
	for (bool hasCard : {false, true}) {
		// Set before the panel is added, since the list takes its position when it opens.
		FileSaveData::Me->GProperty.functionAccess.collectionCard = hasCard;
		LoadPanel::AddPanel("MuseumRewardPanel");
		game.Pass(0.5);
		auto list = LoadPanel::GetPanelTrans("MuseumRewardPanel")->At("Scroll View")->Get<Scroll>();
		// With the card, its own rewards wait from the first row on and y is 1. Without it just
		// the last row has something left, and y is 0.
		EXPECT_EQ(list->Position().y, hasCard ? 1 : 0);
		LoadPanel::ClearPanel();
	}
}

TEST_P(MuseumLooks, OfItsMap) {
	// One of each thing, in rows
	auto &museum = *Museum::Instance;
	// Place refuses cells in a locked area, so the whole ground is opened first.
	for (int area = 1; area <= 8; area++) MuseumPlacing::UnlockArea(area);
	// The loop runs over a copy of the owned things, because AddProp and Place change the museum's
	// own list meanwhile.
	for (PlaceType type : placeTypes)
		for (const MuseumProp &prop : std::vector(museum.Owned(type))) {
			if (prop.Num == 0) MuseumCollection::AddProp(prop.Type, prop.ID, 1);
			bool isPlaced = false;
			// Tries rows 22, 19, 16 and so on down to 4, from left to right, until Place accepts a
			// cell. The step of 3 leaves room for things up to three cells high.
			for (int y = 22; y > 3 && !isPlaced; y -= 3)
				for (int x = 10; x < 56 && !isPlaced; x++)
					isPlaced = MuseumPlacing::Place(type, prop.ID, {x, y}) != nullptr;
			EXPECT_TRUE(isPlaced) << prop.ID;
		}
	auto panel = Open<MuseumPanel>();
	game.Pass(0.5);
	EXPECT_THAT(Misprints(panel->node->At("Image")), testing::IsEmpty());
	TakePicture(Format("museum-map-{0}", GetParam()));
	panel->node->Find<Slider>("FunctionBtn/Slider")->Set(0);
	game.Pass(0.1);
	TakePicture(Format("museum-whole-map-{0}", GetParam()));
}

}
