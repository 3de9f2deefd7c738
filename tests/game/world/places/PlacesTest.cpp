/*
 * Checks the rules of the places on the world map: what may be paid, opened, collected or fought
 * there, when, and at what cost. A typical case writes the hero's state straight into the records,
 * stands him at a place or far off at 1001, opens a panel and taps it, then reads texts, toasts,
 * belongings or records. Where exact amounts matter, ChangedRows first puts rows of the case's own
 * into a table. Some cases save, restart and resume in the middle of an action to see what a kill
 * leaves behind, and others switch or delay the network.
 */
#include "game/world/places/Places.h"
#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "engine/ui/Button.h"
#include "game/app/MainApp.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/RaceInfo.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldRecords.h"
#include "game/world/elements/notices/DebrisInfoPanel.h"
#include "game/world/entry/EnterGameModule.h"
#include "game/world/places/RaceInfoPanel.h"
#include "game/world/places/altar/PlayerTipsModule.h"
#include "game/world/places/altar/TurtlesPanel.h"
#include "game/world/places/bosses/BossInfoPanel.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/places/bridge/ConsoleRiddle.h"
#include "game/world/places/butterflies/EnergyLockPanel.h"
#include "game/world/places/chapters/ChapterOpenPanel.h"
#include "game/world/places/chapters/ChapterOpening.h"
#include "game/world/places/crypt/HangUpModule.h"
#include "game/world/places/doors/DoorRiddles.h"
#include "game/world/places/doors/IntoLockStrengthPanel.h"
#include "game/world/places/doors/JigsawRiddle.h"
#include "game/world/places/islands/Chapter2IslandPanel.h"
#include "game/world/places/islands/EnergyRiddle.h"
#include "game/world/places/islands/EnergyStonePanel.h"
#include "game/world/places/prompts/SmallPaperPanel.h"
#include "game/world/places/prompts/SpecialFightHintPanel.h"
#include "game/world/places/prompts/UsePropUnLockPanel.h"
#include "game/world/places/spectrum/SpectrumRiddle.h"
#include "game/world/places/spectrum/SpectrumStoneInfoPanel.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "game/world/worldmap/SystemGrowsModule.h"
#include "tables/cave_content_def.h"
#include "tables/drop_def.h"
#include "tables/game_para.h"
#include "tables/instance_chapter_def.h"
#include "tables/monster_grow.h"

#include "tables/instance_variation_def.h"
#include "tables/novice_benefits_def.h"
#include "tables/system_mall_function_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/Online.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/UnseenScreen.h"
#include "tests/game/world/places/AtPlaces.h"
#include <algorithm>
#include <functional>

#include <gmock/gmock.h>

namespace {

TEST_F(AtPlaces, FromAfarTheMainButtonOnlySetsOut) {
	struct Case {
		std::string panel, button;
		int place;
		// For panels that serve several places and must be told which one; it runs once the panel
		// is open.
		std::function<void()> fill;
	};
	// The places to walk to have negative numbers, and a boss has its own with the sign turned:
	// 1013 is reached as -1013.
	const Case cases[] = {
	    {"TrackerPanel", "Button", -1},
	    {"EnergyLockPanel", "Button", -3, [] { EnergyLockPanel::Me->Init(2); }},
	    {"DigitalConsolePanel", "1/Button", -4},
	    {"BridgePanel", "Button", -5},
	    {"TurtlesPanel", "Button", -8, [] { TurtlesPanel::Me->Init(3); }},
	    {"AltarsPanel", "Button", -10},
	    {"ResourceMonsterPanel", "Monsters/1/Fight", -11},
	    {"ResourceMapPanel", "Right/Go", -12},
	    {"PurifierPanel", "1/True", -14},
	    {"SpectrumStoneInfoPanel", "True", -17, [] { SpectrumStoneInfoPanel::Me->Init(2); }},
	    {"SudokuPanel", "1/True", -19},
	    {"IntoLockStrengthPanel", "True", -21, [] { IntoLockStrengthPanel::Me->Init(2); }},
	    {"EnergyStonePanel", "True", -28, [] { EnergyStonePanel::Me->Init(3); }},
	    {"BossInfoPanel", "Button", -1013, [] { BossInfoPanel::Me->Init(1013); }},
	};
	for (int material = 10000; material <= 10028; material++) Give(material, 50);
	for (const Case &each : cases) {
		// Being put back at 1001 wipes out the destination of the round before, so a button that
		// does nothing cannot pass.
		StandAt(1001);
		LoadPanel::AddPanel(each.panel);
		if (each.fill) each.fill();
		EXPECT_EQ(Read(each.panel + "/" + each.button + "/Text"), Word(167)) << each.panel;
		Tap(each.panel + "/" + each.button);
		EXPECT_EQ(WorldRecords::Whereabouts().DestinationID, each.place);
		EXPECT_FALSE(IsOpen(each.panel.c_str())) << each.panel;
	}
	// 29 materials of 50 each make 1450, and they must all be left: setting out spends nothing.
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Material), 29 * 50);
}

