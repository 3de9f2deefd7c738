/*
 * Checks the island's rules by calling the record and the static functions of its panels, without
 * opening a screen. SetUp makes a state for each element of the island, which entering the map
 * would otherwise have to do. A test sets fields of the record and belongings, calls a rule, and
 * then compares its answer with the use marks, the finish counts and the items owned. Refusals are
 * tested next to successes, several of them to show that they cost nothing.
 */
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/VolcanicIsland_MapWidgetPanel.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_DetonatorPanel.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_OakBarrel.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_Puzzle.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_SudokuPanel.h"
#include "game/units/Monster.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/islands/SudokuRiddle.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/moire_def.h"
#include "tables/part_respond_event_def.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

using Island = VolcanicIsland::VolcanicIsland;
using namespace VolcanicIsland;

namespace {

/// The rules of the island on its own rows, in a prepared game.
class IslandRules : public testing::Test {
protected:
	Game game;

	void SetUp() override {
		game.Begin("settled");
		// State dereferences what it finds without asking, so the entries have to exist before a
		// test touches one.
		for (auto &row : CSV::part_respond_event_def::ms_table)
			if (Island::IsScene(row.instance_id())) MapInfoModule::AddMapWidgetNature(row.id());
	}
	static Island &Record() { return *Island::Instance; }
	static MapWidgetNature &State(int element) { return *MapInfoModule::GetMapWidgetNature(element); }
	static int Owned(int type, int id) { return BackpackModule::GetPropNum(type, id); }
	static void Give(int type, int id, int count) { DropModule::AddDropProp(type, id, count, DropPropWay::其他); }
};

TEST_F(IslandRules, GrapesTakeAnHourAndEachHelpFiveMinutes) {
	Viticulture &plot = Record().viticulture;
	ASSERT_TRUE(plot.Plant());
	// A plot that is already sown refuses a second planting.
	EXPECT_FALSE(plot.Plant());
	EXPECT_EQ(plot.GetResidueTime(), "1" + Word(687));
	const struct {
		double elapsed;
		std::string text;
		// The time left is 3600 seconds minus the elapsed ones, rounded up: 3539 leaves 61, shown
		// as one minute and one second; 3540 leaves 60, shown without a seconds part; 3599.9
		// leaves 0.1, still shown as one second. Rounding up also hides the moment that passes
		// between reading the clock here and in the plot.
		bool isRipe;
	} cases[] = {{3539, "1" + Word(688) + "1" + Word(2550), false},
	             {3540, "1" + Word(688), false},
	             {3541, "59" + Word(2550), false},
	             {3599.9, "1" + Word(2550), false},
	             {3600, Word(2797), true}};
	double now = TimeFormat::GetNowSecondsTime();
	for (auto &each : cases) {
		plot.plantUnitList[0].plantTime = AsText(now - each.elapsed);
		EXPECT_EQ(plot.GetResidueTime(), each.text);
		// Harvest(false) gives an empty list until the grapes are ripe. The ripe case must stay
		// last, because its harvest clears the plot whose first unit the loop writes to.
		EXPECT_EQ(plot.Harvest(false).empty(), !each.isRipe);
	}
	EXPECT_FALSE(plot.IsSown());

	plot.Plant();
	plot.plantUnitList[0].plantTime = "1000.13";
	plot.Accelerate();
	// One help moves the planting time back by 300 seconds, from 1000.13 to 700.13, and keeps the
	// decimals of the stored text.
	EXPECT_EQ(plot.plantUnitList[0].plantTime, "700.13");
	// Planted 500000 seconds ahead of now, the plot would have 503600 seconds to go, but it shows
	// no more than the full hour. Harvest(true) takes the grapes without regard to ripeness.
	plot.plantUnitList[0].plantTime = AsText(now + 500000);
	EXPECT_EQ(plot.GetResidueTime(), "1" + Word(687)) << "a clock that was set back";
	EXPECT_FALSE(plot.Harvest(true).empty());
}

TEST_F(IslandRules, ScenesPassWhenItIsTheirTurn) {
	Record().Passed(2004);
	EXPECT_EQ(Record().currentSceneID, 2005);
	// Passing an earlier scene again must not lead back: 2001 leaves the current scene at 2005.
	// Passing 2008, the last, stays there instead of going on to 2009.
	Record().Passed(2001);
	EXPECT_EQ(Record().currentSceneID, 2005);
	Record().Passed(2008);
	EXPECT_EQ(Record().currentSceneID, 2008);
	EXPECT_EQ(Island::GetSceneID(3), 2003);
	EXPECT_FALSE(Record().AreaIsUnlock(77));
}

TEST_F(IslandRules, TheNestsHerdsCallEachOther) {
	constexpr int Nesting = 15100, Roosting = 15099;
	// The answers stand in the order of the chain: 20037 of the nesting herd, 20036 of the
	// roosting herd, then 20047. One of them is shown at a time.
	auto shown = [] {
		return std::vector{Island::EventIsShow(20037), Island::EventIsShow(20036), Island::EventIsShow(20047)};
	};
	Monster::AddRace(Nesting);
	Monster::AddRace(Roosting);
	while (Monster::GetRaceNum(Roosting) > 0) Monster::KillMonster(Roosting, 0);
	EXPECT_EQ(shown(), (std::vector{true, false, false}));
	// All three are marked as used, so that it can be seen which marks each event takes off: 20037
	// frees 500010 and 500027, and 20036 later frees 500026.
	for (int element : {500010, 500026, 500027}) State(element).SetIsUse(true);
	while (Monster::GetRaceNum(Nesting) > 0) Monster::KillMonster(Nesting, 0);
	// The event is passed after its herd is gone; with the herd at zero it hands over to 20036.
	Record().EventPass(20037);
	EXPECT_EQ(shown(), (std::vector{false, true, false}));
	EXPECT_FALSE(State(500010).IsUse() || State(500027).IsUse());
	EXPECT_TRUE(State(500026).IsUse());
	while (Monster::GetRaceNum(Roosting) > 0) Monster::KillMonster(Roosting, 0);
	Record().EventPass(20036);
	EXPECT_FALSE(State(500026).IsUse());
	EXPECT_EQ(shown(), (std::vector{false, false, true}));
}

TEST_F(IslandRules, TheVentsTellTheCodeInEachLanguage) {
	std::string text(CSV::part_respond_event_def::Get(500025)->desc_begin());
	// The description holds one text per language, parted by #, and each must spell out the whole
	// code by itself. A digit added anywhere in a translation would therefore make this fail.
	for (const std::string &language : Split(text, "#")) {
		std::string digits;
		// Comparing single bytes is enough: in UTF-8 no byte of a Chinese character falls between
		// '0' and '9'.
		for (char character : language)
			if (character >= '0' && character <= '9') digits += character;
		EXPECT_EQ(digits, Island::CorrectStelePassword);
	}
}

TEST_F(IslandRules, OnlyTheWholeCodeBlowsUpTheBoulderAndOnce) {
	// Nothing entered, three digits and five digits are refused alike, and 500002 stays
	// unfinished.
	for (const char *wrong : {"", "315", "31525"}) {
		Record().stelePassword = wrong;
		EXPECT_FALSE(VolcanicIsland_DetonatorPanel::Detonate());
	}
	EXPECT_EQ(State(500002).finishTimes, 0);
	Record().stelePassword = Island::CorrectStelePassword;
	int before = Owned(1, 713007);
	EXPECT_TRUE(VolcanicIsland_DetonatorPanel::Detonate());
	// One blast settles several elements: 500000 and 500001 are used up, 500001 and 500002 count
	// as finished once, and 713007 is gained.
	EXPECT_TRUE(State(500000).IsUse() && State(500001).IsUse());
	EXPECT_EQ(State(500001).finishTimes, 1);
	EXPECT_EQ(State(500002).finishTimes, 1);
	EXPECT_GT(Owned(1, 713007), before);
}

TEST_F(IslandRules, TheWallTakesAllPigmentsWithTheRightPictureAlone) {
	auto right = VolcanicIsland_Puzzle::rightPuzzle;
	EXPECT_FALSE(VolcanicIsland_Puzzle::Solve(right)) << "without pigments";
	for (int id = 40; id <= 47; id++) Give(106, id, 2);
	// A wrong picture is refused before anything is taken, so both pieces of 44 are still there.
	EXPECT_FALSE(VolcanicIsland_Puzzle::Solve({44, 44, 45, 46}));
	EXPECT_EQ(Owned(106, 44), 2);
	EXPECT_TRUE(VolcanicIsland_Puzzle::Solve(right));
	// The right picture takes everything from 40 to 47, powders included, and not one of each: two
	// become none.
	for (int id = 40; id <= 47; id++) EXPECT_EQ(Owned(106, id), 0) << id;
	for (int element : {500012, 500013, 500014, 500015}) EXPECT_TRUE(State(element).IsUse()) << element;
	EXPECT_EQ(State(500015).finishTimes, 1);
}

TEST_F(IslandRules, TheOakBarrelWantsWhatTheSpectrumSays) {
	constexpr int Grapes = 713001, Glue = 10027;
	// These are the four variants that the spectrum can show. The row of each holds the amounts,
	// grapes first and glue second, and Mix wants exactly these: one grape too many is refused and
	// costs nothing.
	for (int variant = 13; variant <= 16; variant++) {
		Record().spectrumInfo.TabID = variant;
		CSV::Ints amounts = CSV::moire_def::Get(variant)->cost_item_quantity();
		Give(100, Grapes, 20);
		Give(1, Glue, 20);
		int before = Owned(100, Grapes);
		EXPECT_FALSE(VolcanicIsland_OakBarrel::Mix(amounts[0] + 1, amounts[1]));
		EXPECT_EQ(Owned(100, Grapes), before);
		// Without this the mark left by variant 13 would let the check after the mixing pass for
		// 14, whatever Mix did.
		State(500016).SetIsUse(false);
		EXPECT_TRUE(VolcanicIsland_OakBarrel::Mix(amounts[0], amounts[1]));
		EXPECT_TRUE(State(500016).IsUse());
		// An amount above what the screen lets one choose could not be entered by a player.
		EXPECT_LE(std::max(amounts[0], amounts[1]), VolcanicIsland_OakBarrel::maxCount);
	}
}

TEST_F(IslandRules, AnElementOfTheIslandGivesItsGiftOnceAndItsRewardForThePrice) {
	const auto &sign = *CSV::part_respond_event_def::Get(500003), &ditch = *CSV::part_respond_event_def::Get(500004);
	constexpr int Clogs = 713006, Biscuit = 10;
	int biscuits = Owned(100, Biscuit);
	VolcanicIsland_MapWidgetPanel::Unlock(sign, State(500003));
	// The second call must add nothing: three biscuits more, not six. The gift marks the sign as
	// used but does not count as finishing it.
	VolcanicIsland_MapWidgetPanel::Unlock(sign, State(500003));
	EXPECT_EQ(Owned(100, Biscuit), biscuits + 3);
	EXPECT_TRUE(State(500003).IsUse());
	EXPECT_EQ(State(500003).finishTimes, 0);

	// The ditch has a price, so unlocking alone does not use it. Submit fails without the clogs,
	// and with one pair takes it and finishes the ditch.
	VolcanicIsland_MapWidgetPanel::Unlock(ditch, State(500004));
	EXPECT_FALSE(State(500004).IsUse());
	EXPECT_FALSE(VolcanicIsland_MapWidgetPanel::Submit(ditch, State(500004)));
	Give(1, Clogs, 1);
	EXPECT_TRUE(VolcanicIsland_MapWidgetPanel::Submit(ditch, State(500004)));
	EXPECT_EQ(Owned(1, Clogs), 0);
	EXPECT_TRUE(State(500004).IsUse());
	EXPECT_EQ(State(500004).finishTimes, 1);
}

TEST_F(IslandRules, OddRecordsAreDrawnAnew) {
	// An unknown scene is put back to the first one while reading. The spectrum and the sudoku are
	// put right later by their Init functions, which draw anew what cannot be used.
	ReadSaved(Record(), Json::Parse(R"({"currentSceneID": 9999, "spectrumInfo": {"TabID": 77},
		"sudokuInfo": {"HintNumList": [1, 1, 1, 90, 1, 1]}, "viticulture": {"plantUnitList": [{"plantTime": "x"}]}})")
	                        .value());
	EXPECT_EQ(Record().currentSceneID, 2000);
	Record().InitSpectrumInfo();
	EXPECT_THAT(Record().spectrumInfo.TabID, testing::AllOf(testing::Ge(13), testing::Le(16)));
	Record().InitSudokuInfo();
	auto hints = Record().sudokuInfo.HintNumList;
	EXPECT_TRUE(SudokuRiddle::HasSolution(hints));
	// Hints that have a solution survive a second call; otherwise the riddle would change under
	// the player.
	Record().InitSudokuInfo();
	EXPECT_EQ(Record().sudokuInfo.HintNumList, hints);
	EXPECT_FALSE(VolcanicIsland_SudokuPanel::Unlock());
	// A planting time that is no number counts as long ago, so the grapes can be harvested and the
	// plot is not blocked.
	EXPECT_FALSE(Record().viticulture.Harvest(false).empty());
}

TEST_F(IslandRules, PigmentsAndAltarsAreRemembered) {
	// The order of the list does not matter, but 46 is still lacking.
	Record().makePigmentList = {44, 45, 47};
	EXPECT_FALSE(Record().IsFinishFourPigment());
	Record().makePigmentList.push_back(46);
	EXPECT_TRUE(Record().IsFinishFourPigment());
	Record().makePigmentList.clear();
	// Once the answer was yes it stays yes, even with the list emptied. The altars below behave
	// the same when one of them is freed again.
	EXPECT_TRUE(Record().IsFinishFourPigment());
	EXPECT_FALSE(Record().IsFinishThreeAltar());
	for (int altar = 500019; altar <= 500021; altar++) State(altar).SetIsUse(true);
	EXPECT_TRUE(Record().IsFinishThreeAltar());
	State(500020).SetIsUse(false);
	EXPECT_TRUE(Record().IsFinishThreeAltar());
}

} // namespace
