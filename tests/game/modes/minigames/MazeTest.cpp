/*
 * Checks the maze generator on its own, then whole mazes played through their panels. The fixture
 * lays a corridor of one row into the maze table, opens the panel for it and walks the hero by
 * script commands. The tests put doors, events, fights or elements into single cells and look at
 * where he stands afterwards. What a visit leaves behind is kept outside the panel, so several
 * tests close and reopen it to see what lasts. The counter in the fixture tells whether the exit
 * was really passed.
 */
#include "game/modes/minigames/maze/Maze.h"
#include "engine/ui/Image.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/items/BackpackModule.h"
#include "game/modes/exploration/LavaRelicManager.h"
#include "game/modes/minigames/MazePanel.h"
#include "game/modes/minigames/RandomMazePanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/Hero.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/drop_def.h"
#include "tables/maze_def.h"
#include "tables/maze_random_def.h"
#include "tables/survive_instance_event.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/world/scenes/OnTheMaps.h"

#include <gmock/gmock.h>

using Generator = ::Maze::Maze;
using namespace ::Maze;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The rooms share the parity of the start {1, 4}: ten odd columns by the four even rows 2 to 8
// make 40. Joining them without a loop takes 39 more cells, and the end {19, 10} in the outermost
// row adds one, 80 in all.
TEST(MazeGenerator, RoomsAreEnteredOnceAndLieTwoCellsApart) {
	for (int seed = 0; seed < 50; seed++) {
		Random::Seed(seed);
		Generator maze(21, 11, {1, 4}, {19, 10});
		EXPECT_EQ(maze.PathPoints().size(), 40u);
		EXPECT_EQ(maze.PathPoints()[0], (Coordinate{1, 4}));
		int open = 0;
		for (int x = 0; x < 21; x++)
			for (int y = 0; y < 11; y++) open += maze.IsOpen({x, y});
		EXPECT_EQ(open, 40 + 39 + 1) << "rooms, what joins them, and the end at the edge";
		for (Coordinate room : maze.PathPoints()) EXPECT_TRUE(room.x % 2 == 1 && room.y % 2 == 0);
	}
}

// Rooms at odd places in 15 by 15 are 7 * 7 = 49, and 48 joins make it 97. The end {12, 13} lies
// between two rooms, so it is either one of the joins already or the 98th cell. An average below
// 80 means that cells were closed again.
TEST(MazeGenerator, ClosesWhatNobodyNeedsBetweenStartAndEnd) {
	Random::Seed(1);
	int open = 0;
	for (int i = 0; i < 20; i++) {
		Generator maze(15, 15, {1, 1}, {12, 13});
		EXPECT_TRUE(maze.IsOpen({1, 1}) && maze.IsOpen({12, 13}));
		for (int x = 0; x < 15; x++)
			for (int y = 0; y < 15; y++) open += maze.IsOpen({x, y});
	}
	EXPECT_LT(open / 20, 80) << "of 97 or 98";
}

/// A corridor of seven cells, with whatever a test puts into it.
class MazeTest : public OnTheMaps {
protected:
	int finished = 0;

	void SetUp() override {
		OnTheMaps::SetUp();
		Enter(1006);
		game.Pass(0.7);
		Tidy();
	}
	// Both strings are pasted into the row as they are, so each must list seven values, one for
	// each column. Among the types 2 is where he starts, 3 the exit and 6 a door.
	void Open(int id, const std::string &types, const std::string &paras) {
		rows.emplace(CSV::maze_def::ms_table,
		             Format(R"([{"id": {0}, "column": 7, "row": 1, "box_column": [0, 1, 2, 3, 4, 5, 6],
			"box_row": [0, 0, 0, 0, 0, 0, 0], "box_type": [{1}], "box_para": [{2}],
			"box_event_isshow": [1, 1, 1, 1, 1, 1, 1], "wall_res_id": 1, "res_id": 1}])",
		                    id, types, paras));
		Reopen(id);
	}
	// Begins a new visit with the table as it stands. The counter is not set back, so it adds up
	// over all visits of one test.
	void Reopen(int id) {
		LoadPanel::ClosePanel("MazePanel");
		game.Pass(0.1);
		::Open<MazePanel>()->Init(id, [this] { finished++; });
	}
	void GoTo(int column) { hand.Do(Format("maze MazePanel {0} 0", column)); } // a closed door throws one back
	static Coordinate Here() { return MazePanel::Me->GetLocation(); }
	std::optional<ChangedRows> rows;
};

