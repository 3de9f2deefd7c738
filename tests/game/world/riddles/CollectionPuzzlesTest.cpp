/*
 * Plays the collection puzzles as a player would, with scripted taps, drags and typed numbers, and
 * checks what they take, give and report. A test sets up the bag, opens a panel and calls its Init
 * with a row id, a record to keep, a callback, or some of these, before touching any button. The
 * callback raises the fixture's finished counter, which shows whether a puzzle counted as solved.
 * Some tables are changed for a while so that limits and prices suit the test.
 */
#include "game/app/Words.h"
#include "game/world/riddles/collection/Puzzle_Barrel.h"
#include "game/world/riddles/collection/Puzzle_LookCluesPanel.h"
#include "game/world/riddles/collection/Puzzle_OreCrusher.h"
#include "game/world/riddles/collection/Puzzle_Paint.h"
#include "game/world/riddles/collection/Puzzle_Torches.h"
#include "tables/puzzle_find_it_out.h"
#include "tables/puzzle_material_conversion.h"
#include "tests/game/world/riddles/RiddleWorld.h"

using namespace Puzzle;

namespace {

class CollectionPuzzles : public RiddleWorld {
protected:
	enum : int {
		Flint = 10012,
		Herbs = 10013,
		Sailcloth = 10018,
		Sulphur = 10019,
		Coal = 10020,
		Bottle = 10022,
		Berries = 2,
		Tea = 12
	};
	int finished = 0;

