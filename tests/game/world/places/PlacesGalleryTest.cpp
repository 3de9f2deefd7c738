/*
 * Walks through the screens of the places one after another, in two languages, and looks for
 * blemishes in the layout of each view. A list of tours says where the hero stands, what to
 * prepare and which buttons to tap; the test opens a screen, fills it, examines it, and examines
 * it again after each tap. The tours of a run share one game, so what an earlier one changes in
 * the progress is still there for the later ones, and their order matters. If the environment
 * holds GALLERY, a picture of each view is taken as well.
 */
#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/Backpack.h"
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/units/MonsterInfo.h"
#include "game/units/RaceInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/RaceInfoPanel.h"
#include "game/world/places/altar/HiddenElementPanel.h"
#include "game/world/places/altar/TurtlesPanel.h"
#include "game/world/places/bosses/BossAttribPanel.h"
#include "game/world/places/bosses/BossInfoPanel.h"
#include "game/world/places/bosses/Chapter2BossInfoPanel.h"
#include "game/world/places/butterflies/EnergyLockPanel.h"
#include "game/world/places/chapters/ChapterDescPanel.h"
#include "game/world/places/chapters/ChapterOpenPanel.h"
#include "game/world/places/chapters/ChapterScenarioPanel.h"
#include "game/world/places/doors/IntoLockStrengthPanel.h"
#include "game/world/places/islands/Chapter2IslandPanel.h"
#include "game/world/places/islands/EnergyStonePanel.h"
#include "game/world/places/prompts/SmallPaperPanel.h"
#include "game/world/places/prompts/SpecialFightHintPanel.h"
#include "game/world/places/prompts/UsePropUnLockPanel.h"
#include "game/world/places/resources/PassConditionHintPanel.h"
#include "game/world/places/spectrum/SpectrumStoneInfoPanel.h"
#include "game/world/places/spectrum/SpectrumStonePanel.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "game/world/worldmap/ResourceMapMoudle.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/places/AtPlaces.h"

#include <gmock/gmock.h>