TEST_F(AtPlaces, ADeskLosesNoPiecesToAWrongTry) {
	const std::string desk = "DigitalConsolePanel/1/Materials/1/";
	int piece = ConsoleRiddle::GetDesk(1).piece.id;
	Progress().PocketWatch_Hour = 23;
	Give(piece, 12);
	StandAt(Places::Console);
	LoadPanel::AddPanel("DigitalConsolePanel");
	// The desk takes ten at most. The eleventh tap is refused, and 12 - 10 leaves 2 with the hero;
	// the long press below hands all ten back.
	Tap(desk + "Piece", 11);
	EXPECT_EQ(Toast(), Word(275));
	EXPECT_EQ(Owned(piece), 2);
	Do("hold " + desk + "Piece 1");
	EXPECT_EQ(Owned(piece), 12);

	Tap(desk + "Piece", 4);
	StandAt(1001);
	Tap(desk + "Button");
	EXPECT_EQ(Read(desk + "Num"), "4") << "from afar the desk keeps them";
	StandAt(Places::Console);
	// Four is a wrong number. At the desk the try fails and gives the four back, so 8 become 12
	// again.
	Tap(desk + "Button");
	EXPECT_EQ(Owned(piece), 12);

	Tap(desk + "Piece", 5);
	// Five is right. The second tap finds the desk already active and must neither judge nor take
	// anything again, so 12 - 5 stays at 7.
	Tap(desk + "Button", 2);
	EXPECT_TRUE(Progress().IsActivateDigitalDesk_1);
	EXPECT_EQ(Toast(), Word(281)) << "its number is no longer wrong";
	EXPECT_EQ(Owned(piece), 7);
}

TEST_F(AtPlaces, SunlightIsOfTheHourOfTheTap) {
	constexpr int Hour = 3600;
	// Light can be had from 8:00 up to, but not including, 16:00. So 7:55 and 16:00 hold nothing,
	// 8:00 holds 8 and 15:55 holds 15.
	for (auto [time, held] : {std::pair{8 * Hour - 300, -1}, {16 * Hour, -1}, {8 * Hour, 8}, {16 * Hour - 300, 15}}) {
		Progress().CollectSunshine_Hour = -1;
		WorldTime() = time;
		LoadPanel::AddPanel("UltravioletCollectorPanel");
		Tap("UltravioletCollectorPanel/CollectBtn");
		// Outside those hours there may be no dialog to confirm, so the answer of this tap is
		// dropped and the record below decides.
		hand.Do("tap UltravioletCollectorPanel/SecondaryUI/True");
		game.Pass(5);
		EXPECT_EQ(Progress().CollectSunshine_Hour, held) << time;
		LoadPanel::ClearPanel();
	}
}

TEST_F(AtPlaces, SunlightIsKeptWhileTheFogIsAway) {
	Give({{PropType::Riddle, ConsoleRiddle::Collector, 1}});
	StandAt(Places::Console);
	// Makes the collected light the one that is wanted, so that the next call can drive the fog
	// away.
	Progress().CollectSunshine_Hour = Progress().Sunshine_Hour;
	ConsoleRiddle::UseSunlight();
	ASSERT_TRUE(Progress().IsDisperse);
	Progress().CollectSunshine_Hour = Progress().Sunshine_Hour;
	ConsoleRiddle::UseSunlight();
	// A second use finds no fog, so the light is not spent; it does its work once the fog is back.
	EXPECT_EQ(Progress().CollectSunshine_Hour, Progress().Sunshine_Hour);
	Progress().IsDisperse = false;
	ConsoleRiddle::UseSunlight();
	EXPECT_TRUE(Progress().IsDisperse);
}

TEST_F(AtPlaces, TheBridgeIsPaidWhenItsBarIsFull) {
	Costs stage = ConsoleRiddle::StageCosts();
	Give(stage);
	StandAt(Places::Bridge);
	Progress().IsDisperse = true;
	auto begin = [this] {
		LoadPanel::AddPanel("BridgePanel");
		Tap("BridgePanel/Button");
		// Three seconds leave the bar begun but not yet full, which both uses below rely on.
		game.Pass(3);
	};
	begin();
	MainApp::Me->SaveFile(true);
	Do("wait 0.1");
	game.Restart();
	Do("resume");
	LoadPanel::ClearPanel();
	EXPECT_TRUE(stage.AreMet()) << "a kill during the bar costs nothing";
	EXPECT_EQ(Progress().BridgeLv, 0);

	StandAt(Places::Bridge);
	begin();
	// Three seconds before and three unseen ones make six, enough to fill a bar that ran on
	// unseen. The two seconds after this object is gone make five seen ones, and those do fill it.
	auto still = std::make_unique<UnseenScreen>();
	game.Pass(3);
	EXPECT_EQ(Progress().BridgeLv, 0) << "the bar stands still with the world";
	still = nullptr;
	game.Pass(2);
	EXPECT_EQ(Progress().BridgeLv, 1);
	EXPECT_EQ(Owned(stage[0].id), 0);
	// The finished stage has also used up the clear sky that was set at the start.
	EXPECT_FALSE(Progress().IsDisperse);
	EXPECT_EQ(Read("BridgePanel/FinishDesc"), Word(309));
	LoadPanel::ClearPanel();

	Progress().BridgeLv = Progress().MaxBridgeLv;
	StandAt(1001);
	LoadPanel::AddPanel("BridgePanel");
	Tap("BridgePanel/Button");
	EXPECT_EQ(WorldRecords::Whereabouts().DestinationID, 1001) << "nobody walks to a whole bridge for an \"OK\"";
}