	// Entries are named by their item: 1_10022_1 holds the id of Bottle in the middle. The
	// wildcards skip the levels between the chooser and the entry, and True confirms the choice.
	void Choose(const std::string &panel, const std::string &entry) {
		Do(Format("tap {0}/Chooser/*/*/*/{1}", panel, entry));
		Do(Format("tap {0}/Chooser/True", panel));
	}
};

TEST_F(CollectionPuzzles, TheBarrelMakesAsMuchAsBothSidesAllow) {
	Have(Food, Berries, 2);
	Have(Material, Herbs, 50);
	Have(Material, Bottle, 25);
	Open<Puzzle_Barrel>()->Init(2);
	// Nothing has been chosen for either side yet, so the barrel answers with a toast.
	Do("tap Puzzle_Barrel/Synthesis");
	EXPECT_EQ(Toast(), Word(2789));
	Do("tap Puzzle_Barrel/Right");
	Choose("Puzzle_Barrel", "1_10022_1");
	Do("tap Puzzle_Barrel/Left");
	Do("tap Puzzle_Barrel/Chooser/True"); // the first is marked, though there are too few of it
	Do("tap Puzzle_Barrel/Synthesis");
	Do("gone Puzzle_Barrel/Batch");

	Do("tap Puzzle_Barrel/Left");
	// Herbs go in by twos: 50 herbs and 25 bottles both allow 25 batches.
	Choose("Puzzle_Barrel", "1_10013_2");
	Do("tap Puzzle_Barrel/Synthesis");
	Do("tap Puzzle_Barrel/Batch/Count/Max");
	// Have sets the amount rather than adding to it. Cutting the bottles to 9 while the batch
	// window is open makes the count on show too large, and confirming it must give no tea.
	Have(Material, Bottle, 9);
	Do("tap Puzzle_Barrel/Batch/True");
	EXPECT_EQ(Owned(Food, Tea), 0);
	Do("tap Puzzle_Barrel/Batch/Count/Delete");
	Do("tap Puzzle_Barrel/Batch/True");
	// Nine batches use 9 * 2 = 18 of 50 herbs, which leaves 32, and all 9 bottles.
	EXPECT_EQ(std::tuple(Owned(Food, Tea), Owned(Material, Herbs), Owned(Material, Bottle)), std::tuple(9, 32, 0));
}

TEST_F(CollectionPuzzles, TheCrusherTakesNothingUntilItsBarIsFull) {
	Have(Material, Stone, 10);
	auto fill = [&] {
		Open<Puzzle_OreCrusher>()->Init(1);
		Do("tap Puzzle_OreCrusher/Slot");
		Do("tap Puzzle_OreCrusher/Chooser/True");
		Do("tap Puzzle_OreCrusher/Synthesis");
	};
	auto crush = [this, fill] {
		fill();
		Do("type Puzzle_OreCrusher/Batch/Count/InputField 50");
		Do("tap Puzzle_OreCrusher/Batch/True");
	};
	{
		// A recipe that asks for an amount of zero must not open the batch window. The block ends
		// the change before the real price is needed below.
		ChangedRows free(CSV::puzzle_material_conversion::ms_table, R"([{"id": 1, "item_num": [0, 0]}])");
		fill();
		Do("gone Puzzle_OreCrusher/Batch");
		LoadPanel::ClearPanel();
	}
	crush();
	// Leaving before the bar has filled gives the work up; the wait afterwards proves that nothing
	// is taken later either.
	Do("tap Puzzle_OreCrusher/Ret");
	game.Pass(3);
	EXPECT_EQ(Owned(Material, Stone), 10);
	crush();
	game.Pass(3);
	// The typed 50 is cut to what ten stones allow: three batches of three stones, giving three
	// flints and leaving one stone.
	EXPECT_EQ(Owned(Material, Stone), 1);
	EXPECT_EQ(Owned(Material, Flint), 3);
	Do("tap ShowRewardPanel/Ret");
	EXPECT_TRUE(Picture("Puzzle_OreCrusher/Synthesis").ends_with("Disabled"));
	Do("tap Puzzle_OreCrusher/Synthesis"); // what is left is too little to be asked about
	Do("gone Puzzle_OreCrusher/Batch");
}

TEST_F(CollectionPuzzles, TheHuntCountsOnlyWhenAllIsFoundInTime) {
	ChangedRows limit(CSV::puzzle_find_it_out::ms_table, R"([{"id": 1, "count_down": 6}])");
	// The late round has to come first: finished is expected to be 0 and then 1, and in the other
	// order it would already be 1 when the late round is checked.
	for (double idle : {4.0, 0.0}) {
		Open<Puzzle_LookCluesPanel>()->Init(1, {}, [&] { finished++; });
		game.Pass(idle);
		// Clue 3 is tapped twice, so the six taps find five clues; the first slot must show the
		// clue that was found first.
		for (int clue : {3, 3, 1, 2, 4, 5}) Do(Format("tap Puzzle_LookCluesPanel/Picture/Clues/{0}", clue));
		EXPECT_EQ(Picture("Puzzle_LookCluesPanel/Found/Slot/Icon"), "3");
		Do("tap Puzzle_LookCluesPanel/Hint");
		EXPECT_FALSE(IsOpen("Puzzle_LookCluesPanel"));
		EXPECT_EQ(finished, idle == 0);
	}
}

TEST_F(CollectionPuzzles, AHintFindsTheFirstThatIsMissingWhileTheLimitWaits) {
	ChangedRows limit(CSV::puzzle_find_it_out::ms_table, R"([{"id": 1, "count_down": 15}])");
	// Shared by both openings of the panel, so what was hinted outlives the first one.
	auto hinted = std::make_shared<std::vector<int>>();
	Open<Puzzle_LookCluesPanel>()->Init(1, hinted, {});
	Do("tap Puzzle_LookCluesPanel/Picture/Clues/1");
	Do("tap Puzzle_LookCluesPanel/Hint");
	// Longer than the whole limit of 15, yet the panel must still be there after the advert,
	// because the clock stands while the hint is pending.
	game.Pass(16);
	WatchAdvert();
	Do("see Puzzle_LookCluesPanel/Picture/Clues/2/Mark");
	Do("gone Puzzle_LookCluesPanel/Picture/Clues/3/Mark");
	Do("see Puzzle_LookCluesPanel/Pointer");
	Do("tap Puzzle_LookCluesPanel/Ret");
	Open<Puzzle_LookCluesPanel>()->Init(1, hinted, {});
	// Only the hinted clue 2 comes back marked. Clue 1 was found by hand, is not in the record and
	// must be found again.
	Do("see Puzzle_LookCluesPanel/Picture/Clues/2/Mark");
	Do("gone Puzzle_LookCluesPanel/Picture/Clues/1/Mark");
}

TEST_F(CollectionPuzzles, PaintIsSpentRightOrWrongAndStaysInTheRecord) {
	// The casts give the list a single element type; Clay is not in the enum of this fixture, and
	// mixed types would not compile.
	for (int colour : {int(Clay), int(Sulphur), int(Herbs), int(Coal)}) Have(Material, colour, 2);
	Have(Material, Sailcloth, 0);
	Counts record;
	auto paint = [&](int block, int colour) {
		Do(Format("tap Puzzle_Paint/Blocks/{0}", block));
		Choose("Puzzle_Paint", Format("1_{0}_1", colour));
	};
	Open<Puzzle_Paint>()->Init(1, record, {});
	Do("tap Puzzle_Paint/Legend");
	Do("tap Puzzle_ColorHint/Content/Ret");
	paint(1, Coal);
	Do("tap Puzzle_Paint/Reset");
	Do("tap SmallHintPanel/True");
	EXPECT_TRUE(record.empty());
	// Reset clears the record but doesn't give the coal back.
	EXPECT_EQ(Owned(Material, Coal), 1);
	paint(1, Clay);
	paint(1, Clay);
	// Painting a block again in the colour it already has costs nothing, so two strokes use one
	// clay.
	EXPECT_EQ(Owned(Material, Clay), 1);
	Do("tap Puzzle_Paint/Finish");
	EXPECT_EQ(Toast(), Word(2995));
	Do("tap Puzzle_Paint/Ret");

	// Block 1 is not painted again in this round, so the puzzle can be finished only if its clay
	// came back from the record.
	Open<Puzzle_Paint>()->Init(1, record, [&] { finished++; });
	Do("tap Puzzle_Paint/Next");
	Do("see Puzzle_Paint/Figure 2");
	Do("tap Puzzle_Paint/Paint");
	Do("gone Puzzle_Paint/Chooser/*/*/*/1_10013_1"); // a wall has no picture in green
	Choose("Puzzle_Paint", "1_10020_1");
	paint(3, Sulphur);
	paint(4, Herbs);
	Do("tap Puzzle_Paint/Next"); // the ground stays white
	Do("see Puzzle_Paint/Figure 1");
	// The picture is complete both times; without sailcloth Finish does nothing, and with one it
	// succeeds and spends it.
	for (int cloth : {0, 1}) {
		Have(Material, Sailcloth, cloth);
		Do("tap Puzzle_Paint/Finish");
		EXPECT_EQ(finished, cloth);
	}
	EXPECT_EQ(Owned(Material, Sailcloth), 0);
}

TEST_F(CollectionPuzzles, TorchesGoOnTheStonesInTheOrderInWhichTheyLitUp) {
	auto watch = [&](const char *view) {
		Do(Format("tap Puzzle_Torches/{0}/True", view));
		std::vector<int> order;
		// Looks at the five stones every 0.1 for forty rounds and notes each stone the first time
		// it shows its lit picture. Stones first seen lit in the same look are listed by number,
		// not by time.
		for (int looks = 0; looks < 40; looks++, game.Pass(0.1))
			for (int stone = 0; stone < 5; stone++)
				if (Picture(Format("Puzzle_Torches/Stones/{0}", stone)) == "1_2" && !std::ranges::count(order, stone))
					order.push_back(stone);
		return order;
	};
	auto set = [&](int torch, int stone, const char *place = "") {
		Do(Format("drag Puzzle_Torches/Torches/{0} Puzzle_Torches/Stones/{1}{2}", torch, stone, place));
	};
	Open<Puzzle_Torches>()->Init([&] { finished++; });
	auto order = watch("Start");
	ASSERT_EQ(order.size(), 5u);
	// A torch dropped on another torch must do no harm. The two drags after it put two torches on
	// one stone, a wrong answer that brings up the Fail view.
	Do("drag Puzzle_Torches/Torches/0 Puzzle_Torches/Torches/4");
	set(0, order[0], "/Place");
	set(1, order[0], "/Place");
	// The order is watched anew and torch n goes to the stone that lit up as number n, so the test
	// holds even if the second showing differs from the first.
	for (int torch = 0; int stone : watch("Fail")) set(torch++, stone);
	EXPECT_EQ(finished, 1);
	EXPECT_FALSE(IsOpen("Puzzle_Torches"));
}

} // namespace