namespace {

/// A screen of a place, and the taps that lead from one of its views to the next.
struct Tour {
	const char *panel;
	// 0 means that the screen does not care where he stands; the test then puts him at 1001.
	int place;
	// Runs after the panel has been added, because many of these reach the panel through its Me.
	std::function<void()> fill;
	// Paths below the panel, tapped in turn. With n of them the screen is examined n + 1 times,
	// first untouched.
	std::vector<std::string> taps = {};
};

template<class T> std::function<void()> With(int argument) {
	// Me is looked up when the function is called and not when it is made, as the list is built
	// before its panels are opened.
	return [argument] { T::Me->Init(argument); };
}

void ActivateDesks() {
	ExplorationSchedule &progress = WorldRecords::Progress();
	// The flags stay set after their tour, so the DigitalConsolePanel that follows in the list is
	// seen a second time with its desks active.
	progress.IsActivateDigitalDesk_1 = progress.IsActivateDigitalDesk_2 = progress.IsActivateDigitalDesk_3 = true;
}

std::vector<Tour> Tours() {
	using namespace Places;
	using WorldRecords::Progress;
	const std::string recipe = "Desk/Scroll View/Viewport/Content/9";
	// A panel may stand here more than once to show another state: the second TrackerPanel differs
	// from the first by its PutInTrackerTime.
	return {
	    {"ScratchingMusicPanel", 0, {}},
	    {"TrackerPanel", Tracker, {}, {"Button"}},
	    {"TrackerPanel", Tracker, [] { Progress().PutInTrackerTime = "-99999"; }, {"Button"}},
	    {"EnergyLockPanel", OfLock(1), With<EnergyLockPanel>(1), {"Button"}},
	    {"BossInfoPanel", 0, With<BossInfoPanel>(1000)},
	    {"DigitalConsolePanel", Console, {}},
	    {"UltravioletCollectorPanel", 0, ActivateDesks, {"CollectBtn", "SecondaryUI/True"}},
	    {"DigitalConsolePanel", Console, {}},
	    {"BridgePanel", Bridge, {}, {"Button"}},
	    {"TurtlesPanel", 0, With<TurtlesPanel>(2)},
	    {"AltarsPanel", Altar, {}},
	    {"HiddenElementPanel", 0, With<HiddenElementPanel>(1), {"Button"}},
	    {"StoneDropPanel", 0, [] { Progress().IsSearchStone = true; }},
	    {"IntoJigsawPanel", 0, {}},
	    {"JigsawPanel", 0, {}, {"HintBtn"}},
	    {"IntoLockStrengthPanel", 0, With<IntoLockStrengthPanel>(2)},
	    {"OpenDoorPanel", LockedDoor, {}},
	    {"CodeDoorPanel", CodeDoor, {}, {"1/True", "2/GetCodeBtn", "GetCodeUI/True"}},
	    {"Chapter2BossInfoPanel", 0, With<Chapter2BossInfoPanel>(1012)},
	    {"PurifierPanel", Purifier, {}, {"2/True"}},
	    {"Chapter2IslandPanel", 0, With<Chapter2IslandPanel>(Island1)},
	    {"Chapter2IslandPanel", Island3, With<Chapter2IslandPanel>(Island3)},
	    {"SpectrumStoneInfoPanel", 0, With<SpectrumStoneInfoPanel>(0)},
	    {"SpectrumPanel", 0, {}, {"DecodeBtn", "HelpBtn"}},
	    {"SpectrumStonePanel", 0, With<SpectrumStonePanel>(2)},
	    {"SpectrumFinishPanel", 0, {}},
	    {"MonsterCryptPanel", 0, {}},
	    {"CryptMonsterInfoPanel", 0, {}},
	    {"HangUpPanel", 0, {}, {"HelpBtn"}},
	    {"IslandArriveHintPanel", Island1, {}},
	    {"EnergyDetectionPanel", 0, [] { Game::Pass(30); }},
	    {"EnergyStonePanel", 0, With<EnergyStonePanel>(3)},
	    {"Chapter2OldManPanel", 0, {}},
	    {"SudokuPanel",
	     Sudoku,
	     [] { Progress().sudokuInfo.SudokuNumList = {27, 1, 0, 6, 18, 2}; },
	     {"1/True", "2/Sudoku/3"}},
	    {"BigMutantsWinPanel", 0, {}, {"True"}},
	    {"BossAttribPanel", 0, With<BossAttribPanel>(1016)},
	    {"ResourceMapPanel", ResourceMaps, {}},
	    {"PassConditionHintPanel", 0, With<PassConditionHintPanel>(1001)},
	    {"ResourceMonsterPanel", 0, {}, {"Monsters/1/Icon"}},
	    {"IntoProcessBuildPanel", 0, {}},
	    {"ProcessingPanel",
	     0,
	     {},
	     {recipe, "ProcessInfoUI/True", "Desk/Fast", "SpeedUpUI/Tips/2", "SpeedUpUI/False", "Desk/Cancel",
	      "ReplaceHintUI/True", "Tips/1"}},
	    {"MeltingFurnacePanel", 0, {}, {"AddFuel", "AddEquip", "AddEquipUI/Scroll View/Viewport/Content/*"}},
	    {"ChapterDescPanel", 0, With<ChapterDescPanel>(3)},
	    {"ChapterOpenPanel", 0, With<ChapterOpenPanel>(3)},
	    {"ChapterScenarioPanel", 0, With<ChapterScenarioPanel>(2), {"Button"}},
	    {"DebrisPanel", 0, {}},
	    {"RaceInfoPanel", 0, [] { RaceInfoPanel::Me->Init(PlayerData::Me->RaceDic["50101"]); }},
	    {"SmallPaperPanel", 0, [] { SmallPaperPanel::Me->Init(Word(2799), {}, true); }},
	    {"SpecialFightHintPanel", 0,
	     [] { SpecialFightHintPanel::Me->Init(Word(2653), Word(2654), Word(17), Word(1057), {}); }},
	    {"UsePropUnLockPanel", 0,
	     [] {
		     UsePropUnLockPanel::Me->Init(Word(267), Word(266), Word(741), LoadSprite::GetBossPicture(1013),
		                                  {.ID = 10016, .Type = 1, .Num = 900}, {}, 0);
	     }},
	};
}

/// The dialog that lies over the rest of a panel, or else the panel.
NodeRef Uppermost(NodeRef panel) {
	// Children are gone through in order, so the last one that is shown and has a name wins. If
	// SpeedUpUI is shown and comes after Desk, it alone is examined, and what it covers is not
	// held against the view. Parts without a name are passed over.
	NodeRef top = panel;
	for (NodeRef part : panel->Children())
		if (part->Shown() && !part->name.empty()) top = part;
	return top;
}

class PlacesGallery : public AtPlaces, public testing::WithParamInterface<int> {};

TEST_P(PlacesGallery, EveryViewFitsAndCanBeTapped) {
	UseScreen(1024, 768, GetParam());
	Network::Pretend(true);
	// 29 materials, 40 of each, so that the taps that craft or pay lead on to the next view and
	// not to a refusal.
	for (int material = 10000; material <= 10028; material++) Give(material, 40);
	Give(10068, 1);
	Give(9, 1, PropType::Riddle);
	Give(1021, 1, PropType::Equipment);
	Progress().KillBossID = {1013, 1014};
	PlayerData::Me->VolumeIDList = {1, 2, 5};
	PlayerData::Me->monsterCryptInfo->Lv = 9;
	// A time stamp of long ago, so that the HangUpPanel has a long gathering to show.
	PlayerData::Me->monsterCryptInfo->LastGetRewardTime = "1";
	// Comes before the next line, which needs the list to hold a second monster. With that one
	// passed, the screen has a beaten monster to show as well.
	ResourceMapMoudle::InitResourceMonster();
	PlayerData::Me->ResourceMonsterInfoList[1]->IsPass = true;

	// Starting at 100 keeps three digits in each number, so pictures sorted by name follow the
	// tour. The first is places0-100-ScratchingMusicPanel; the TrackerPanel then has 101 before
	// its tap and 102 after it.
	for (int view = 100; const Tour &tour : Tours()) {
		StandAt(tour.place ? tour.place : 1001);
		// Nine o'clock lies within the hours of sunlight, which the collector needs for its taps.
		// It is set again for each tour because time runs on meanwhile.
		WorldTime() = 9 * 3600;
		LoadPanel::AddPanel(tour.panel);
		NodeRef panel = LoadPanel::GetPanelTrans(tour.panel);
		ASSERT_TRUE(panel) << tour.panel;
		if (tour.fill) tour.fill();
		for (size_t step = 0; step <= tour.taps.size(); step++) {
			if (step > 0) Tap(tour.panel + ("/" + tour.taps[step - 1]));
			game.Pass(0.1);
			std::string name = Format("places{0}-{1}-{2}", GetParam(), view++, tour.panel);
			// A hint still floating from the last tap would lie over the view, in the picture and
			// in the search for blemishes.
			GameHintPanel::ClearSuspension();
			if (std::getenv("GALLERY")) TakePicture(name);
			EXPECT_THAT(Blemishes(Uppermost(panel)), testing::IsEmpty()) << name;
		}
		// Clears everything and not just this panel, as a tap may have opened others.
		LoadPanel::ClearPanel();
	}
}

// The values are the language numbers that the test hands to UseScreen.
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, PlacesGallery, testing::Values(0, 2));

} // namespace