TEST_F(AtPlaces, AltarAmountsAndTurtlesKeepTheirRules) {
	for (int draw = 0; draw < 50; draw++) {
		PlayerTipsModule::InitSummonMaterialNum();
		Costs offering = PlayerTipsModule::Offering();
		// One of the first, and nine shared among the other four with at most three of each, for
		// instance 3, 3, 2 and 1.
		EXPECT_EQ(offering[0].count, 1);
		EXPECT_EQ(offering[1].count + offering[2].count + offering[3].count + offering[4].count, 9);
		EXPECT_LE(std::ranges::max(offering, {}, &Cost::count).count, 3);
	}
	// 10057 is left out. It is the third of its row and so belongs to colour index 2, whose honest
	// turtle is 1001 + 2 = 1003; that one has to turn up each day.
	for (int scute : {10055, 10056, 10058, 10059}) Give(scute, 3);
	for (int day = 0; day < 50; day++) {
		// A dead turtle among them shows that the update really draws the list anew.
		Progress().TurtlesList[0].Turtles_IsDead = true;
		PlayerTipsModule::UpdateTurtlesInfo();
		int honest = 0, green = 0;
		for (const TurtlesInfo &turtle : Progress().TurtlesList) {
			// An honest turtle speaks of its own colour. With colour 2 it is 1003 if honest and
			// 1006 + 2 = 1008 if not.
			bool isHonest = turtle.Turtles_ColorIndex == turtle.Turtles_TalkIndex;
			EXPECT_EQ(turtle.Turtles_ID, (isHonest ? 1001 : 1006) + turtle.Turtles_ColorIndex);
			EXPECT_FALSE(turtle.Turtles_IsDead);
			honest += isHonest;
			green += turtle.Turtles_ID == 1003;
		}
		EXPECT_GE(honest, 2);
		EXPECT_GE(green, 1) << "the one colour that is lacking";
	}
}

TEST_F(AtPlaces, OddSetUpsAreDrawnAnewAndGoodOnesStay) {
	// Each of these breaks a rule of its own: three digits for eight, a tab beyond 12, one piece
	// for seventeen, hints that add up to 9 and 243, three turtles for four, and a material of 0.
	Progress().codeDoorInfo = {.FixCode = {1, 2, 3}, .GetCodeTimes = 7};
	Progress().spectrumInfo.TabID = 99;
	Progress().jigsawInfo = {.MapID = 2, .DebrisList = {201}};
	Progress().sudokuInfo.HintNumList = {3, 3, 3, 81, 81, 81};
	Progress().TurtlesList.resize(3);
	Progress().SummonMaterial_4_num = 0;
	// A set-up may be put right on entering the world or when its screen opens, so a visit does
	// both before it gathers the state into one text for comparison.
	auto visit = [] {
		EnterGameModule::ContinueGame(false);
		for (const char *panel : {"CodeDoorPanel", "JigsawPanel", "SudokuPanel"}) LoadPanel::AddPanel(panel);
		Open<SpectrumStoneInfoPanel>()->Init(0);
		LoadPanel::ClearPanel();
		const ExplorationSchedule &p = Progress();
		return SavedText(p.codeDoorInfo) + SavedText(p.spectrumInfo) + SavedText(p.jigsawInfo) +
		       SavedText(p.sudokuInfo) + SavedText(p.TurtlesList.back());
	};
	std::string drawn = visit();
	EXPECT_EQ(Progress().codeDoorInfo.FixCode.size(), 8u);
	EXPECT_EQ(Progress().codeDoorInfo.GetCodeTimes, 0);
	EXPECT_LE(Progress().spectrumInfo.TabID, 12);
	EXPECT_EQ(Progress().jigsawInfo.DebrisList.size(), 17u);
	auto &hints = Progress().sudokuInfo.HintNumList;
	EXPECT_EQ(hints[0] + hints[1] + hints[2], hints[3] + hints[4] + hints[5]);
	EXPECT_EQ(Progress().TurtlesList.size(), 4u);
	EXPECT_GT(Progress().SummonMaterial_4_num, 0);
	// The second visit finds everything in order and must leave it alone, or the hero would lose a
	// riddle he has begun.
	EXPECT_EQ(visit(), drawn);
}

TEST_F(AtPlaces, PiecesSnapSwapAndLeaveTheBoard) {
	JigsawInfo &jigsaw = Progress().jigsawInfo = {.MapID = 1, .DebrisList = {101, 102, 103}};
	// A piece dropped 127 above the centre of a slot misses it, and at 126 it snaps in, so the two
	// drops below mark the border from both sides.
	Vec2 first = JigsawRiddle::SlotCentre(0), above = first + Vec2{0, 127};
	JigsawRiddle::Drop(JigsawRiddle::FromList, 0, above);
	EXPECT_EQ(jigsaw.JigsawSchedule[0], 0);
	JigsawRiddle::Drop(JigsawRiddle::FromList, 0, above - Vec2{0, 1});
	JigsawRiddle::Drop(JigsawRiddle::FromList, 1, JigsawRiddle::SlotCentre(4));
	// Slot 4 is already taken by 102, which has to give way to 103 and is not on the board at the
	// end.
	JigsawRiddle::Drop(JigsawRiddle::FromList, 2, JigsawRiddle::SlotCentre(4));
	// Dropped from the board onto a taken slot, the two pieces trade places: 103 goes to slot 0
	// and 101 to slot 4.
	JigsawRiddle::Drop(JigsawRiddle::FromBoard, 4, first);
	EXPECT_EQ(jigsaw.JigsawSchedule, (std::array{103, 0, 0, 0, 101, 0, 0, 0, 0}));
	// A piece let go beyond the reach of a slot leaves the board and does not spring back.
	JigsawRiddle::Drop(JigsawRiddle::FromBoard, 0, above);
	EXPECT_EQ(jigsaw.JigsawSchedule[0], 0);
}

