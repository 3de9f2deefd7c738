/*
 * Plays short stories through HintPlotPanel and NpcTalkPanel and checks which line shows, where
 * the picture goes, when the callback runs and what certain stories leave in the save. A test puts
 * its own rows into the plot table or takes plots from it as they are, opens the panel with Tell,
 * and taps the background from line to line. A tap made right after a line appears does not count,
 * hence the waits of 0.6 seconds before taps.
 */
#include "game/tasks/plots/HintPlotPanel.h"
#include "engine/ui/Layouts.h"
#include "game/app/text/DescFormat.h"
#include "game/items/BackpackModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/plots/NpcTalkPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/part_respond_event_def.h"
#include "tables/plot_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

namespace {

class HintPlotPanelTest : public PlayingTest {
protected:
	// The panel has to be added before Init, because Init is reached through Me. The type decides
	// what the end of the story records, which the last test relies on.
	void Tell(int plot, HintPlotType type = HintPlotType::其他) {
		LoadPanel::AddPanel("HintPlotPanel");
		HintPlotPanel::Me->Init(plot, 0, type);
	}
	void Tap() { Do("tap HintPlotPanel/BG"); }
};

} // namespace

TEST_F(HintPlotPanelTest, TellsLineByLine) {
	// Each row takes another part of the panel. Icon 10000 with a name fills node 1 and its Desc,
	// a row without an icon fills node 2, icon 10001 uses Desc2 of node 1, and a row with only a
	// picture shows node 3. The part used before has to disappear.
	ChangedRows lines(CSV::plot_def::ms_table, R"([
		{"id": 901, "plot_id": 9, "words": "Hello.", "icon_id": 10000, "icon_name": "You"},
		{"id": 902, "plot_id": 9, "words": "Nobody answers."},
		{"id": 903, "plot_id": 9, "words": "Hm.", "icon_id": 10001},
		{"id": 904, "plot_id": 9, "res_id": 10001}])");
	PlayerData::GetHero()->ID = 2;
	Tell(9);
	Do("tap HintPlotPanel/BG"); // too soon
	Do("is HintPlotPanel/1/Name You");
	Do("is HintPlotPanel/1/Desc Hello.");
	TakePicture("plot-speaker");
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("HintPlotPanel")), testing::IsEmpty());
	Tap();
	Do("gone HintPlotPanel/1");
	Do("is HintPlotPanel/2/Desc Nobody answers.");
	TakePicture("plot-line");
	Tap();
	Do("is HintPlotPanel/1/Desc2 Hm.");
	Tap();
	Do("gone HintPlotPanel/1");
	Do("see HintPlotPanel/3/Icon");
	Tap();
	EXPECT_FALSE(IsOpen("HintPlotPanel"));
}

TEST_F(HintPlotPanelTest, ItsCallbackClosesIt) {
	int called = 0;
	Tell(2018);
	// The panel must still be open when the callback runs, since the callback itself calls OnClose
	// on it.
	HintPlotPanel::Me->SetCallBack([&] {
		EXPECT_TRUE(IsOpen("HintPlotPanel"));
		called++;
		HintPlotPanel::Me->OnClose();
	});
	Do("wait 0.6");
	Tap();
	EXPECT_EQ(called, 1);
	EXPECT_FALSE(IsOpen("HintPlotPanel"));
}

TEST_F(HintPlotPanelTest, PicturesFlyAndTheStoryGoesOn) {
	// The first row has a target its picture can fly to. The other two aim at screens that are not
	// open, so their taps must lead straight on to the next line or to the end.
	ChangedRows lines(CSV::plot_def::ms_table, R"([
		{"id": 901, "plot_id": 9, "words": "Up!", "res_id": 1, "ani_type": 1, "ani_para1": 3, "ani_para2": 300},
		{"id": 902, "plot_id": 9, "words": "And to the map.", "res_id": 1, "ani_type": 1, "ani_para1": 1},
		{"id": 903, "plot_id": 9, "words": "And to the bag.", "res_id": 1, "ani_type": 5, "ani_para1": 2}])");
	int called = 0;
	Tell(9);
	HintPlotPanel::Me->SetCallBack([&] {
		called++;
		HintPlotPanel::Me->OnClose();
	});
	Do("wait 0.6");
	Tap();
	EXPECT_FALSE(IsOpen("HintPlotPanel"));
	NodeRef picture = LoadPanel::GetPanelTrans("MainTaskAnimation")->At("Image");
	float start = picture->LocalPos().x;
	// The flight is looked at midway: after half a second the picture is more than 50 units to the
	// right and below 0.8 of its size. After 2.1 seconds in all, the hint panel is back with the
	// second line.
	game.Pass(0.5);
	EXPECT_GT(picture->LocalPos().x, start + 50);
	EXPECT_LT(picture->scale.x, 0.8f);
	game.Pass(1.6);
	Do("is HintPlotPanel/2/Desc And to the map.");
	// There is no map now, nor a bag.
	Do("wait 0.6");
	Tap();
	Do("is HintPlotPanel/2/Desc And to the bag.");
	Do("wait 0.6");
	EXPECT_EQ(called, 0);
	Tap();
	EXPECT_EQ(called, 1);
	EXPECT_FALSE(IsOpen("HintPlotPanel") || IsOpen("MainTaskAnimation"));
}

