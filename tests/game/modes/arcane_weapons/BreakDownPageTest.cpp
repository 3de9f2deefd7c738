/*
 * Plays the page that breaks weapons down, by tapping paths and then reading both its lists and
 * the store. The same filter window serves two purposes, depending on the button that opened it:
 * Grade narrows the list on show, while Filter sets the levels that OneKey picks by. The helpers
 * let a little game time pass before they read, so that the page can catch up with the last tap.
 */
#include "game/app/Words.h"
#include "game/modes/arcane_weapons/ArcaneWeaponPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using namespace Entry;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Spoon = 705510, Tape = 705550; // of life: a plain one, and a legendary one

/// The page with three spoons and a roll of tape, all of life.
class BreakDownPageTest : public PlayingTest {
protected:
	const std::string page = "ArcaneWeaponPanel/BreakDown/", filter = page + "FilterUI/",
	                  rows = filter + "Scroll View/Viewport/Content/";

	void SetUp() override {
		game.Begin("collector");
		Open<ArcaneWeaponPanel>();
		Tap("ArcaneWeaponPanel/Top/3");
	}
	// Paths on this page hold spaces, as in "Scroll View", so they go in brackets.
	void Tap(const std::string &path) { Do("tap [" + path + "]"); }
	static std::vector<int> &Levels() { return ArcaneWeaponWarehouse::Instance->BreakDownFilterLevel["1"]; }
	/// The rows of weapons in one of the page's lists.
	std::vector<int> In(const char *list) {
		game.Pass(0.05);
		std::vector<int> ids;
		// The items are named by their weapon's code, which is how they are found in the store.
		// The list must therefore show only weapons that the store still holds.
		for (NodeRef item : Canvas::Node()->At(page + list + "/Scroll View/Viewport/Content")->Children())
			ids.push_back(ArcaneWeaponWarehouse::Instance->GetWeapon(item->name)->id);
		return ids;
	}
	/// So many rows and headings of the filter are to be seen below that one.
	int RowsBelow(const std::string &title) {
		game.Pass(0.05);
		// Rows and headings are all children of one node, and only their names tell what belongs
		// where: "3" covers "3_1" and "3_1_...". The added underscore leaves out the heading
		// itself.
		return int(
		    std::ranges::count_if(Canvas::Node()->At(rows.substr(0, rows.size() - 1))->Children(),
		                          [&](auto &row) { return row->name.starts_with(title + "_") && row->Visible(); }));
	}
};

TEST_F(BreakDownPageTest, OneFilterIsForTheListAndOneForTheTapThatChooses) {
	Tap(page + "Grade");
	// Headings start folded, so a row can be ticked only after its heading was tapped.
	EXPECT_EQ(RowsBelow("2"), 0);
	Tap(rows + "2");
	Tap(rows + "2_5/1");
	Tap(filter + "Ret");
	EXPECT_THAT(In("List"), ElementsAre(Tape));
	EXPECT_THAT(Levels(), IsEmpty());

	Tap(page + "Filter");
	Tap(rows + "2_1/1");
	// With level 1 ticked already, the heading's toggle fills up the set instead of inverting it;
	// a second tap then empties it.
	Tap(rows + "2/Toggle");
	EXPECT_THAT(Levels(), ElementsAre(1, 2, 3, 4, 5));
	Tap(rows + "2/Toggle");
	EXPECT_THAT(Levels(), IsEmpty());
	Tap(rows + "2_1/1");
	Tap(filter + "Ret");
	Tap(page + "OneKey");
	EXPECT_THAT(In("Chosen"), ElementsAre(Spoon, Spoon, Spoon)) << "also those that the list does not show";
	Tap(page + "Chosen/Scroll View/Viewport/Content/*/Image");
	Tap("ArcaneWeaponInfoPanel/Center");
	EXPECT_EQ(In("Chosen").size(), 2u);
}

TEST_F(BreakDownPageTest, AFineWeaponGoesOnlyAfterAQuestionAndNoneWithALockedAbilityByItself) {
	ArcaneWeaponWarehouse &store = *ArcaneWeaponWarehouse::Instance;
	auto spoons = store.FilterWeapons(Live, {1}, {}, false);
	// The filter hands out the store's own weapons, so this lock changes what the next call finds.
	// The vector spoons keeps its three entries, hence less 1 here and less 2 once abilities wait
	// in refined.
	spoons.at(0)->Entries().at(0)->isLock = true;
	EXPECT_EQ(store.FilterWeapons(Live, {1}, {}, false).size(), spoons.size() - 1);
	spoons.at(1)->refined = spoons.at(1)->Entries(); // drawn and paid for
	EXPECT_EQ(store.FilterWeapons(Live, {1}, {}, false).size(), spoons.size() - 2);
	Tap(page + "Filter");
	Tap(rows + "2");
	Tap(rows + "2_5/1");
	Tap(filter + "Ret");
	Tap(page + "OneKey");
	EXPECT_THAT(In("Chosen"), ElementsAre(Tape));
	int before = store.Count();
	// The tap only raises the question; the count falls after the answer.
	Tap(page + "BreakDown");
	EXPECT_EQ(store.Count(), before);
	Tap("SmallHintPanel/True");
	EXPECT_EQ(store.Count(), before - 1);

	// The reward panel gets a second to appear and is closed before the page is tapped again.
	game.Pass(1);
	Tap("ShowRewardPanel/Ret");
	Tap(page + "List/Scroll View/Viewport/Content/" + spoons.at(1)->code + "/Image");
	EXPECT_THAT(In("Chosen"), ElementsAre(Spoon));
	Tap(page + "BreakDown");
	EXPECT_EQ(store.Count(), before - 1) << "its new abilities wait for an answer";
	Tap("SmallHintPanel/True");
	EXPECT_EQ(store.Count(), before - 2);
}

TEST_F(BreakDownPageTest, AHeadingFoldsAllThatStandsBelowIt) {
	Tap(page + "Filter");
	Tap(rows + "3");
	int all = RowsBelow("3_1");
	EXPECT_GT(all, 0);
	Tap(rows + "3_1");
	EXPECT_EQ(RowsBelow("3_1"), 0);
	EXPECT_GT(RowsBelow("3_2"), 0);
	Tap(rows + "3");
	EXPECT_EQ(RowsBelow("3"), 0);
	Tap(rows + "3");
	// 3_1 was folded by itself before 3 was, yet it comes back open: unfolding a heading unfolds
	// those below it too.
	EXPECT_EQ(RowsBelow("3_1"), all);
}

TEST_F(BreakDownPageTest, ALongPressShowsTheWeaponAndMayLockIt) {
	Do("hold [" + page + "List/Scroll View/Viewport/Content/*/Image] 1");
	Tap("ArcaneWeaponInfoPanel/Top/Lock");
	Tap("ArcaneWeaponInfoPanel/Ret");
	EXPECT_THAT(In("Chosen"), IsEmpty()) << "it was no tap";
	// Empty lists set no limit on the grade, so four weapons less the locked one are three.
	EXPECT_EQ(ArcaneWeaponWarehouse::Instance->FilterWeapons(Live, {}, {}, false).size(), 3u);
}

} // namespace