TEST_F(AtPlaces, TheWholeCodeCanBeBoughtButNoDigitThatIsRight) {
	Give(DoorRiddles::DigitPrice().Times(7));
	StandAt(Places::CodeDoor);
	// The 4 and the 5 are right already, so six purchases complete the code, provided that each
	// goes to a wrong digit. Seven prices less six leave the one counted at the end.
	Progress().codeDoorInfo = {.FixCode = {1, 2, 3, 4, 5, 6, 7, 8}, .InputCode = {0, 0, 2, 4, 5, 0, 0, 0}};
	LoadPanel::AddPanel("CodeDoorPanel");
	Tap("CodeDoorPanel/1/True");
	for (int digit = 0; digit < 6; digit++) {
		Tap("CodeDoorPanel/2/GetCodeBtn");
		Tap("CodeDoorPanel/GetCodeUI/True");
	}
	// With the code complete, buying a digit, changing one and opening the door are each refused
	// with a text of their own.
	for (auto [button, refusal] : {std::pair{"GetCodeBtn", 886}, {"Code/7/Add", 885}, {"UnLockBtn", 191}}) {
		Tap(std::string("CodeDoorPanel/2/") + button);
		EXPECT_EQ(Toast(), Word(refusal));
	}
	EXPECT_EQ(DoorRiddles::DigitPrice().TimesMet(9), 1);
	EXPECT_FALSE(Progress().IsOpenCodeDoor);
}

TEST_F(AtPlaces, TheSpectrumRewardsItsLastStoneOnce) {
	constexpr int StarIron = 10133;
	// The number has to match exactly; one too many fails.
	EXPECT_FALSE(SpectrumRiddle::Try(3, SpectrumRiddle::Wanted(3).count + 1));
	// The stones are done in the order 3, 1, 2. The two star irons come with the last of them, and
	// trying stone 2 again still succeeds but pays nothing more.
	for (auto [stone, owned] : {std::pair{3, 0}, {1, 0}, {2, 2}, {2, 2}}) {
		EXPECT_TRUE(SpectrumRiddle::Try(stone, SpectrumRiddle::Wanted(stone).count));
		EXPECT_EQ(Owned(StarIron), owned);
	}
}

TEST_F(AtPlaces, IslandsWaitForTheirBossAndABoat) {
	// Opens the panel anew for each look, because Init chooses the text from the progress of that
	// moment. The records below build on one another, so the looks cannot change places.
	auto look = [](int island) {
		Open<Chapter2IslandPanel>()->Init(island);
		return Read("Chapter2IslandPanel/1/Desc");
	};
	Progress().KillBossID = {1013};
	EXPECT_EQ(look(Places::Island2), Word(952));
	EXPECT_EQ(look(Places::Island3), Word(952));
	// Boss 1013 opens the first island alone, and even there the button still answers with a
	// refusal.
	EXPECT_EQ(look(Places::Island1), Word(953));
	Tap("Chapter2IslandPanel/1/True");
	EXPECT_EQ(Toast(), Word(976));

	StandAt(Places::Island1);
	EXPECT_EQ(look(Places::Island1), Word(954));
	EXPECT_EQ(look(Places::Island1), Word(954)) << "the light is still to be looked into";
	Progress().IsFinishSpectrum = true;
	EXPECT_EQ(look(Places::Island1), Word(15740)) << "nothing else to do yet";
	PlayerData::Me->monsterCryptInfo->Lv = 30;
	// At this level the arrival hint answers in place of the island's own text, so what look
	// returns is dropped and the other panel is read.
	look(Places::Island1);
	EXPECT_EQ(Read("IslandArriveHintPanel/Content/Desc"), Word(1045));

	Progress().IsFinishEnergyDetectoin = true;
	EXPECT_EQ(look(Places::Island1), Word(11980)) << "there, and before he sets out";
	StandAt(Places::Bridge);
	EXPECT_EQ(look(Places::Island1), Word(11980));

	// With 1014 beaten too, the third island goes from 952 to 963.
	Progress().KillBossID = {1013, 1014};
	EXPECT_EQ(look(Places::Island3), Word(963));
	Progress().IsArriveIsland_2 = true;
	EXPECT_EQ(look(Places::Island3), Word(966)) << "he was there, and what is left stands on the map";
}