TEST_F(HintPlotPanelTest, PeopleOnMapsKnowTheMainTask) {
	// The three conditions are read by column: condition 1 with task 7 leads to plot 2018,
	// condition 18 with task 7 to plot 2024, and condition 18 with task 8 to plot 2002.
	ChangedRows people(CSV::part_respond_event_def::ms_table, R"([{"id": 901, "disp_condition": [1, 18, 18],
		"disp_condition_para1": [7, 7, 8], "disp_condition_para2": [0, 0, 0], "disp_condition_para3": [2018, 2024, 2002],
		"disp_condition_para4": [0, 0, 0], "disp_condition_para5": [0, 0, 0]}])");
	for (auto [task, words] : {std::pair(7, 202401), std::pair(8, 200201), std::pair(9, 201801)}) {
		PlayerData::Me->mainTaskInfo->TaskID = task;
		LoadPanel::AddPanel("NpcTalkPanel");
		NpcTalkPanel::Me->Init(901);
		Do("is NpcTalkPanel/1/Desc " + DescFormat::GetDesc(CSV::plot_def::Get(words)->words()));
		LoadPanel::ClosePanel("NpcTalkPanel");
	}
	int called = 0;
	LoadPanel::AddPanel("NpcTalkPanel");
	NpcTalkPanel::Me->InitByPlotID(2024, [&] { called++; });
	Do("tap NpcTalkPanel/BG");
	EXPECT_EQ(called, 0);
	Do("tap NpcTalkPanel/BG");
	EXPECT_EQ(called, 1);
	EXPECT_FALSE(IsOpen("NpcTalkPanel"));
}

TEST_F(HintPlotPanelTest, ANewStoryTakesThePlaceOfTheOneThatIsOpen) {
	// The second Init comes while the first story is still on its first line, and nothing of plot
	// 2018 may remain in view.
	Tell(2018);
	Tell(2024);
	Do("is HintPlotPanel/1/Desc " + DescFormat::GetDesc(CSV::plot_def::Get(202401)->words()));
}

TEST_F(HintPlotPanelTest, AStoryThatDoesNotExistEndsAtOnce) {
	// A plot without rows has to close the panel without a tap, or the player would face an empty
	// one.
	Tell(123456);
	EXPECT_FALSE(IsOpen("HintPlotPanel"));
}

TEST_F(HintPlotPanelTest, WhatFollowsDependsOnTheStory) {
	// Taps a story through to its end. The limit of 20 taps turns a story that never closes into a
	// failed expectation instead of an endless loop.
	auto hear = [&](int plot, HintPlotType type) {
		Tell(plot, type);
		for (int taps = 0; taps < 20 && IsOpen("HintPlotPanel"); taps++) {
			Do("wait 0.6");
			Tap();
		}
		EXPECT_FALSE(IsOpen("HintPlotPanel")) << plot;
	};
	// The fourth of the recordings gives something, once.
	for (int plot : {105, 106, 105, 107, 108, 108}) hear(plot, HintPlotType::科技迷城对话剧情);
	// Six tellings leave four entries: the second 105 and the second 108 are not added again, and
	// the order is that of the first hearing.
	EXPECT_THAT(GameInfoData::Me->technologySystem->LookTalkPlotList, testing::ElementsAre(105, 106, 107, 108));
	EXPECT_EQ(BackpackModule::GetPropNum(506, 12001), 1);

	hear(20032, HintPlotType::小狐狸剧情);
	hear(20034, HintPlotType::巨兔);
	const EventHappenTimes &events = *PlayerData::Me->eventHappenTimes;
	EXPECT_THAT(events.PlotPlayed, testing::ElementsAre(20032, 20034));
	EXPECT_THAT(events.PuzzelEventStart, testing::ElementsAre(3));

	// The number is set beforehand so that the handover shows: 77 moves to OldGuideID while 3100
	// takes its place in GuideID.
	PlayerData::Me->explorationSchedule->GuideID = 77;
	hear(21180, HintPlotType::车轮战);
	EXPECT_EQ(PlayerData::Me->explorationSchedule->GuideID, 3100);
	EXPECT_EQ(PlayerData::Me->explorationSchedule->OldGuideID, 77);
	EXPECT_TRUE(WheelBattle::WheelBattle::Instance->IsShowPlot);
	EXPECT_TRUE(IsOpen("GuidePanel"));
}
