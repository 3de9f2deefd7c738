/*
 * Checks that a dialog of several pages turns both ways, hides the arrow at either end and calls
 * back once when confirmed.
 */
#include "game/ui/dialogs/PaginationHintPanel.h"
#include "tests/game/ui/Playing.h"

namespace {

class PaginationHintTest : public PlayingTest {
protected:
	PaginationHintPanel &Open() {
		LoadPanel::AddPanel("PaginationHintPanel");
		return **PaginationHintPanel::Me;
	}
};

TEST_F(PaginationHintTest, TurnsPagesBetweenTheFirstAndTheLast) {
	for (int type : {1, 2}) {
		int confirmed = 0;
		Open().Init("Pets", type, {{"first"}, {"second", Align::MiddleCenter, 30}}, [&] { confirmed++; });
		struct {
			const char *button, *page, *text;
		} steps[] = {{"RightButton", "2 / 2", "second"}, {"LeftButton", "1 / 2", "first"}};
		// Type 1 writes into a plain Text and type 2 into one inside a scroll view; the other
		// paths are shared.
		std::string text = type == 1 ? "Text" : "Scroll View/Viewport/Content/Text";
		for (auto &step : steps) {
			Do(std::string("tap PaginationHintPanel/Content/") + step.button);
			Do(std::string("gone PaginationHintPanel/Content/") + step.button); // it goes no further
			EXPECT_EQ(Read("PaginationHintPanel/Content/Page"), step.page);
			EXPECT_EQ(Read("PaginationHintPanel/Content/" + text), step.text);
		}
		Do("tap PaginationHintPanel/Content/TrueBtn");
		EXPECT_EQ(confirmed, 1);
		EXPECT_FALSE(PaginationHintPanel::Me);
	}
}

TEST_F(PaginationHintTest, ShowsNothingWithoutPages) {
	// An empty list must close the panel within Init, and the callback fails the test if that
	// counts as a confirmation.
	Open().Init("Pets", 2, {}, [] { FAIL(); });
	EXPECT_FALSE(IsOpen("PaginationHintPanel"));
}

} // namespace
