/*
 * Tries the small widgets that panels are made of, each in a tiny layout of its own: lists, cut
 * texts, pages, counts, bars, turns, outlines and swipes. Input is simulated and time goes on only
 * through Step, so that what happens at once can be told from what takes a while. Callbacks write
 * into a list or a counter, which shows how often a widget tells something as well as what.
 */
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "game/ui/widgets/ChildTakeTurnsShow.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/GLDrawLine.h"
#include "game/ui/widgets/NowScrollItemTips.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/ScreenFit.h"
#include "game/ui/widgets/SliderChange.h"
#include "game/ui/widgets/SlidingScreen.h"
#include "game/ui/widgets/TextSpacing.h"
#include "tests/engine/ui/Screen.h"

#include <cmath>

namespace {

class PanelWidgetsTest : public ScreenTest {};

TEST_F(PanelWidgetsTest, AListIsEmptiedAndFilledInOneFrame) {
	NodeRef list = Open(
	    R"(<panel><node name="Item" hidden="true" scale="0.5"/><node/><node name="2_1"/><node name="2_2"/><node name="Title"/></panel>)");
	// Takes away the filled entries and the title, but leaves the template and the node without a
	// name. What is removed can't be found by name any more even before the next step, so a new
	// entry may take the name at once.
	DeleteNoUsePanel::DeleteChild2(list, "Item");
	EXPECT_FALSE(list->Child("2_1"));
	// The template is hidden and half as large; its copy must be visible and of full size.
	NodeRef item = PanelUtil::CloneObj(list->Child("Item"), list);
	item->name = "2_1";
	EXPECT_TRUE(item->Visible());
	EXPECT_EQ(item->scale, Vec3(1, 1, 1));
	Step();
	EXPECT_EQ(list->Count(), 3) << "the template, the nameless node and the new entry";
	list->AddChild("a");
	DeleteNoUsePanel::DeleteChild(list, {"Item", "2_1"});
	EXPECT_TRUE(list->Child("Item") && list->Child("2_1") && !list->Child("a"));
	DeleteNoUsePanel::DeleteChild(list, "");
	Step();
	EXPECT_EQ(list->Count(), 1);
}

TEST_F(PanelWidgetsTest, PointsAreReadAsTablesGiveThem) {
	EXPECT_EQ(PanelUtil::Vector2Parse("(3.5, -2)"), Vec2(3.5, -2));
	EXPECT_EQ(PanelUtil::Vector2Parse("4_7"), Vec2(4, 7));
	// A single number makes no point and gives zero, while a missing third one below only leaves z
	// at 0.
	EXPECT_EQ(PanelUtil::Vector2Parse("4"), Vec2());
	EXPECT_EQ(PanelUtil::Vector3Parse("(1,2,3)"), Vec3(1, 2, 3));
	EXPECT_EQ(PanelUtil::Vector3Parse("1_2"), Vec3(1, 2, 0));
}

TEST_F(PanelWidgetsTest, LongTextsEndInDots) {
	NodeRef panel = Open(
	    R"(<panel><text name="two" width="100" height="60" size="20"/><text name="line" width="100" size="20"/></panel>)");
	auto two = panel->Find<Text>("two"), line = panel->Find<Text>("line");
	// Letters of 20 units in a width of 100 make five to a line, so these ten fill two lines.
	PanelUtil::SetTextWithEllipsis(two, "一二三四五六七八九十");
	EXPECT_EQ(two->text, "一二三四五六七八九十");
	// Eleven letters, one too many. The tags don't count as letters and stay whole when the text
	// is cut.
	PanelUtil::SetTextWithEllipsis(two, "<color=#ff0000>一二三</color>四五六七八九十甲");
	EXPECT_EQ(two->text, "<color=#ff0000>一二三</color>四五六七…") << "ten fit";
	// The ten would fit alone, but the ending must be kept, so the text before it gives way.
	PanelUtil::SetTextWithEllipsis(two, "一二三四五六七八九十", " 3/5");
	EXPECT_EQ(two->text.find("一二三四…"), 0u) << two->text;
	EXPECT_TRUE(two->text.ends_with("… 3/5")) << two->text;
	two->node->SetSize({40, 30});
	PanelUtil::SetTextWithEllipsis(two, "一二三四");
	EXPECT_EQ(two->text, "…");

	PanelUtil::SetTextWithEllipsis_OneLine(line, "一二三四");
	EXPECT_EQ(line->text, "一二三四");
	// Six letters need 120 of 100 units. Four of them take 80 and leave room for the dots.
	PanelUtil::SetTextWithEllipsis_OneLine(line, "一二三四五六");
	EXPECT_EQ(line->text, "一二三四...");
	line->node->SetSize({10, 30});
	PanelUtil::SetTextWithEllipsis_OneLine(line, "一二三四五六");
	// One letter stays even where there is no room for any.
	EXPECT_EQ(line->text, "一...");
}

TEST_F(PanelWidgetsTest, PagesSnapAndTurn) {
	NodeRef panel =
	    Open(R"(<panel><frame width="400" height="300"><scroll name="Pages" style="row" gap="0"><NowScrollItemTips/>
		<node name="0" width="400"/><node width="400"/><node width="400"/><node width="400"/><node width="400"/>
	</scroll></frame></panel>)");
	auto pages = panel->Find<NowScrollItemTips>("Pages");
	auto view = panel->Find<Scroll>("Pages");
	std::vector<int> told;
	pages->getScrollItemTips = [&](int page) { told.push_back(page); };
	pages->ClickLift();
	// Taking the list out also empties it, so that each check sees only what was told since the
	// last.
	EXPECT_EQ(std::exchange(told, {}), std::vector{0});
	Drag(Middle(panel), Middle(panel) - Vec2{400, 0}, 10);
	// Five pages of 400 in a view of 400 leave 1600 to scroll, so a page is 400 / 1600 = 0.25.
	EXPECT_NEAR(view->Position().x, 0.25, 0.02);
	Input::Release();
	Step(120);
	EXPECT_EQ(std::exchange(told, {}), std::vector{1});
	EXPECT_NEAR(view->Position().x, 0.25, 0.001);
	pages->ClickRight();
	pages->ClickRight(); // not settled: only tells
	EXPECT_EQ(std::exchange(told, {}), (std::vector{2, 2}));
	Step(120);
	EXPECT_NEAR(view->Position().x, 0.5, 0.001);
	pages->Settargethorizontal(1);
	Step(120);
	// On the last page there is nowhere to go: it tells page 4 again.
	pages->ClickRight();
	EXPECT_EQ(told, std::vector{4});
	// The border between pages 1 and 2 lies at 0.375, halfway from 0.25 to 0.5.
	EXPECT_EQ(pages->GetIndex(0.37f), 1);
	told.clear();
	Input::Move(Middle(panel));
	for (int i = 0; i < 3; i++) Input::Turn(1);
	Step(120);
	EXPECT_NEAR(view->Position().x, 0.75, 0.001) << "one page, however fast the wheel turns";
	EXPECT_EQ(told, std::vector{3});
}

TEST_F(PanelWidgetsTest, ACountTellsWhileItIsTyped) {
	auto count = Open(R"(<panel><count name="Count"/></panel>)")->Find<CountControl>("Count");
	count->SetRange(5, 50);
	std::vector<int> told;
	count->changed.Add([&](int wanted) { told.push_back(wanted); });
	auto field = count->node->Find<InputField>("InputField");
	field->SetQuiet("");
	Tap(field->node);
	for (const char *digit : {"1", "2", "3"}) {
		Input::Type(digit);
		Step();
	}
	// 12 lies in the range and is told as it is; 123 is above it, so both the message and the
	// field become 50.
	EXPECT_EQ(told, (std::vector{12, 50})) << "1 is only the beginning of a count from 5 to 50";
	EXPECT_EQ(field->Value(), "50");
	Input::PressKey(KeyCode::Enter, true);
	Step();
}

TEST_F(PanelWidgetsTest, ABarFillsInItsTime) {
	NodeRef panel = Open(R"(<panel><bar name="b"><SliderChange/></bar></panel>)");
	auto bar = panel->Find<SliderChange>("b");
	auto image = panel->Find<Image>("b/Image");
	int done = 0;
	bar->Init(0.5f, [&](NodeRef which) { done += which == bar->node; });
	EXPECT_EQ(image->fill.amount, 0);
	// 15 steps are a quarter of a second, half of the bar's time. The 20 after them go past its
	// end.
	Step(15);
	EXPECT_NEAR(image->fill.amount, 0.5, 0.01);
	EXPECT_EQ(done, 0);
	Step(20);
	EXPECT_EQ(done, 1);
	// Without any time to fill, it is done within one step.
	bar->Init(0, [&](NodeRef) { done++; });
	Step();
	EXPECT_EQ(done, 2);
	bar->Init(0.1f, [&](NodeRef) { done++; });
	// A bar that is broken off never reports that it is done.
	bar->Break();
	Step(20);
	EXPECT_EQ(done, 2);
}

TEST_F(PanelWidgetsTest, ChildrenTakeTurnsAndTextsSpread) {
	NodeRef panel =
	    Open(R"(<panel><node name="turns"><ChildTakeTurnsShow/><node name="0"/><node name="1"/><node name="2"/></node>
		<text name="t"><TextSpacing SpacingSize="5"/>木头</text></panel>)");
	std::string seen;
	for (int i = 0; i < 21; i++) {
		for (auto &child : panel->Child("turns")->Children())
			if (child->Shown() && (seen.empty() || seen.back() != child->name[0])) seen += child->name;
		Step();
	}
	EXPECT_EQ(seen, "0120");
	panel->Find<TextSpacing>("t")->ResetSpacing();
	// The second call must not put spaces between the letters of the tags, or widen the gap.
	panel->Find<TextSpacing>("t")->ResetSpacing();
	EXPECT_EQ(panel->Find<Text>("t")->text, "木<size=5> </size>头");
}

TEST_F(PanelWidgetsTest, TheScreenScalesAndShowsOutlines) {
	Video::Open({.headless = true, .width = 1536, .height = 1024});
	// Against 1024 × 768 the screen is 1.5 times as wide and 4/3 as high. The root of 1.5 × 4/3 =
	// 2 is the scale.
	EXPECT_NEAR(ScreenFit::GetScaleFactor(), std::sqrt(2), 1e-5);
	auto shot = [] { return Video::Picture(Canvas::ScreenSize(), [](Painter &painter) { Canvas::Draw(painter); }); };
	// Covers x from 10 to 109 and y from 20 to 69. The line of 3 grows inwards: rows 20 to 22 are
	// green, row 23 is not.
	GLDrawLine::Instance->DrawRectangle({10, 20, 100, 50}, 3, {0, 1, 0, 1});
	auto picture = shot();
	Pixel green{0, 255, 0, 255};
	EXPECT_EQ(picture->Get(10, 20), green);
	EXPECT_EQ(picture->Get(109, 69), green);
	EXPECT_EQ(picture->Get(50, 22), green);
	EXPECT_NE(picture->Get(50, 23), green);
	EXPECT_NE(shot()->Get(10, 20), green) << "only once for each request";
}

TEST_F(PanelWidgetsTest, ASwipeFromTheRightEdgeAsksToLeave) {
	Open("<panel><SlidingScreen/></panel>");
	// Begins too far from the right edge to count, however long the way is.
	Drag({800, 300}, {200, 300}, 30);
	Input::Release();
	Step();
	EXPECT_FALSE(Canvas::Node()->Child("QuitPanel"));
	Drag({1000, 300}, {600, 300}, 30);
	// The question comes while the finger is still down; lifting it only resets the direction.
	EXPECT_EQ(SlidingScreen::Me->currentVector, SlidingScreen::left);
	EXPECT_TRUE(Canvas::Node()->Child("QuitPanel"));
	Input::Release();
	Step();
	EXPECT_EQ(SlidingScreen::Me->currentVector, SlidingScreen::nullVector);
}

} // namespace