TEST_F(MazeTest, DoorsOpenToOneSideAndStayOpenForGoodOrForTheVisit) {
	for (int id : {1, 2}) {
		// The door in column 2 has the parameter 4 and refuses whoever comes from the left, so he
		// stays in column 1.
		Open(id, "0, 2, 6, 6, 0, 0, 3", "0, 0, 4, 3, 0, 0, 0");
		GoTo(2);
		EXPECT_EQ(Here(), (Coordinate{1, 0})) << "this one opens from the right";
		rows.reset();
		Open(id, "0, 2, 6, 0, 6, 0, 3", "0, 0, 3, 0, 5, 0, 0");
		GoTo(2);
		// Neither closing the question nor answering another one in the same panel may open the
		// door. He must still stand in column 1, and the next try has to ask afresh.
		Do("gone SmallHintPanel/Ret"); // he has to say whether he goes on
		::Open<SmallHintPanel>()->Init("", "A call", {}); // takes the dialog over
		Do("wait 0.3");
		Do("tap SmallHintPanel/True");
		Do("tap SmallHintPanel/False");
		EXPECT_EQ(Here(), (Coordinate{1, 0}));
		GoTo(2);
		Do("tap SmallHintPanel/True");
		EXPECT_EQ(Here(), (Coordinate{2, 0}));
		GoTo(3);
		GoTo(4);
		EXPECT_EQ(Here(), (Coordinate{4, 0})) << "it swings, and asks nothing";
		Reopen(id);
		EXPECT_EQ(MazePanel::Me->Box({2, 0})->BoxType, id == 1 ? Door : Floor) << "the relic closes it again";
		rows.reset();
	}
	// Opened doors are noted by column and row. The door in column 2 left one entry, from maze 2;
	// the swinging one in column 4 left none.
	EXPECT_THAT(ChapterIIOptimizationData::Instance->FinishEvents, ElementsAre("2_0"));
	auto &noted = NewMap_2::LavaMap::LavaRelicManager::Instance->GetLavaRelic(2)->FinishEvents;
	EXPECT_THAT(noted, IsEmpty());
	// An entry in the relic's own list has to count too, so maze 1 now shows floor where its door
	// was.
	noted.push_back("2_0"); // as an older version did
	Open(1, "0, 2, 6, 0, 6, 0, 3", "0, 0, 3, 0, 5, 0, 0");
	EXPECT_EQ(MazePanel::Me->Box({2, 0})->BoxType, Floor);
}

TEST_F(MazeTest, TheHeroHimselfStandsInIt) {
	Open(1, "2, 0, 0, 0, 0, 0, 3", "0, 0, 0, 0, 0, 0, 0");
	auto hero = MazePanel::Me->node->Find<Image>("Content/Scroll View/Viewport/Content/Box/Player");
	EXPECT_EQ(hero->sprite, SkinInfo::FightingPicture());
	EXPECT_GT(hero->node->Size().x, 100) << "a cell is 129 wide";
}

// The grid is 6 by 1, so {7, 0}, {-1, 0} and {0, 9} fall outside it. What remains is the start at
// {0, 0} with the exit beside it, and one step finishes the maze.
TEST_F(MazeTest, CellsOutsideTheGridAreLeftOut) {
	ChangedRows odd(CSV::maze_def::ms_table, R"([{"id": 1, "column": 6, "row": 1, "box_column": [0, 1, 7, -1, 0],
		"box_row": [0, 0, 0, 0, 9], "box_type": [2, 3, 1, 1, 1], "box_para": [0, 0, 0, 0, 0],
		"box_event_isshow": [1, 1, 1, 1, 1]}])");
	Reopen(1);
	GoTo(1);
	EXPECT_EQ(finished, 1);
}

TEST_F(MazeTest, WhatAnEventGivesNearHomeGoesIntoTheBackpackOnce) {
	constexpr int Sulphur = 10019;
	// Equal bounds fix the drop at three, so the sum expected below does not hang on chance.
	ChangedRows drops(CSV::drop_def::ms_table, R"([{"id": 712061, "min_item_num": [3], "max_item_num": [3]}])");
	Open(1, "0, 2, 4, 0, 0, 0, 3", "0, 0, 712311, 0, 0, 0, 0");
	int before = BackpackModule::GetPropNum(PropType::Material, Sulphur);
	GoTo(2);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Material, Sulphur), before + 3);
	LoadPanel::ClosePanel("ShowRewardPanel");
	// The second visit crosses the same cell: the event is spent, shows no reward and no longer
	// stops him on his way to the exit.
	Reopen(1);
	GoTo(2);
	EXPECT_FALSE(IsOpen("ShowRewardPanel"));
	EXPECT_EQ(finished, 0);
	GoTo(6);
	EXPECT_EQ(finished, 1);
	EXPECT_FALSE(IsOpen("MazePanel"));
}

TEST_F(MazeTest, AFightAtTheExitDecidesWhetherOneComesOut) {
	constexpr int Crabs = 701504;
	Open(1, "0, 2, 0, 0, 0, 0, 3", Format("0, 0, 0, 0, 0, 0, {0}", Crabs));
	// The lost fight comes first, because the raised attributes stay with the hero. Losing leaves
	// the panel open and the counter at 0; winning closes the panel and counts 1.
	for (bool wins : {false, true}) {
		for (int attribute : {1, 4, 5, 6, 7, 8})
			if (wins) Hero::ChangeAttrib(attribute, 5000);
		GoTo(5);
		GoTo(6);
		Do("tap AutumnSquarePanel/FightBtn");
		Do("until NewFightPanel");
		Do("until *SettlePanel 300");
		game.Pass(1);
		EXPECT_EQ(finished, int(wins));
		EXPECT_EQ(IsOpen("MazePanel"), !wins);
		Tidy();
		if (!wins) Reopen(1);
	}
}