TEST_F(AtPlaces, TheDetectorMeasuresOnlyWhereTheHeroStands) {
	StandAt(Places::Island1);
	LoadPanel::AddPanel("EnergyDetectionPanel");
	// Long enough for points to appear, but recording by hand is still refused this early.
	game.Pass(43);
	Tap("EnergyDetectionPanel/True");
	EXPECT_EQ(Toast(), Word(1003));
	// He does not stand at this spot, so four seconds bring no point, and recording is refused
	// with another text than before.
	Tap("EnergyDetectionPanel/Left");
	game.Pass(4);
	Do("gone EnergyDetectionPanel/Point/1");
	Tap("EnergyDetectionPanel/True");
	EXPECT_EQ(Toast(), Word(1034));

	Tap("EnergyDetectionPanel/Right");
	Do("see EnergyDetectionPanel/Point/14"); // what he had begun has waited
	// 145 seconds are still too few for the record and seven more complete it, which catches the
	// moment from both sides. One spot measured does not finish the detection.
	game.Pass(145);
	EXPECT_TRUE(EnergyRiddle::Readings(1).empty());
	game.Pass(7);
	EXPECT_EQ(EnergyRiddle::Readings(1).size(), 16u) << "it records by itself after fifty readings";
	EXPECT_FALSE(Progress().IsFinishEnergyDetectoin);
}

TEST_F(AtPlaces, ATaskThatBeginsAfterItsStepIsStillDone) {
	Progress().PassSceneID = {1005};
	// Scene 1005 is passed before this call so that side task 51 is there for the lookup below.
	TaskbarModule::SideTipsTrigger();
	MainTaskInfo &task = *GameInfoData::Me->SideTaskDic["51"];
	// What one step records stays for the next. The bridge therefore goes from 1 to 3, and step
	// 10508 must still be running while it stands at 1.
	const std::pair<int, std::function<void()>> steps[] = {
	    {10503, [] { Progress().IsViewTrackerResult = true; }},
	    {10505, [] { Progress().KillBossID = {1000}; }},
	    {10507, [] { Progress().BridgeLv = 1; }},
	    {10508, [] { Progress().BridgeLv = 3; }},
	    {10509, [] { Progress().IsSummoningMutantLizardMan = true; }},
	};
	for (auto &[id, take] : steps) {
		task.TaskID = id;
		// The task is put straight onto the step and has to keep running for a second; a step that
		// counted as done before its deed would prove nothing.
		task.TaskState = MainTaskInfo::Runs;
		game.Pass(1);
		EXPECT_EQ(task.TaskState, MainTaskInfo::Runs) << id;
		take();
		game.Pass(1);
		EXPECT_EQ(task.TaskState, MainTaskInfo::Done) << id;
	}
}

TEST_F(AtPlaces, TheCryptGathersForSevenDaysAndPaysOnce) {
	// Storey 30 yields two of 10001 a minute. Seven days are 7 * 1440 = 10080 minutes, so 20160
	// are due.
	ChangedRows storeys(
	    CSV::cave_content_def::ms_table,
	    R"([{"id": 30, "handup_reward_type": [1], "handup_reward_id": [10001], "handup_reward_num": [2], "handup_rand_drop_id": 92501}])");
	PlayerData::Me->monsterCryptInfo->Lv = 30;
	// Without the network nothing is gathered, and the hint that says so is tapped away first.
	Network::Pretend(false);
	LoadPanel::AddPanel("MonsterCryptPanel");
	Tap("ShowHintInfoPanel/Button");
	EXPECT_FALSE(HangUpModule::IsGathering());
	Do("gone MonsterCryptPanel/Fight");
	Do("gone MonsterCryptPanel/Pet"); // nobody fights beside him

	Network::Pretend(true);
	// Ten days back, so that the limit of seven decides: 168 hours are shown and not 240.
	PlayerData::Me->monsterCryptInfo->LastGetRewardTime = AsText(TimeFormat::GetBeijingTimeStamp() - 10 * 86400);
	for (const char *hours : {"168", "0"}) {
		Tap("MonsterCryptPanel/HangUp");
		EXPECT_THAT(Read("HangUpPanel/Time"), testing::StartsWith(Word(831) + hours));
		// Read before True is tapped, because the reward is in hand as soon as the panel shows.
		// The second round expects the same amounts, since 0 hours have been added.
		EXPECT_EQ(Owned(10001), 2 * 10080);
		EXPECT_EQ(Owned(10133), 5 * 10080);
		Tap("HangUpPanel/True");
	}
}

TEST_F(AtPlaces, ResourceMonstersShowWhatAWinAndALossBring) {
	ChangedRows growth(CSV::game_para::ms_table, R"([{"id": 55, "para": 0.1}])");
	// The first two items take the whole span from 0 to 10000, the third just 0 to 1; the win list
	// below still names that one, with 0 beside it.
	ChangedRows drops(
	    CSV::drop_def::ms_table,
	    R"([{"id": 92523, "item_type": [1, 1, 1], "item_id": [10021, 10105, 10026], "min_item_num": [10, 1, 1],
			"max_item_num": [99, 1, 1], "min_rand_pos": [0, 0, 0], "max_rand_pos": [10000, 10000, 1]}])");
	StandAt(Places::ResourceMonsters);
	LoadPanel::AddPanel("ResourceMonsterPanel");
	ResourceMonsterInfo &third = *PlayerData::Me->ResourceMonsterInfoList.at(2);
	third.IsPass = true;
	// No fight is left, yet the lists have to be shown; the last tap meets the refusal.
	third.FightNum = 0;
	SystemGrowsModule::SystemGrows(SystemEnum::变异笔记, 3, 4);
	const std::string card = "ResourceMonsterPanel/Monsters/3/", list = "/List/Scroll View/Viewport/Content/";
	// An entry is named by type, id and amount. After the growth set above a win shows 15 of
	// 10021, where a loss shows 10, the least that the row allows.
	for (const std::string &entry : {"Win" + list + "1_10021_15", "Win" + list + "1_10105_1",
	                                 "Win" + list + "1_10026_0", "Lose" + list + "1_10021_10"})
		Do("see [" + card + entry + "]");
	// A loss brings no 10105 at all, so the star stands for any amount.
	Do("gone [" + card + "Lose" + list + "1_10105_*]");
	Tap(card + "Fight");
	EXPECT_EQ(Toast(), Word(1053));
}

