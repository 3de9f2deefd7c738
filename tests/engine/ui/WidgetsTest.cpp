/*
 * Works toggles, bars, texts, sliders, fields, choices and scroll views as a finger, a keyboard or
 * a wheel would, and checks what they show, hold and tell. Handlers write what they are told into
 * local variables, which are compared after the frames have run. A drag ends with the finger still
 * down, so the scroll tests choose when to let go, and that decides whether a list runs on. They
 * share OpenLists, whose sizes are the source of the fractions they expect.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Choice.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/ui/Screen.h"

namespace {

class WidgetsTest : public ScreenTest {
protected:
	static void Press(KeyCode key) {
		Input::PressKey(key, true);
		Step();
		Input::PressKey(key, false);
		Step();
	}
};

TEST_F(WidgetsTest, TogglesOfAGroupSwitchEachOtherOff) {
	NodeRef panel = Open(R"(<panel><row top="20">
		<toggle name="a" style="tab" group="tabs" on="true">A</toggle>
		<toggle name="b" style="tab" group="tabs">B</toggle>
		<toggle name="c">C</toggle>
	</row></panel>)");
	std::string told;
	for (std::string name : {"a", "b", "c"})
		panel->Find<Toggle>(name)->changed.Add([&, name](bool on) { told += name + (on ? "1" : "0"); });
	EXPECT_TRUE(panel->Child("a/Checkmark")->Shown());
	EXPECT_FALSE(panel->Child("b/Checkmark")->Shown());
	Tap(panel->Child("b"));
	// The toggle that goes off tells before the one that goes on. The exchange also empties the
	// record for the next check.
	EXPECT_EQ(std::exchange(told, ""), "a0b1");
	EXPECT_FALSE(panel->Child("a/Checkmark")->Shown());
	Tap(panel->Child("b"));
	EXPECT_EQ(told, "") << "one of the group stays on";
	// This one is in no group, so a second tap may switch it off again.
	Tap(panel->Child("c"));
	Tap(panel->Child("c"));
	EXPECT_EQ(std::exchange(told, ""), "c1c0");
	// The group still switches `b` off, but neither of the two tells anybody.
	panel->Find<Toggle>("a")->SetQuiet(true);
	EXPECT_FALSE(panel->Find<Toggle>("b")->On());
	EXPECT_EQ(told, "");
}

TEST_F(WidgetsTest, ABarWithoutAPictureIsAsLongAsItIsFull) {
	NodeRef panel = Open(R"(<panel><image name="Bar" color="#FF0000" width="200" height="20" fill="left"/></panel>)");
	for (float amount : {1.0f, 0.25f, 0.0f}) {
		panel->Find<Image>("Bar")->fill.amount = amount;
		auto picture = Video::Picture(Canvas::ScreenSize(), [](Painter &painter) { Canvas::Draw(painter); });
		// Counts the pure red pixels of the whole screen: at 0.25 there are 50 columns of 20
		// pixels, 1000 in all, and at 0 none.
		EXPECT_EQ(std::ranges::count(picture->Pixels().pixels, Pixel{255, 0, 0, 255}), int(200 * amount) * 20);
	}
}

TEST_F(WidgetsTest, TextsAreShownAsTheyAreRead) {
	NodeRef panel = Open(R"(<panel><text name="Text"/><input name="Field"/></panel>)");
	auto text = panel->Find<Text>("Text");
	// What is really drawn is compared by its width, since `text` itself keeps the raw string.
	auto widthOf = [&](const char *shown) {
		text->text = shown;
		return text->PreferredWidth();
	};
	// Long fractions are shortened: 72.60001 is shown as 72.6 and 0.001234 as 0.0012. 58.656 is
	// short enough to stay, and so do digits glued to a word, a number without a leading digit and
	// one with two dots. A count in brackets gets a space before it, also across a colour tag, but
	// not behind Chinese letters, where brackets around Chinese text become wide ones instead.
	constexpr std::pair<const char *, const char *> Cases[] = {
	    {"+72.60001%", "+72.6%"},
	    {"55.09999/200", "55.1/200"},
	    {"0.99999 2.00001", "1 2"},
	    {"x 0.001234", "x 0.0012"},
	    {"Pi3.14159", "Pi3.14159"},
	    {"58.656 .12345 1.2.34567", "58.656 .12345 1.2.34567"},
	    {"Drive off a boar(0/1)", "Drive off a boar (0/1)"},
	    {"Bones.<color=#FF0000>(0/2)</color>", "Bones. <color=#FF0000>(0/2)</color>"},
	    {"<color=#FF0000>Bones</color>(0/2)", "<color=#FF0000>Bones</color> (0/2)"},
	    {"野猪(0/1) (you)", "野猪(0/1) (you)"},
	    {"野猪 (<color=#FF0000>完成</color>)(0/1)", "野猪（<color=#FF0000>完成</color>）(0/1)"},
	};
	for (auto [raw, shown] : Cases) EXPECT_EQ(widthOf(raw), widthOf(shown)) << raw;
	auto field = panel->Find<InputField>("Field");
	auto typed = [&](const char *shown) {
		field->Set(shown);
		return panel->Find<Text>("Field/Text")->PreferredWidth();
	};
	// A field must show what was typed digit by digit, so here the longer number stays wider.
	EXPECT_GT(typed("1.23456"), typed("1.23"));
}

TEST_F(WidgetsTest, ASliderFollowsTheFinger) {
	NodeRef panel = Open(R"(<panel><slider name="s" low="10" high="20" whole="true" value="12"/></panel>)");
	auto slider = panel->Find<Slider>("s");
	std::vector<float> told;
	slider->changed.Add([&](float value) { told.push_back(value); });
	EXPECT_EQ(slider->Value(), 12);
	NodeRef area = panel->Child("s/Handle Slide Area"), handle = area->Child("Handle");
	// 12 lies at 0.2 of the way from 10 to 20, which is 0.3 of the width left of the middle.
	EXPECT_NEAR(Middle(handle).x, Middle(area).x - area->Size().x * 0.3f, 1);
	Drag(Middle(area), Middle(area) + Vec2{1000, 300});
	EXPECT_EQ(slider->Value(), 20);
	// Pressing the middle already sets 15; the drag then runs far past the right end, where the
	// value stops at 20.
	EXPECT_EQ(told.front(), 15);
	EXPECT_NEAR(Middle(handle).x, Middle(area).x + area->Size().x / 2, 1);
	slider->usable = false;
	Input::Release();
	Step();
	// A usable slider would go back to 15 here.
	Tap(area);
	EXPECT_EQ(slider->Value(), 20);
}

TEST_F(WidgetsTest, AFieldTakesWhatIsTyped) {
	NodeRef panel = Open(R"(<panel><input name="Name" hint="名字" most="5"/><button name="b" y="-100"/></panel>)");
	auto field = panel->Find<InputField>("Name");
	std::string changed, ended;
	field->changed.Add([&](std::string text) { changed = text; });
	field->ended.Add([&](std::string text) { ended += text + "."; });
	// No field has been tapped yet, so these letters go nowhere.
	Input::Type("lost");
	Step();
	EXPECT_EQ(field->Value(), "");
	EXPECT_TRUE(panel->Child("Name/Placeholder")->Shown());

	Tap(field->node);
	Input::Type("小明ab");
	Step();
	EXPECT_EQ(changed, "小明ab");
	EXPECT_FALSE(panel->Child("Name/Placeholder")->Shown());
	// The caret steps between a and b, and Backspace takes the a, which leaves 小明b. Of the four
	// letters typed next only two fit into the allowed five, and they go in before the b.
	Press(KeyCode::Left);
	Press(KeyCode::Backspace);
	Input::Type("的123");
	Step();
	EXPECT_EQ(panel->Find<Text>("Name/Text")->text, "小明的1b") << "at the caret, and no longer than allowed";
	EXPECT_EQ(ended, "");
	Press(KeyCode::Enter);
	EXPECT_EQ(std::exchange(ended, ""), "小明的1b.");
	Tap(field->node);
	Tap(panel->Child("b"));
	EXPECT_EQ(std::exchange(ended, ""), "小明的1b.") << "also when something else is pressed";
	// Zero lifts the limit, so the text can grow wider than its window.
	field->most = 0;
	Tap(field->node);
	Input::Type("a very long name that nobody could read at once");
	Step();
	Rect window = field->node->Box();
	auto shown = panel->Find<Text>("Name/Text");
	EXPECT_GT(shown->Laid().size.x, window.w);
	EXPECT_LT(shown->Laid().letters.back().place.x, window.w) << "its end is seen";
	for (int i = 0; i < 40; i++) Press(KeyCode::Left);
	EXPECT_GE(shown->Laid().letters.front().place.x, 0) << "or its beginning, when that is being mended";
	field->Set("小明 的1b");
	Step();
	Tap(field->node);
	const auto &letters = shown->Laid().letters;
	// The left edge of the second letter is the place just behind the first, so Backspace must
	// take 小.
	Vec2 behindFirst{shown->node->Box().x + letters[1].place.x, 0};
	Tap(Canvas::ToScreen(shown->node->ToWorld().Apply(behindFirst)));
	Press(KeyCode::Backspace);
	EXPECT_EQ(field->Value(), "明 的1b") << "the letter before the place that was tapped";
	Press(KeyCode::Back);
	EXPECT_FALSE(field->Editing());

	field->readOnly = true;
	Tap(field->node);
	Press(KeyCode::Backspace);
	EXPECT_EQ(field->Value(), "明 的1b");
	// The key is not sent through Press, which would let it go again before KeyDown is asked.
	Input::PressKey(KeyCode::Back, true);
	Step();
	EXPECT_TRUE(Input::KeyDown(KeyCode::Back)) << "there is no typing that it could end";
}

TEST_F(WidgetsTest, AChoiceOpensItsList) {
	NodeRef panel =
	    Open(R"(<panel><frame><choice name="c" items="木头|石头|铁"/></frame><button name="b" y="-200"/></panel>)");
	auto choice = panel->Find<Choice>("c");
	int told = -1;
	choice->changed.Add([&](int index) { told = index; });
	EXPECT_EQ(panel->Find<Text>("c/Label")->text, "木头");
	Tap(choice->node);
	Step();
	EXPECT_EQ(panel->At("Choices/List")->Size().x, choice->node->Size().x);
	// Entries are named by their index from 0, so this one is 铁. Choosing removes the whole
	// Choices node.
	Tap(panel->At("Choices/List/2"));
	EXPECT_EQ(told, 2);
	EXPECT_EQ(panel->Find<Text>("c/Label")->text, "铁");
	EXPECT_FALSE(panel->Child("Choices"));
	Tap(choice->node);
	Tap(panel->Child("b"));
	EXPECT_FALSE(panel->Child("Choices")) << "a tap elsewhere closes it";
	EXPECT_EQ(choice->Index(), 2);
}

class ScrollTest : public WidgetsTest {
protected:
	/// A row of pages, each with a list of `items` buttons.
	NodeRef OpenLists(int items) {
		// With ten items the list is 1000 high in a window of 400 and can move by 600; the two
		// pages are 800 wide and can move by 400. Positions are fractions of these ways. The
		// hidden Item is only the pattern for the copies and takes no room.
		NodeRef panel = Open(R"(<panel><frame width="400" height="400">
			<scroll name="Pages" style="row" gap="0">
				<scroll name="List" width="400" height="fill" gap="0"><button name="Item" hidden="true" width="fill" height="100"/></scroll>
				<node name="Second" width="400"/>
			</scroll>
		</frame></panel>)");
		NodeRef content = panel->At("Pages/Viewport/Content/List/Viewport/Content");
		for (int i = 0; i < items; i++) {
			NodeRef item = content->Child("Item")->Clone(content);
			item->name = std::to_string(i);
			item->Show(true);
		}
		Step();
		return panel;
	}
};

TEST_F(ScrollTest, ListsAndPagesShareTheirDrags) {
	NodeRef panel = OpenLists(10);
	auto pages = panel->Find<Scroll>("Pages"), list = panel->Find<Scroll>("Pages/Viewport/Content/List");
	int clicks = 0;
	for (auto &button : panel->All<Button>()) button->click.Add([&] { clicks++; });
	Vec2 middle = Middle(panel);
	// The top of a list is 1 and its end 0, while sideways 0 is the left.
	EXPECT_EQ(list->Position(), Vec2(0, 1));
	// The drag is mostly upright, so the list takes it and the pages stay. 150 of 600 brings it to
	// 0.75.
	Drag(middle, middle + Vec2{20, 150});
	EXPECT_NEAR(list->Position().y, 1 - 150 / 600.0f, 0.03);
	EXPECT_EQ(pages->Position().x, 0);
	Input::Release();
	Step(60);
	EXPECT_LT(list->Position().y, 0.7) << "it runs on for a while";
	Vec2 rest = list->Position();
	Step(200);
	rest = list->Position();
	Step(10);
	EXPECT_EQ(list->Position(), rest);

	Drag(middle, middle - Vec2{150, 20});
	EXPECT_EQ(list->Position(), rest) << "sideways drags go to the outer view";
	EXPECT_NEAR(pages->Position().x, 150 / 400.0f, 0.05);
	Input::Release();
	Step();
	// Both drags began on a button, and neither may count as a click.
	EXPECT_EQ(clicks, 0);
	// Brings the list back under the middle of the screen for the tap.
	pages->SetPosition({0, 1});
	Tap(middle);
	EXPECT_EQ(clicks, 1);
	Input::Turn(-100);
	Step();
	EXPECT_EQ(list->Position().y, 0);
	// A view that is not free ignores the wheel; otherwise this turn would lift the list off its
	// end.
	list->free = false;
	Input::Turn(1);
	Step();
	EXPECT_EQ(list->Position().y, 0);
}

TEST_F(ScrollTest, TheWheelMovesTheListAlsoOverTheRowsInIt) {
	NodeRef panel = Open(R"(<panel><scroll name="List" width="300" height="200">
		<scroll name="Prizes" style="row" width="300" height="200"><node width="900" height="100"/></scroll>
		<node name="Rest" width="300" height="400"/>
	</scroll></panel>)");
	auto list = panel->Find<Scroll>("List"), prizes = panel->Find<Scroll>("List/Viewport/Content/Prizes");
	Input::Move(Middle(panel));
	Input::Turn(-1);
	Step();
	EXPECT_LT(list->Position().y, 1);
	EXPECT_EQ(prizes->Position().x, 0);
	list->SetPosition({0, 1});
	// Without Rest the content is 200 high in a window of 200. The list has nothing left to move,
	// so the wheel goes to the row inside.
	panel->At("List/Viewport/Content/Rest")->Show(false);
	Step(2);
	Input::Turn(-1);
	Step();
	EXPECT_GT(prizes->Position().x, 0) << "where the list has no use for it";
}

TEST_F(ScrollTest, AListStaysWhereAFingerHasHeldItStill) {
	// A hundred items leave 9600 to move, so the list would have plenty of room to run on.
	NodeRef panel = OpenLists(100);
	auto list = panel->Find<Scroll>("Pages/Viewport/Content/List");
	Vec2 middle = Middle(panel);
	Drag(middle, middle + Vec2{0, 150});
	// A quarter of a second without movement must use up the speed of the drag.
	Step(15);
	Vec2 rest = list->Position();
	Input::Release();
	Step(30);
	EXPECT_EQ(list->Position(), rest);
}

TEST_F(ScrollTest, ASwipeThatBeginsOnASliderMovesTheList) {
	NodeRef panel = Open(R"(<panel><scroll name="List" width="300" height="200">
		<node name="Entry" width="300" height="200"><slider name="Slider" width="200" height="50"/></node>
		<node width="300" height="400"/>
	</scroll></panel>)");
	auto list = panel->Find<Scroll>("List");
	auto slider = panel->All<Slider>().front();
	Vec2 middle = Middle(slider->node);
	Drag(middle, middle + Vec2{5, 90});
	Input::Release();
	Step(90);
	// The finger went down on the middle of the slider, yet the value is untouched: within a list,
	// an upright swipe must not leave 0.5 behind.
	EXPECT_EQ(slider->Value(), 0);
	EXPECT_LT(list->Position().y, 0.9f);
	list->SetPosition({0, 1});
	Tap(middle);
	EXPECT_NEAR(slider->Value(), 0.5f, 0.02f);
	Drag(middle, middle + Vec2{300, 5});
	Input::Release();
	Step();
	EXPECT_EQ(slider->Value(), 1);
}

TEST_F(ScrollTest, ATapOnAFastListOnlyStopsIt) {
	NodeRef panel = OpenLists(100);
	auto list = panel->Find<Scroll>("Pages/Viewport/Content/List");
	int clicks = 0, presses = 0;
	for (auto &button : panel->All<Button>()) {
		button->click.Add([&] { clicks++; });
		button->node->Add<EventTrigger>()->down.Add([&](auto &) { presses++; });
	}
	Vec2 middle = Middle(panel);
	Drag(middle, middle + Vec2{0, 150});
	Input::Release();
	Step(5);
	EXPECT_TRUE(list->RunsFast());
	// The drag itself began with a press on a button, so only what follows is counted.
	presses = 0;
	Tap(middle);
	EXPECT_EQ(clicks + presses, 0);
	Vec2 rest = list->Position();
	Step(30);
	EXPECT_EQ(list->Position(), rest);
	// The list stands now, and the same tap counts as a click again.
	Tap(middle);
	EXPECT_EQ(clicks, 1);

	list->SetPosition({0, 0});
	// Pulls further in the direction in which the list has already come to its end.
	Drag(middle, middle + Vec2{0, 150});
	Input::Release();
	Step(5);
	EXPECT_FALSE(list->RunsFast()) << "at its end it stands";
}

TEST_F(ScrollTest, WhatIsOutsideTheWindowTakesNoTaps) {
	NodeRef panel = OpenLists(10);
	NodeRef last = panel->At("Pages/Viewport/Content/List/Viewport/Content/9");
	EXPECT_FALSE(Input::HitTop(Middle(last)));
	auto list = panel->Find<Scroll>("Pages/Viewport/Content/List");
	list->SetPosition({0, 0});
	// No frame has run since the list was moved: both the place of the row and the search for what
	// lies there follow the new position at once.
	EXPECT_TRUE(Input::HitTop(Middle(last))->Inside(*last));
	// Most entries go away: what is left is seen.
	for (int i = 2; i < 10; i++) list->Content()->Child(std::to_string(i))->Remove();
	Step(2);
	// Two rows of 100 fit into the window of 400, so nothing is left to move and the list counts
	// as being at its top.
	EXPECT_EQ(list->Position(), Vec2(0, 1));
	NodeRef first = list->Content()->Child("0");
	EXPECT_TRUE(Input::HitTop(Middle(first))->Inside(*first));
}

} // namespace
