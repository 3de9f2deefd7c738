/*
 * Opens panels from layout text, lets rows, columns and grids arrange their children, and compares
 * the places with worked-out numbers. ScreenTest provides Open, Step and Middle, and Place turns a
 * node's box into whole numbers from the panel's upper left corner. After a change to a child, an
 * arrangement or the window, the tests call Step before they measure again, and one Step must be
 * enough.
 */
#include "engine/ui/Arrangement.h"
#include "engine/ui/Text.h"
#include "tests/engine/ui/Screen.h"

namespace {

class ArrangementTest : public ScreenTest {
protected:
	/// Where a node's box lies in the panel: from its upper left corner, y down.
	static Rect Place(NodeRef panel, std::string_view path) {
		NodeRef node = panel->At(path);
		Rect box = node->Box();
		// The lower left corner on the screen, with y upwards. Taking it and the height from 768
		// gives the upper edge, which is right while the window is 1024 by 768 and the canvas has
		// scale 1.
		Vec2 low = Canvas::ToScreen(node->ToWorld().Apply({box.x, box.y}));
		return {std::round(low.x), std::round(768 - low.y - box.h), std::round(box.w), std::round(box.h)};
	}
};

TEST_F(ArrangementTest, PlacesAreGivenByEdgesMiddleOrParts) {
	NodeRef panel = Open(R"(<panel>
		<node name="corner" left="10" top="20" width="100" height="50"/>
		<node name="stretched" left="10" right="20" bottom="30" height="40"/>
		<node name="middle" x="100" y="-50" width="10" height="20"/>
		<node name="half" width="50%" left="50%" top="25%+10" height="50%-10"/>
		<node name="whole"/>
	</panel>)");
	EXPECT_EQ(Place(panel, "corner"), Rect(10, 20, 100, 50));
	// The width is what the edges leave, 1024 - 10 - 20 = 994, and the top is 768 - 30 - 40 = 698.
	EXPECT_EQ(Place(panel, "stretched"), Rect(10, 698, 994, 40));
	// x and y count from the middle with y upwards: 512 + 100 - 5 = 607 and 384 + 50 - 10 = 424.
	EXPECT_EQ(Place(panel, "middle"), Rect(607, 424, 10, 20));
	// A part and a number add up: the top is 192 + 10 = 202 and the height 384 - 10 = 374.
	EXPECT_EQ(Place(panel, "half"), Rect(512, 202, 512, 374));
	EXPECT_EQ(Place(panel, "whole"), Rect(0, 0, 1024, 768));
	EXPECT_EQ(panel->Child("corner")->LocalPos(), Vec3(-512 + 60, 384 - 45)) << "measured between the middles";
}

TEST_F(ArrangementTest, RowsShareOutWhatIsLeft) {
	NodeRef panel =
	    Open(R"(<panel><row name="r" top="0" left="0" width="500" height="100" gap="10" padding="5 0" align="left">
		<node name="a" width="50" height="40"/><node name="gone" width="99" hidden="true"/>
		<node name="b" height="fill"/><node name="c" width="100" height="100"/>
	</row></panel>)");
	EXPECT_EQ(Place(panel, "r/a"), Rect(5, 30, 50, 40));
	// b has no width of its own and takes the rest: 500 - 10 padding - 150 for a and c - 20 for
	// two gaps = 320. The hidden node takes neither room nor a gap.
	EXPECT_EQ(Place(panel, "r/b"), Rect(65, 0, 320, 100));
	EXPECT_EQ(Place(panel, "r/c"), Rect(395, 0, 100, 100));
	panel->Child("r/b")->Show(false);
	panel->Child("r")->Get<Row>()->align = Align::LowerRight;
	Step();
	// From the right edge at 495, c begins at 395 and a at 395 - 10 - 50 = 335; a stands on the
	// bottom at 100 - 40 = 60.
	EXPECT_EQ(Place(panel, "r/a"), Rect(335, 60, 50, 40));
	EXPECT_EQ(Place(panel, "r/c"), Rect(395, 0, 100, 100));
}

TEST_F(ArrangementTest, AFullListIsSettledInTheFrameThatFillsIt) {
	NodeRef panel = Open(R"(<panel><column name="list" top="0" width="300" gap="0" padding="10">
		<row name="Item" hidden="true" width="fill" gap="0"><node width="100" height="20"/><text name="Text" width="fill"/></row>
	</column></panel>)");
	NodeRef list = panel->Child("list");
	// The 20 are the padding above and below.
	EXPECT_EQ(list->Size().y, 20) << "hidden templates take no room";
	for (int i = 0; i < 3; i++) {
		NodeRef item = list->Child("Item")->Clone(list);
		item->name = std::to_string(i);
		// The text has 300 - 20 - 100 = 180 units, so the long one, with 14 letters, fills two
		// lines.
		item->Find<Text>("Text")->text = i == 1 ? "一行放不下的文字会换到下一行" : "短";
		item->Show(true);
	}
	Step();
	float line = list->Child("0")->Size().y, lines = list->Child("1")->Size().y;
	EXPECT_GT(line, 20);
	EXPECT_NEAR(lines, 2.2f * line, 1) << "two lines and some air; 180 units hold 7 letters of 24";
	EXPECT_EQ(list->Size().y, 20 + 2 * line + lines);
	EXPECT_EQ(Place(panel, "list/2").y, std::round(10 + line + lines));
	list->Child("0")->name = "Delete";
	list->Child("Delete")->Remove();
	Step();
	EXPECT_EQ(Place(panel, "list/1").y, 10) << "what goes away leaves no gap for a frame";
}

TEST_F(ArrangementTest, GridsHaveEqualCells) {
	NodeRef panel = Open(R"(<panel><grid name="g" left="0" top="0" width="250" gap="10 20">
		<node name="0" width="70" height="50"/><node name="1" width="70" height="50"/><node name="2" width="70" height="50"/>
		<node name="3" width="30" height="30"/><node name="4"/>
	</grid></panel>)");
	// Cells are as large as the largest child, 70 by 50. Three fit, as 3 * 70 + 2 * 10 = 230,
	// while four would need 310. Two rows make 2 * 50 + 20 = 120.
	EXPECT_EQ(panel->Child("g")->Size(), Vec2(250, 120));
	EXPECT_EQ(Place(panel, "g/2"), Rect(160, 0, 70, 50));
	// A smaller child stands in the middle of its cell, which begins at (0, 70): 20 further right
	// and 10 further down.
	EXPECT_EQ(Place(panel, "g/3"), Rect(20, 80, 30, 30));
	// A child without a size fills its cell.
	EXPECT_EQ(Place(panel, "g/4"), Rect(80, 70, 70, 50));
	panel->Child("g")->Get<Grid>()->columns = 2;
	Step();
	// Five children in two columns need three rows: 3 * 50 + 2 * 20 = 190.
	EXPECT_EQ(panel->Child("g")->Size(), Vec2(250, 190));
	EXPECT_EQ(Place(panel, "g/2"), Rect(0, 70, 70, 50));
}

TEST_F(ArrangementTest, EverythingKeepsItsPlaceWhenTheScreenChanges) {
	NodeRef panel = Open(R"(<panel><node name="corner" right="10" top="20" width="100" height="50"/></panel>)");
	Video::Open({.headless = true, .width = 2048, .height = 768});
	Step();
	// The mean of the factors 2 and 1.
	EXPECT_NEAR(Canvas::Scale(), 1.4142f, 1e-3);
	EXPECT_NEAR(Canvas::Size().x, 1448.2f, 0.1);
	// The middle of the node stays 10 + 50 = 60 units from the right edge and 20 + 25 = 45 from
	// the top, both times the scale.
	EXPECT_NEAR(Middle(panel->Child("corner")).x, 2048 - 60 * 1.4142f, 0.1);
	EXPECT_NEAR(Middle(panel->Child("corner")).y, 768 - 45 * 1.4142f, 0.1);
}

TEST_F(ArrangementTest, TheCanvasIsNotNarrowerThanUsualInAHighWindow) {
	// For 960 by 1040 the mean of the two factors would be about 1.127 and the canvas about 852
	// wide, so here the width alone decides the scale.
	for (Vec2 window : {Vec2(960, 1040), Vec2(1280, 1024), Vec2(1024, 768)}) {
		Video::Open({.headless = true, .width = int(window.x), .height = int(window.y)});
		EXPECT_NEAR(Canvas::Size().x, Canvas::Width, 0.1) << window.x;
	}
	Video::Open({.headless = true, .width = 768, .height = 1366});
	// By width alone the canvas would be 1366 / 0.75 = 1821 high. The height stops at 1200, and
	// the canvas becomes narrower instead.
	EXPECT_NEAR(Canvas::Size().y, 1200, 0.1) << "where maps would leave a gap";
}

} // namespace