TEST_F(AtPlaces, AResourceMapNeedsAnEntryAndTheSecondItsUnlock) {
	StandAt(Places::ResourceMaps);
	ResourceMapInfo &maps = *PlayerData::Me->resourceMapInfo;
	LoadPanel::AddPanel("ResourceMapPanel");
	// Opening the panel is enough to stamp the second map's time, though that map is still locked.
	EXPECT_EQ(maps.Map_2_UpdateTime, AsText(WorldTime()));
	// The two refusals have different reasons: the left map has no entry left, the right one is
	// not unlocked. With the flag set, the same tap leads straight into scene 10003, as he already
	// stands there.
	maps.Map_1_Num = 0;
	Tap("ResourceMapPanel/Left/Go");
	EXPECT_EQ(Toast(), Word(15501));
	Tap("ResourceMapPanel/Right/Go");
	EXPECT_EQ(Toast(), Word(1004));
	FileSaveData::Me->GProperty.functionAccess.IsUnLockRescoureMap = true;
	Tap("ResourceMapPanel/Right/Go");
	EXPECT_EQ(WorldRecords::Whereabouts().MapID, 10003);
}

TEST_F(AtPlaces, WhatIsLockedOffersItsUnlock) {
	// Both locks take their price from row 1150, so 6 has to appear on either panel.
	ChangedRows goods(CSV::system_mall_function_def::ms_table,
	                  R"([{"id": 1150, "name": "key", "desc": "opens", "price": 6}])");
	ChangedRows monsters(CSV::instance_variation_def::ms_table,
	                     R"([{"id": 4, "is_buy": 1, "mall_function_id": 1150}])");
	for (auto [panel, lock] : {std::pair<std::string, std::string>{"ResourceMapPanel", "/Right/Lock"},
	                           {"ResourceMonsterPanel", "/Monsters/4/Fight"}}) {
		LoadPanel::AddPanel(panel);
		Tap(panel + lock);
		EXPECT_EQ(Read(panel + "/TraitRaiseUI/Prices"), Word(422) + "6" + Word(446));
		EXPECT_THAT(Blemishes(Canvas::Node()->At(panel + "/TraitRaiseUI")), testing::IsEmpty());
		Tap(panel + "/TraitRaiseUI/True");
	}
	// Grants the unlock in place of a purchase. The panel is still open and must drop its lock by
	// itself.
	FileSaveData::Me->GProperty.functionAccess.UnLockResourceMonsterList = {4};
	Do("wait 0.1");
	Do("gone ResourceMonsterPanel/Monsters/4/Lock");

	Online::LogIn(game, 0); // or nothing is offered for money
	// Takes the first pack of the table, whichever it is, so the case does not depend on a fixed
	// id.
	int pack = CSV::novice_benefits_def::ms_table.begin()->id();
	Open<UsePropUnLockPanel>()->Init("a", "b", "c", nullptr, {.ID = 10000, .Type = 1, .Num = 2}, {}, pack);
	Do("see UsePropUnLockPanel/Content/Gift");
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("UsePropUnLockPanel")), testing::IsEmpty());
}

static void DieOut(const char *herd) {
	// A herd's number is kept in its teams and again in the herd itself, so both go to zero
	// together.
	for (RaceModelInfo &team : PlayerData::Me->RaceDic[herd]->RaceModelList) team.Num = 0;
	PlayerData::Me->RaceDic[herd]->Num = 0;
}

