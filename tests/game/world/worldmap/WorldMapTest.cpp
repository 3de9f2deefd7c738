/*
 * Plays through the world map's progress by writing the flags of the saved records directly and
 * checking after each step which places can be tapped. Most steps go through Places(), which also
 * proves that none of the shown places is covered, in the current window and in others, and
 * returns their names as one line to compare. The later tests let the map's stories run in game
 * time and answer the panels as they open. Steps within a test build on each other, so their order
 * matters.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "game/app/Words.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropType.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/tasks/TaskbarNature.h"
#include "game/ui/flickers/ImageFlicker.h"
#include "game/units/Monster.h"
#include "game/units/RaceInfo.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/mainscreen/buttons/UpperRow.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "game/world/worldmap/WorldMapPanel.h"
#include "tables/instance_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/scenes/OnTheMaps.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace WorldRecords;

namespace {

class WorldMapTest : public OnTheMaps {
protected:
	void SetUp() override {
		OnTheMaps::SetUp();
		Enter(MapIds::WorldMap);
	}
	static NodeRef Element(const std::string &path) { return At("WorldMapPanel/" + path); }
	/// Keeps the clock within the day or the night.
	static void SetDay(bool isDay) {
		// Sets the clock outright to 43200 or 82800 seconds, so days counted before are lost.
		// TimeInterval is written along with it so that the two agree at once.
		World().TheWorldTimeLong = (isDay ? 12 : 23) * 3600;
		World().TimeInterval = isDay;
	}
	/// With as many buttons in the upper row as there can be.
	static void FillUpperRow() {
		for (const char *button : {"Shop", "DayTask", "Codex", "Festival", "AccumulatedRecharge", "LimitShop"})
			At("MainPanel/UpLeft")->At(button)->Show(true);
		// The row is laid out from the buttons that are shown, so this comes after they are all
		// switched on.
		At("MainPanel")->Get<UpperRow>()->SetSpecialBtnPostion();
	}
	static std::vector<NodeRef> ShownPlaces() {
		std::vector<NodeRef> places;
		for (auto &button : At("WorldMapPanel")->All<Button>())
			if (button->node->Visible()) places.push_back(button->node);
		return places;
	}
	/// No place is covered, nor is a scene's name by the buttons around the map.
	static void ExpectAllFree(int width) {
		// Turns a spot in the node's own coordinates into a screen point and gives whatever a tap
		// there would hit, or null.
		auto topAt = [](const Node &node, Vec2 spot) {
			return Input::HitTop(Canvas::ToScreen(node.ToWorld().Apply(spot)));
		};
		for (const NodeRef &place : ShownPlaces()) {
			// Something inside the place, such as its picture, may take the tap as well; anything
			// else on top counts as covering it.
			NodeRef top = topAt(*place, {});
			EXPECT_TRUE(top && top->Inside(*place))
			    << place->Path() << " lies under " << (top ? top->Path() : "nothing") << ", " << width;
		}
		for (const NodeRef &scene : Element("SceneNames")->Children()) {
			NodeRef name = scene->At("Text");
			Rect box = name->Box();
			// Tests both ends of the name at half height, where a button at the screen's edge
			// would reach it first. Only MainPanel counts here; other parts of the map may lie
			// over a name.
			for (float x : {box.x, box.x + box.w}) {
				NodeRef top = topAt(*name, {x, box.Center().y});
				EXPECT_FALSE(top && top->Inside(*At("MainPanel")))
				    << name->Path() << " lies under " << top->Path() << ", " << width;
			}
		}
	}
	/// The names of the places that can be tapped, but for those that always can.
	std::string Places() {
		// The wait lets the map follow the flags just written, and Tidy comes before the checks so
		// that no open panel covers a place.
		game.Pass(0.3);
		Tidy();
		FillUpperRow();
		ExpectAllFree(int(Canvas::ScreenSize().x));
		InOtherWindows(ExpectAllFree);
		std::string names;
		for (const NodeRef &place : ShownPlaces()) {
			std::string group = place->Parent()->name;
			// Fogs, the home and Island1 are left out of the text but have already been checked by
			// ExpectAllFree.
			if (group == "Fog" || place->name == "IsLandFog") continue;
			if (place->Inside(*Element("Home")) || place->name == "Island1") continue;
			// A name of one character says nothing alone, so it gets the first three letters of
			// its group: StrengthenBuild/1 becomes "Str1", HiddenElement/2 becomes "Hid2". The
			// order is that in which the buttons are found, so moving nodes in the panel changes
			// the expected lines.
			bool isNumber = place->name.size() == 1;
			names += (names.empty() ? "" : " ") + (isNumber ? group.substr(0, 3) : "") + place->name;
		}
		TakePicture("world-" + Replace(names, " ", "-").substr(0, 80));
		return names;
	}
	void ExpectOpens(const std::string &path, const char *panel) {
		Do("tap WorldMapPanel/" + path);
		EXPECT_TRUE(IsOpen(panel)) << path;
		Tidy();
	}
};

TEST_F(WorldMapTest, AFogLeadsToItsChapterAndTheListEndsAtTheFirstSceneThatIsNotPassed) {
	ExpectOpens("Fog/2", "ChapterOpenPanel");
	ExpectOpens("Fog/3", "ChapterDescPanel");
	ExpectOpens("Fog/4", "ChapterDescPanel");
	Progress().PassSceneID = {1001, 1002};
	ScenePassModule::EventPass(50302);
	ScenePassModule::EventPass(51301); // of three
	Do("tap WorldMapPanel/Fog/1");
	const std::string list = "ChapterSceneListPanel/SceneList/Viewport/Content";
	std::string names;
	// A question mark stands for an entry without an icon. The expected text therefore says that a
	// second entry for 1003, without one, closes the list.
	for (const NodeRef &item : At(list)->Children()) names += item->name + (item->Child("Icon") ? " " : "?");
	EXPECT_EQ(names, "1001 1002 1003 1003?");
	EXPECT_EQ(Read(list + "/1001/Icon/Text"), "0.0" + Word(2131));
	// One of the three conditions of 1003 is met, and a third is shown as 33%.
	EXPECT_EQ(Read(list + "/1003/Slider/Text"), "33%");
	Do("tap " + list + "/1003/Icon");
	EXPECT_TRUE(Read("SceneInfoPanel/PassCondition/Info/1").ends_with(Word(544)));
	EXPECT_TRUE(Read("SceneInfoPanel/PassCondition/Info/2").starts_with("<color"));
	EXPECT_TRUE(IsSeen("SceneInfoPanel/PassCondition/Info/3/Help"));
	Do("tap SceneInfoPanel/Button");
	EXPECT_EQ(Whereabouts().DestinationID, 1003);
}

TEST_F(WorldMapTest, AnOpenChapterStaysClearOfFog) {
	TheHero().NowOpenChapterID = 2;
	WorldMapPanel::Me->OpenChapter();
	// The second round comes after leaving the map and returning, so the lifted fog must be
	// restored from the record and not just be left over from OpenChapter.
	for (int visit = 0; visit < 2; visit++) {
		EXPECT_EQ(Element("Fog/2")->Get<Image>()->color.a, WorldMapPanel::Lifted);
		EXPECT_EQ(Element("Fog/3")->Get<Image>()->color.a, 1);
		ExpectOpens("Fog/2", "ChapterSceneListPanel");
		Enter(1001);
		Enter(MapIds::WorldMap);
	}
}

TEST_F(WorldMapTest, ShowsTheFirstChainStageByStage) {
	ExplorationSchedule &p = Progress();
	EXPECT_EQ(Places(), "");
	ExpectOpens("IsLandFog", "ShowHintInfoPanel");
	DropModule::AddDropProp(PropType::Riddle, 1, 1, DropPropWay::其他);
	EXPECT_EQ(Places(), "DarwinMap");
	p.IsShowButterfly = p.IsViewTrackerResult = true;
	SetDay(true);
	EXPECT_EQ(Places(), "");
	SetDay(false);
	RaceInfo &butterflies = *PlayerData::Me->RaceDic["10001"];
	// The race's total and the number in its first model are changed together so that they stay in
	// step. At zero there are just the butterflies; at the maximum the two RetPoints appear as
	// well.
	butterflies.RaceModelList[0].Num = butterflies.Num = 0;
	EXPECT_EQ(Places(), "Butterflies");
	butterflies.RaceModelList[0].Num = butterflies.Num = Monster::MonsterMaxNum(10001);
	EXPECT_EQ(Places(), "Butterflies RetPoint_1 RetPoint_2");
	ExpectOpens("MapElement/PlayTips_1/RetPoint_2", "EnergyLockPanel");
	p.IsFinishLocking_1 = p.IsFinishLocking_2 = true;
	game.Pass(1.1);
	SetDay(true);
	EXPECT_EQ(Places(), "Butterflies RetPoint_1 RetPoint_2 1000");

	p.KillBossID = {1000};
	EXPECT_EQ(Places(), "DataConsole");
	ExpectOpens("MapElement/PlayTips_2/DataConsole", "DigitalConsolePanel");
	// Opening the console must have ended its flicker.
	EXPECT_EQ(Element("MapElement/PlayTips_2/DataConsole")->Get<ImageFlicker>()->FlickerTimes, 0);
	p.IsDisperse = true;
	p.DisperseStartTime = AsText(World().TheWorldTimeLong);
	// With a continue time of 1 the bridge shows right away, and 3600 seconds later it is gone
	// again. Only BridgeLv 3 below keeps it for good.
	p.DisperseContinueTime = 1;
	EXPECT_EQ(Places(), "DataConsole Bridge");
	World().TheWorldTimeLong += 3600;
	EXPECT_EQ(Places(), "DataConsole");
	p.BridgeLv = 3;
	EXPECT_EQ(Places(), "Bridge Tur1 Tur2 Tur3 Tur4 Altars");
	// While the list is empty all four turtles show. With three entries, the first of them dead,
	// Tur1 and Tur4 are gone.
	p.TurtlesList.resize(3);
	p.TurtlesList[0].Turtles_IsDead = true;
	EXPECT_EQ(Places(), "Bridge Tur2 Tur3 Altars");
	p.IsSummoningMutantLizardMan = true;
	EXPECT_EQ(Places(), "Bridge 1011");

	p.KillBossID.push_back(1011);
	p.SunshineIsOpen = p.Prop_1_IsLock = true;
	EXPECT_EQ(Places(), "Hid1 BluePupil");
	p.Prop_2_IsLock = p.Prop_3_IsLock = true;
	// Gives the map time to react to the last two elements before Stone is expected.
	game.Pass(1);
	EXPECT_EQ(Places(), "Hid1 Hid2 Hid3 Stone");
	p.IsSearchStone = true;
	EXPECT_EQ(Places(), "");
}

TEST_F(WorldMapTest, TheSunbeamFindsEachElementInAnyWindow) {
	Progress().KillBossID = {1000, 1011};
	HeroInfo::EquipArray()[1].ID = 10000;
	HeroInfo::EquipArray()[1].Durable = 100;
	for (auto [width, height] : {std::pair{1024, 768}, {1920, 1080}, {2400, 1080}, {800, 900}}) {
		UseScreen(width, height, 0);
		SetDay(true);
		// Tilts as far as the beam goes to one side, so each window starts from angle 0. The
		// thirty small turns back then sweep to the other end, 280, which is 80 degrees below a
		// full circle.
		Do("tilt right 2");
		NodeRef sun = Element("MapElement/PlayTips_3/Sunshine");
		EXPECT_EQ(sun->angles.z, 0);
		std::string found;
		for (int turn = 0; turn < 30; turn++) {
			Do("tilt left 0.05");
			// Notes each element when it is first seen, so "321" also fixes the order in which the
			// beam passes them.
			for (char element : {'1', '2', '3'})
				if (IsSeen(std::string("WorldMapPanel/MapElement/PlayTips_3/HiddenElement/") + element) &&
				    !found.ends_with(element) && found.find(element) == std::string::npos) {
					found += element;
					if (element == '2') TakePicture(Format("sunbeam-{0}", width));
				}
		}
		EXPECT_EQ(found, "321") << width;
		EXPECT_EQ(sun->angles.z, 280);
	}
	SetDay(false);
	EXPECT_EQ(Places(), "");
}

TEST_F(WorldMapTest, ShowsTheSecondChainPlaceByPlace) {
	ExplorationSchedule &p = Progress();
	TheHero().NowOpenChapterID = 2;
	p.PassSceneID = {1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009, 1010};
	WorldMapPanel::Me->OpenChapter();
	p.IsFinishJigsaw = true;
	// From here on each expectation adds to the flags set above it; a step taken out changes the
	// lines that follow.
	EXPECT_EQ(Places(), "Str2 Str6 Str7");
	ExpectOpens("StrengthenBuild/2", "IntoLockStrengthPanel");
	p.IsUnLockStrength_1 = true;
	EXPECT_EQ(Places(), "Str1 Str2 Str4 Str5 Str6 Str7");
	ExpectOpens("StrengthenBuild/1", "IntoLockStrengthPanel");
	p.IsOpenCodeDoor = p.IsDefeatedByMutants = true;
	EXPECT_EQ(Places(), "Str2 Str4 Str5 Str6 Str7 Purifier 1012");
	p.IsOpenPurifier = true;
	EXPECT_EQ(Places(), "Str2 Str4 Str5 Str6 Str7 1013");
	// Replaces the list instead of adding to it; the kills after this are appended.
	p.KillBossID = {1013};
	p.IsArriveIsland_1 = true;
	EXPECT_EQ(Places(), "Str1 Str2 Str4 Str5 Str6 Str7 Spe0 Spe1 Spe2 Spe3");
	p.spectrumInfo.StoneOpneList = {true, true, true};
	EXPECT_EQ(Places(), "Str1 Str2 Str4 Str5 Str6 Str7 1014");

	const std::string all = "Str1 Str2 Str3 Str4 Str5 Str6 Str7 ProcessBuild";
	(PlayerData::Me->TaskbarDic["314"] = std::make_shared<TaskbarNature>())->FinishState = TaskbarNature::Reached;
	p.KillBossID.push_back(1014);
	EXPECT_EQ(Places(), "IslandHint " + all);
	PlayerData::Me->monsterCryptInfo->Lv = 30;
	EXPECT_EQ(Places(), "Island2 " + all);
	p.energyDetectoinInfo.EnergyDataList = {{{1}, {2}, {3}}};
	p.IsArriveIsland_2 = true;
	EXPECT_EQ(Places(), "Island2 Island3 " + all + " Sto1 Sto2 Sto3");
	p.IsActivateStoneDesk_1 = p.IsActivateStoneDesk_2 = p.IsActivateStoneDesk_3 = true;
	// The three desks need more than a moment: 1015 is expected only after these five seconds.
	game.Pass(5.1);
	EXPECT_EQ(Places(), all + " 1015");
	ExpectOpens("Boss/1015", "Chapter2OldManPanel");
	p.KillBossID.push_back(1015);
	EXPECT_EQ(Places(), all + " Sudoku");
	p.IsOpenSudoku = true;
	EXPECT_EQ(Places(), all + " 1016");
	p.KillBossID.push_back(1016);
	EXPECT_EQ(Places(), all);
}

TEST_F(WorldMapTest, TellsOfTheWheelBattleAndTheVolcanoOnceAndLeavesNobodyStuck) {
	Progress().PassSceneID = {1009, 1010};
	Enter(1001);
	Enter(MapIds::WorldMap);
	// Keeps the greatest zoom seen. It has to end at exactly 2, while Home must be back at its
	// usual place.
	float largest = 1;
	// Stops when the volcano's animation has been shown, or after 60 rounds, so a story that gets
	// stuck fails the test instead of hanging it.
	for (int second = 0; second < 60 && !VolcanicIsland::VolcanicIsland::Instance->volcanicIslandAnimation; second++) {
		game.Pass(0.6);
		largest = std::max(largest, Element("Map")->scale.x);
		// Answers one panel per round, and the order of the cases matters:
		// WheelBattleChallengePanel is handled by following the guide as long as there is one, and
		// is closed by its Ret button only without it.
		if (IsOpen("HintPlotPanel"))
			Do("tap HintPlotPanel/BG");
		else if (Progress().GuideID == 3100 && !GuidePanel::Me->IsMove)
			Do("tap WorldMapPanel/StrengthenBuild/7");
		else if (GuidePanel::Me && IsOpen("WheelBattleChallengePanel"))
			Do("follow");
		else if (IsOpen("WheelBattleSquarePanel"))
			Do("tap WheelBattleSquarePanel/Ret");
		else if (IsOpen("WheelBattleChallengePanel"))
			Do("tap WheelBattleChallengePanel/Content/Ret");
		else if (IsOpen("SmallPaperPanel"))
			Do("tap SmallPaperPanel/Ret");
		else if (IsOpen("FunctionpenHintPanel"))
			Do("tap FunctionpenHintPanel/True");
	}
	EXPECT_TRUE(VolcanicIsland::VolcanicIsland::Instance->volcanicIslandAnimation);
	EXPECT_EQ(Progress().GuideID, 50);
	EXPECT_EQ(largest, 2);
	EXPECT_EQ(Vec2(Element("Home")->LocalPos()), GetSceneInfo::GetPosition(MapIds::Home));
	EXPECT_EQ(Element("VolcanicIsland/VolcanicIsland")->Get<Image>()->color.a, 1);
	EXPECT_TRUE(IsSeen("PlayerHandPanel/Icon") && !IsSeen("WorldMapPanel/Make"));

	// A second visit with the same records must not tell the stories again.
	Enter(1001);
	Enter(MapIds::WorldMap);
	game.Pass(1);
	EXPECT_FALSE(IsOpen("HintPlotPanel") || IsOpen("SmallPaperPanel"));
}

TEST_F(WorldMapTest, AStoryWaitsUntilNothingLiesOverTheMap) {
	Progress().PassSceneID = {1010};
	Progress().newMapAnimation = true;
	VolcanicIsland::VolcanicIsland::Instance->isShowOpenDesc = true;
	Enter(1001);
	Enter(MapIds::WorldMap);
	for (int tries = 0; tries < 100 && Element("Map")->scale.x == 1; tries++) game.Pass(0.1);
	// The rest makes sense only if the story has begun to zoom in, so the test stops here
	// otherwise.
	ASSERT_GT(Element("Map")->scale.x, 1);
	Do("tap MainPanel/RightDown/Bag");
	// Ten seconds are long enough for the story to have come up over the open bag. It must instead
	// return the map to scale 1 and wait until the panel is closed.
	game.Pass(10);
	EXPECT_EQ(Element("Map")->scale.x, 1);
	EXPECT_TRUE(IsOpen("PlayerInfoPanel") && !IsOpen("HintPlotPanel"));
	LoadPanel::ClosePanel("PlayerInfoPanel");
	game.Pass(2);
	EXPECT_TRUE(IsOpen("HintPlotPanel"));
}

TEST_F(WorldMapTest, AHerdThatIsPutOnItCanBeFought) {
	auto &team = PlayerData::Me->RaceDic["50101"]->RaceModelList[0];
	// The place is set before the herd is put on the map, which creates its node. The node's name
	// joins the event and the race: 10_50101.
	team.x = team.y = 100;
	WorldMapPanel::Me->CloneEventItem(10);
	ExpectOpens("MonsterList/10_50101/0/Image", "SkillSetPanel");
}

} // namespace