TEST_F(MazeTest, WhoeverTurnsAwayFromAFightStandsBeforeItAgain) {
	constexpr int Crabs = 701504;
	Open(1, "0, 2, 0, 4, 0, 0, 3", Format("0, 0, 0, {0}, 0, 0, 0", Crabs));
	// Twice, since turning away must neither use up the fight nor let him through: each time he is
	// back in column 2, one cell before it.
	for (int times = 0; times < 2; times++) {
		GoTo(3);
		Do("tap AutumnSquarePanel/Ret");
		EXPECT_EQ(Here(), (Coordinate{2, 0}));
	}
	GoTo(3);
	Do("tap AutumnSquarePanel/FightBtn");
	Do("until NewFightPanel");
	Do("tap NewFightPanel/Ret");
	EXPECT_EQ(Here(), (Coordinate{2, 0})) << "nobody runs past whoever he has run from";
}

TEST_F(MazeTest, AnElementHasAStateForEachMaze) {
	Open(2, "0, 2, 5, 0, 0, 0, 3", "0, 0, 712013, 0, 0, 0, 0");
	GoTo(2);
	Do("tap MapWidgetPanel_7/Button");
	Do("until ShowRewardPanel");
	LoadPanel::ClosePanel("ShowRewardPanel");
	game.Pass(0.5);
	// The same element is used in maze 2 and untouched in maze 1, so its state hangs on the maze
	// as well as on the element.
	EXPECT_TRUE(MapInfoModule::GetMazeWidgetNature(2, 712013)->IsUse());
	EXPECT_FALSE(MapInfoModule::GetMazeWidgetNature(1, 712013)->IsUse());
	EXPECT_FALSE(At("MazePanel/Content/Scroll View/Viewport/Content/Box/2_0/Utiltem")->Visible());
	GoTo(1);
	GoTo(2);
	EXPECT_FALSE(IsOpen("MapWidgetPanel_7"));
}

TEST_F(MazeTest, TheHedgeOnTheMapIsLeftOnceByItsExit) {
	constexpr int Hedge = 712003;
	Do("touch 712003");
	Do("tap MapWidgetJumpPanel/Button");
	Do("tap MazePanel/Content/Ret");
	EXPECT_FALSE(MapInfoModule::FindMapWidgetNature(Hedge)->IsUse()) << "it can be entered again";
	Do("touch 712003");
	Do("tap MapWidgetJumpPanel/Button");
	// Without a column and row the command makes for the exit, where he is asked whether he leaves
	// things behind. Refusing puts him back one step; agreeing closes the maze and uses up the
	// hedge.
	Do("maze MazePanel");
	Do("tap SmallHintPanel/False"); // four things lie in there
	EXPECT_EQ(Here(), (Coordinate{8, 9})) << "he stands before it again";
	Do("maze MazePanel");
	Do("tap SmallHintPanel/True");
	EXPECT_FALSE(IsOpen("MazePanel"));
	EXPECT_TRUE(MapInfoModule::FindMapWidgetNature(Hedge)->IsUse());
}

TEST_F(MazeTest, TheTablesOnTheMapsHaveLevelsOfTheirOwn) {
	// The first entry alone names the tuple type; the braced second one takes it from there.
	for (auto [scene, table, title] : {std::tuple(1009, 712001, "谁的手帕"), {1007, 712002, "坏了一半的桌子"}}) {
		Enter(scene);
		game.Pass(0.7);
		Tidy();
		Do(Format("touch {0}", table));
		EXPECT_EQ(Read("ThreeConsumerGamePanel/GameStateHintUI/Title"), title);
		LoadPanel::ClosePanel("ThreeConsumerGamePanel");
	}
}

TEST_F(MazeTest, ARandomMazeForgetsItsEventsAndNeverHidesTheStart) {
	ChangedRows crowded(CSV::maze_random_def::ms_table, R"([{"id": 712001, "column": 5, "row": 7,
		"box_event": [712301, 712301, 712301, 712301, 712301, 712301, 712301, 712301],
		"box_event_isshow": [1, 1, 1, 1, 1, 1, 1, 1]}])");
	std::string heard;
	// Layouts are drawn at random, so five of them are tried, with eight events crowded into a
	// small grid. An event laid over the start would show as another type of box.
	for (int i = 0; i < 5; i++) {
		::Open<RandomMazePanel>()->Init(
		    712001, 60, [&] { heard += "won "; }, [&] { heard += "lost "; });
		EXPECT_EQ(RandomMazePanel::Me->Box(RandomMazePanel::Me->GetLocation())->BoxType, Start);
		Do("maze RandomMazePanel");
		game.Pass(0.1);
	}
	EXPECT_EQ(heard, "won won won won won ");
	EXPECT_THAT(NewMap_2::LavaMap::LavaRelicManager::Instance->GetLavaRelic(2)->FinishEvents, IsEmpty());
}

} // namespace