TEST_F(AtPlaces, AHerdTellsItsGrowthAndComesBackForDiamonds) {
	ChangedRows boars(
	    CSV::monster_grow::ms_table,
	    R"([{"id": 50101, "breed_probability": 200, "die_probability": 100, "breed_season_para": [1.5, 1.5, 1.5, 1.5], "die_season_para": [1, 1, 1, 1], "max_unit_num": 100, "reborn_cost_diamond": 7}])");
	Online::LogIn(game, 17);
	auto herd = PlayerData::Me->RaceDic["50101"];
	Open<RaceInfoPanel>()->Init(herd);
	// Of 40, 0.8 die, and 5 % of the remaining 39.2 are 1.96 born, so the growth is 1.96 - 0.8 =
	// 1.16. At 100 the herd has reached the limit of its row and does not grow.
	for (auto [size, growth] : {std::pair{40, "1.16"}, {100, "0.00"}}) { // 2 % die, 5 % of the others breed
		herd->Num = size;
		game.Pass(0.1);
		EXPECT_EQ(Read("RaceInfoPanel/Growth"), Word(169) + growth);
	}
	Do("see RaceInfoPanel/Hint");
	Open<RaceInfoPanel>()->Init(PlayerData::Me->RaceDic["50222"]);
	Do("gone RaceInfoPanel/Hint"); // there is one giant rabbit, once
	Open<RaceInfoPanel>()->Init(herd);
	// The herd is alive, so the button must not offer to buy it back.
	Tap("RaceInfoPanel/ReLive");
	Do("gone RaceInfoPanel/ReLiveUI");

	for (bool closesBeforeTheAnswer : {false, true}) {
		DieOut("50101");
		Open<RaceInfoPanel>()->Init(PlayerData::Me->RaceDic["50101"]);
		Tap("RaceInfoPanel/ReLive");
		// Clicks the button itself and not through the hand, so that the panel can be closed
		// before the answer arrives.
		Canvas::Node()->Child("RaceInfoPanel/ReLiveUI/True")->Get<Button>()->click();
		if (closesBeforeTheAnswer) LoadPanel::ClosePanel("RaceInfoPanel");
		game.Pass(0.2);
		int back = PlayerData::Me->RaceDic["50101"]->Num;
		EXPECT_GT(back, 0);
		// With the panel closed there is nothing to read, but the herd has to be back all the
		// same.
		if (closesBeforeTheAnswer) continue;
		Do("see RaceInfoPanel/Num " + AsText(back) + "/");
		Do("gone RaceInfoPanel/ReLiveUI");
	}
	// Two returns at 7 diamonds each leave 3 of the 17.
	EXPECT_EQ(Online::Diamonds(), 3);
}

TEST_F(AtPlaces, AHerdThatComesBackByItselfCostsNothing) {
	Online::LogIn(game, 17);
	DieOut("50101");
	Open<RaceInfoPanel>()->Init(PlayerData::Me->RaceDic["50101"]);
	Tap("RaceInfoPanel/ReLive");
	// The herd returns while the dialog is still open, so the click below has to close it without
	// taking diamonds.
	Monster::AddRace(50101);
	Canvas::Node()->Child("RaceInfoPanel/ReLiveUI/True")->Get<Button>()->click();
	Do("gone RaceInfoPanel/ReLiveUI");
	EXPECT_EQ(Online::Diamonds(), 17);

	DieOut("50101");
	// Holds the answer back for five seconds. The herd returns one second after the click, and the
	// six that follow let the answer come in, with all 17 diamonds still there.
	Online::Do("spoil /pay/consumeGoods late 5");
	Tap("RaceInfoPanel/ReLive");
	Canvas::Node()->Child("RaceInfoPanel/ReLiveUI/True")->Get<Button>()->click();
	game.Pass(1);
	Monster::AddRace(50101);
	game.Pass(6);
	EXPECT_EQ(Online::Diamonds(), 17) << "they came while he was paying";
}

TEST_F(AtPlaces, AChapterOpensOnceAlsoAcrossAKill) {
	auto tryToOpen = [this] {
		Open<ChapterOpenPanel>()->Init(2);
		// The help is opened and closed on the way, which must not disturb the opening that
		// follows.
		Tap("ChapterOpenPanel/HelpBtn");
		Do("see ShowHintInfoPanel/Desc 灯塔岬");
		Tap("ShowHintInfoPanel/Button");
		Tap("ChapterOpenPanel/Open");
	};
	MapJumpModule::MapJump(100, true);
	WorldTime() = 4 * 86400;
	game.Pass(1);
	LoadPanel::ClearPanel();
	// The days have passed but scene 1005 has not, so he is told why and is not asked to confirm.
	tryToOpen();
	Do("see \"" + Word(192) + "\"");
	Do("gone ChapterOpenPanel/ConfirmedPanel");
	Progress().PassSceneID = {1005};
	tryToOpen();
	Tap("ChapterOpenPanel/ConfirmedPanel/True");
	Do("see ChapterScenarioPanel/Title 第一章");
	// Saved when the opening is confirmed but its story not yet read, so the restart falls right
	// between the two.
	MainApp::Me->SaveFile(true);
	Do("wait 0.1");

	game.Restart();
	Do("resume");
	// The story starts over from its first page, while the opening it belongs to must not be
	// counted a second time.
	Do("see ChapterScenarioPanel/Title 第一章");
	Tap("ChapterScenarioPanel/Button");
	Do("see ChapterScenarioPanel/Title 第二章");
	Tap("ChapterScenarioPanel/Button");
	EXPECT_EQ(PlayerData::GetHero()->NowOpenChapterID, 2);
	EXPECT_EQ(FileSaveData::Me->GAchievement.OpenChapterNum, 2);
	// The end of the story has to release the hero, or he could do nothing else.
	EXPECT_EQ(WorldRecords::Whereabouts().state, PlayerState::None);
}

TEST_F(AtPlaces, OnlyFourConditionsOfAChapterCount) {
	// Two conditions by scene and three special ones make five. They are taken in that order, so
	// "e" is the one that falls away.
	ChangedRows chapters(
	    CSV::instance_chapter_def::ms_table,
	    R"([{"id": 2, "open_condition_instance_id": [1001, 1002], "open_condition_instance_desc": ["a", "b"], "open_condition_spe_id": [2, 3, 1], "open_condition_spe_desc": ["c", "d", "e"]}])");
	Progress().PassSceneID = {1002};
	Open<ChapterOpenPanel>()->Init(2);
	// An unmet condition is red and ends in text 545, a met one is plain and ends in 544. Scene
	// 1002 is passed and 1001 is not; "c" also shows how far it has come, 0 of 50.
	const std::string lines[] = {InRed("a" + Word(545)), "b" + Word(544), InRed("c" + Word(545) + "(0/50)"),
	                             "d" + Word(544)};
	for (int number = 1; const std::string &line : lines)
		EXPECT_EQ(Read("ChapterOpenPanel/OpenCondition/" + AsText(number++)), line);
	EXPECT_EQ(ChapterOpening::Conditions(*CSV::instance_chapter_def::Get(2)).size(), 4u);
}

TEST_F(AtPlaces, WhoIsLookedAtWakesUpAtNight) {
	constexpr int PackLeader = 53104, NightShiftDog = 13, Inactive = 807, Active = 806;
	const struct {
		std::function<void()> look;
		std::string panel, skill, button;
	} cases[] = {
	    {[] { Bosses::ShowAttributes(Monster::CreateMonster(PackLeader, 0, 1, false, false)); }, "MonsterInfoPanel",
	     "MonsterSkill/Scroll View/Viewport/Content/101", "Button"},
	    {[this] {
		     // The panel takes its monster from the level reached in the crypt, so this comes
		     // before it opens.
		     PlayerData::Me->monsterCryptInfo->Lv = NightShiftDog;
		     Do("open CryptMonsterInfoPanel");
	     },
	     "CryptMonsterInfoPanel", "MonsterInfo/SkillInfo/MonsterSkill/Scroll View/Viewport/Content/101", "Icon"},
	};
	for (auto &[look, panel, skill, button] : cases) {
		WorldTime() = 12 * 3600;
		PlayerData::GetWorldInfo()->TimeInterval = 1;
		look();
		std::string entry = panel + "/" + skill;
		Tap(entry + "/" + button);
		// The first round reads both texts at noon and then turns the clock to midnight under the
		// open panel. The second round thus shows that the entry and its detail are brought up to
		// date, and not just written on opening.
		for (int state : {Inactive, Active}) {
			game.Pass(0.5);
			EXPECT_EQ(Read(entry + "/IsEffect"), Word(state)) << panel;
			EXPECT_EQ(Read(panel + "/SkillInfo/Icon/Text"), Word(state)) << panel;
			WorldTime() = 0;
			PlayerData::GetWorldInfo()->TimeInterval = 0;
		}
		LoadPanel::ClosePanel(panel);
	}
}

TEST_F(AtPlaces, TheDiaryOpensOnlyPagesThatWereFound) {
	// Page 2 is found and page 3 is not, so the two taps below part ways.
	PlayerData::Me->VolumeIDList = {2};
	LoadPanel::AddPanel("DebrisPanel");
	Tap("DebrisPanel/Scroll View/Viewport/Content/1/3");
	EXPECT_EQ(Toast(), Word(203));
	Tap("DebrisPanel/Scroll View/Viewport/Content/1/2");
	Do("see DebrisInfoPanel 第九天");
	EXPECT_EQ(Read("DebrisInfoPanel/Hint"), Word(365));
	for (int page = 1; page <= 12; page++) DebrisInfoPanel::Me->Init(page, {});
	EXPECT_EQ(Read("DebrisInfoPanel/Hint"), "") << "nothing is still out there";
	LoadPanel::ClosePanel("DebrisInfoPanel");
	// Dragging across the pages turns the diary to the part titled （下）.
	Do("drag [DebrisPanel/Scroll View/Viewport/Content/1/3] [DebrisPanel/Scroll View/Viewport/Content/1/1]");
	Do("see DebrisPanel/SecondTitle （下）");
}

TEST_F(AtPlaces, PromptsCallBackOnlyWhenTheyShould) {
	int calls = 0;
	auto count = [&] { calls++; };
	// Away leaves without a call and Fight makes one, so the two visits add up to 1.
	for (const char *button : {"Away", "Fight"}) {
		Open<SpecialFightHintPanel>()->Init("a", "b", "c", "d", count);
		Tap(std::string("SpecialFightHintPanel/") + button);
	}
	EXPECT_EQ(calls, 1);

	Open<UsePropUnLockPanel>()->Init("a", "b", "c", nullptr, {.ID = 10000, .Type = 1, .Num = 2}, count, 0);
	// With 1 of 2 in hand the tap does nothing and the count stays at 1. With 2 of 2 it calls once
	// and takes both.
	for (int expected : {1, 2}) {
		Give(10000, 1);
		Do(Format("until \"{0}/2\" 1", expected)); // what comes meanwhile counts
		Tap("UsePropUnLockPanel/Content/Button");
		EXPECT_EQ(calls, expected);
	}
	EXPECT_EQ(Owned(10000), 0);

	// Lasts to the end of the case, so the paper has to close and call back while the world stands
	// still.
	UnseenScreen still;
	for (bool forceQuit : {false, true}) {
		Open<SmallPaperPanel>()->Init("a", count, forceQuit);
		Tap("SmallPaperPanel/Ret");
		// forceQuit adds as 0 or 1: without it the count stays at 2, with it the tap on Ret makes
		// 3.
		EXPECT_EQ(calls, 2 + forceQuit);
	}
}

} // namespace
