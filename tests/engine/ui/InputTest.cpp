/*
 * Plays fingers and keys against panels made from layout text and checks who hears what.
 * Input::Press, Move, Release and PressKey hand in what a player does, and Step lets the engine
 * deal with it; Tap and Drag bundle such calls. Touched and Dragged write their label and a mark
 * for each event into one shared string, which Told empties. Many of the tests guard against taps
 * that would land on something the player had not yet seen.
 */
#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "tests/engine/ui/Screen.h"

namespace {

/// Writes down what fingers do to it.
class Touched : public Component {
public:
	std::string label;
	bool drags = false;
	FIELDS(label, drags)

	static inline std::string told;
	static std::string Told() { return std::exchange(told, ""); }
	void Tell(const char *what) { told += (told.empty() ? "" : " ") + label + what; }
	void PointerDown(const PointerEvent &) override { Tell("v"); }
	void PointerUp(const PointerEvent &) override { Tell("^"); }
	void PointerEnter(const PointerEvent &) override { Tell("+"); }
	void PointerExit(const PointerEvent &) override { Tell("-"); }
	void Click(const PointerEvent &) override { Tell("!"); }
};
// Makes the component known by its name, so that the layouts below can write it as an element.
COMPONENT_NAME(Touched)

class Dragged : public Component {
public:
	std::string label;
	bool passes = false;
	FIELDS(label, passes)
	void DragBegin(const PointerEvent &) override {
		// A component that passes hands the drag on from within DragBegin and writes no mark.
		if (passes)
			Input::PassDrag();
		else
			Touched::told += " " + label + "[";
	}
	// Sums up the movement, so a test can tell from where the drag was counted.
	void Drag(const PointerEvent &event) override { way += event.delta; }
	// Unlike Tell, this puts a blank in front even when nothing has been told yet, hence the
	// expected " outer] item-".
	void DragEnd(const PointerEvent &) override { Touched::told += " " + label + "]"; }
	Vec2 way;
};
COMPONENT_NAME(Dragged)

class InputTest : public ScreenTest {
protected:
	void SetUp() override {
		ScreenTest::SetUp();
		// The string is static and would otherwise still hold what an earlier test left.
		Touched::told.clear();
	}
};

TEST_F(InputTest, TheTopmostHitHandsOnWhatItDoesNotHear) {
	NodeRef panel = Open(R"(<panel>
		<image name="back"><Touched label="back"/></image>
		<image name="box" width="400" height="400"><Touched label="box"/>
			<image name="inner" width="100" height="100"/>
			<text name="label" x="100" width="100" height="100">words take no taps</text>
		</image>
		<image name="glass" width="50" height="50" hit="false"/>
		<image name="flat" width="400" height="400" scale="0 1"/>
		<node name="closed"><Group hit="false"/><image/></node>
	</panel>)");
	// glass, flat and closed come later and so lie above box, but two are closed to hits and one
	// is squeezed to no width, so the press goes through to inner.
	EXPECT_EQ(Input::HitTop(Middle(panel)), panel->Child("box/inner"));
	// A text takes no hits, so the image behind it does.
	EXPECT_EQ(Input::HitTop(Middle(panel->Child("box/label"))), panel->Child("box"));
	EXPECT_EQ(Input::HitTop({5, 5}), panel->Child("back"));
	Tap(panel->Child("box/inner"));
	// inner has nothing that listens, so its parent box hears the tap. back lies below as well but
	// is no parent of it, and hears nothing.
	EXPECT_EQ(Touched::Told(), "box+ boxv box^ box! box-");
}

TEST_F(InputTest, APressThatIsLetGoElsewhereDoesNotClick) {
	NodeRef panel = Open(R"(<panel>
		<image name="a" x="-200" width="100" height="100"><Touched label="a"/></image>
		<image name="b" x="200" width="100" height="100"><Touched label="b"/></image>
	</panel>)");
	Drag(Middle(panel->Child("a")), Middle(panel->Child("b")), 2);
	Input::Release();
	Step();
	// The release goes to a, which was pressed, although the finger is over b by then. Neither is
	// clicked.
	EXPECT_EQ(Touched::Told(), "a+ av a- b+ a^ b-");
	// Both ends of a quick tap are seen, a frame apart.
	Input::Press(Middle(panel->Child("b")));
	Input::Release();
	Step();
	EXPECT_TRUE(Input::Down() && Input::Held() && !Input::Up());
	ASSERT_EQ(Input::Touches().size(), 1u);
	EXPECT_EQ(Input::Touches()[0].phase, Input::Touch::Phase::Began);
	Step();
	// Press and Release came before the same Step, yet the release is told one frame later, so a
	// game that looks once a frame misses neither.
	EXPECT_TRUE(!Input::Down() && !Input::Held() && Input::Up());
	EXPECT_EQ(Touched::Told(), "b+ bv b^ b! b-");
}

TEST_F(InputTest, TheSecondOfTwoQuickTapsIsNotForAnotherScreen) {
	// Long enough that the next tap no longer counts as the second of a quick pair.
	constexpr int AWhile = 20; // frames
	constexpr const char *Layout = R"(<panel><image name="item" width="100" height="100"><Button/><Touched label="{0}"/></image></panel>)";
	// The second panel opened lies on top, so above covers below at the same place.
	NodeRef below = Open(Format(Layout, "below"), "Below"), above = Open(Format(Layout, "above"), "Above");
	Vec2 place = Middle(above->Child("item"));
	NodeRef come;
	below->Child("item")->Get<Button>()->click.Add([&] { come = Open(Format(Layout, "come"), "Come"); });
	above->Child("item")->Get<Button>()->click.Add([&] { above->Remove(); });

	for (int taps = 0; taps < 3; taps++) Tap(place);
	// The first tap removes above. The two that follow would meet below, on another screen, and
	// are dropped.
	EXPECT_EQ(Touched::Told(), "above+ abovev above^ above! above-") << "what lay below hears nothing";
	Step(AWhile);
	for (int taps = 0; taps < 3; taps++) Tap(place);
	EXPECT_EQ(Touched::Told(), "below+ belowv below^ below! below-") << "nor does what has come";
	Step(AWhile);
	// The screen that was tapped is still there this time, so both quick taps count.
	for (int taps = 0; taps < 2; taps++) Tap(place);
	EXPECT_EQ(Touched::Told(), "come+ comev come^ come! come- come+ comev come^ come! come-");
	come->Remove();
	Step();
	// 45 to the side is still on the item, whose half width is 50, but far enough from the last
	// tap to stand for itself.
	Tap(place + Vec2{45, 0});
	EXPECT_EQ(Touched::Told(), "below+ belowv below^ below! below-") << "another place is another tap";
}

/// On one screen it counts for what could be seen there, also below what was tapped.
TEST_F(InputTest, TheSecondOfTwoQuickTapsIsNotForAButtonThatHasJustCome) {
	NodeRef panel = Open(R"(<panel>
		<image name="low" width="100" height="100"><Touched label="low"/><Button/></image>
		<image name="high" width="100" height="100"><Touched label="high"/><Button/></image>
		<image name="pay" width="100" height="100" hidden="true"><Button/><Touched label="pay"/></image>
	</panel>)");
	Vec2 place = Middle(panel->Child("low"));
	panel->Child("high")->Get<Button>()->click.Add([&] { panel->Child("high")->Show(false); });
	panel->Child("low")->Get<Button>()->click.Add([&] { panel->Child("pay")->Show(true); });
	for (int taps = 0; taps < 4; taps++) Tap(place);
	// high is hidden by its own click and so gets no "-". The second tap may go to low, which was
	// already on the screen; the last two meet pay, which has just come, and are dropped.
	EXPECT_EQ(Touched::Told(), "high+ highv high^ high! low+ lowv low^ low! low-");
	Step(20);
	Tap(place);
	EXPECT_EQ(Touched::Told(), "pay+ payv pay^ pay! pay-");
}

TEST_F(InputTest, TheSecondOfTwoQuickTapsIsNotForTheNextOfAList) {
	NodeRef panel = Open(R"(<panel>
		<image name="first" width="100" height="50"><Touched label="first"/><Button/></image>
		<image name="next" y="-50" width="100" height="50"><Button/><Touched label="next"/></image>
	</panel>)");
	Vec2 place = Middle(panel->Child("first"));
	panel->Child("first")->Get<Button>()->click.Add([&] {
		panel->Child("first")->Show(false);
		// Moves the next entry to the middle, where first has just been, as a list does that
		// closes up.
		panel->Child("next")->SetLocalPos({});
	});
	for (int taps = 0; taps < 2; taps++) Tap(place);
	// The second tap would meet next, which was in another place when the finger first came down.
	EXPECT_EQ(Touched::Told(), "first+ firstv first^ first!");
	Step(20);
	// After a while both taps count, since next stays where it is.
	for (int taps = 0; taps < 2; taps++) Tap(place);
	EXPECT_EQ(Touched::Told(), "next+ nextv next^ next! next- next+ nextv next^ next! next-");
}

TEST_F(InputTest, TheSecondOfTwoQuickTapsIsNotForAButtonThatSaysSomethingElseByNow) {
	NodeRef panel = Open(R"(<panel>
		<image name="item" width="100" height="50"><Touched label="b"/><Button/><text name="text">Raise (1)</text></image>
	</panel>)");
	Vec2 place = Middle(panel->Child("item"));
	auto label = panel->Child("item/text")->Get<Text>();
	int taps = 0;
	// The first click changes just the number, so the second and third still count. The third
	// click turns the word into "Sell", and the fourth tap is dropped, which leaves taps at 3.
	panel->Child("item")->Get<Button>()->click.Add([&] { label->text = ++taps < 3 ? "Raise (2)" : "Sell"; });
	for (int times = 0; times < 4; times++) Tap(place);
	EXPECT_EQ(taps, 3) << "a number is no other word";
	Step(20);
	Tap(place);
	EXPECT_EQ(taps, 4);
	Touched::Told();
}

TEST_F(InputTest, ADragEndsThePressAndGoesToWhoWantsIt) {
	NodeRef panel = Open(R"(<panel>
		<image name="outer" width="600" height="600"><Dragged label="outer"/>
			<image name="inner" width="300" height="300"><Dragged label="inner" passes="true"/>
				<image name="item" width="100" height="100"><Touched label="item"/></image>
			</image>
		</image>
	</panel>)");
	Vec2 from = Middle(panel->Child("outer/inner/item"));
	// 9 units are too little for a drag, so the press still ends in a click.
	Drag(from, from + Vec2{9, 0});
	Input::Release();
	Step();
	EXPECT_EQ(Touched::Told(), "item+ itemv item^ item! item-") << "a finger that trembles still taps";
	Drag(from, from + Vec2{40, 0});
	// The press ends when the drag begins: item gets its "^" without a click. inner passes the
	// drag on, so outer gets it.
	EXPECT_EQ(Touched::Told(), "item+ itemv outer[ item^");
	Input::Release();
	Step();
	EXPECT_EQ(Touched::Told(), " outer] item-");
	// The way until it counts as a drag is left out, about 12 of the 40 units.
	EXPECT_NEAR(panel->Child("outer")->Get<Dragged>()->way.x, 28, 4.1) << "from where it became a drag";
}

TEST_F(InputTest, WhatOneFingerRemovesTheOtherDoesNotClick) {
	NodeRef panel = Open(R"(<panel>
		<image name="renew" x="-200" width="100" height="100"><Button/></image>
		<node name="list"><image name="entry" x="200" width="100" height="100"><Button/></image></node>
	</panel>)");
	int clicks = 0;
	panel->Child("renew")->Get<Button>()->click.Add([&] { panel->Child("list")->Remove(); });
	panel->Child("list/entry")->Get<Button>()->click.Add([&] { clicks++; });
	Input::Press(Middle(panel->Child("renew")), 0);
	Input::Press(Middle(panel->Child("list/entry")), 1);
	Step(2);
	// Both fingers are lifted before the same Step. The click of the first removes the list, so
	// the entry under the second must not be clicked any more.
	for (int finger : {0, 1}) Input::Release(finger);
	Step();
	EXPECT_FALSE(panel->Child("list"));
	EXPECT_EQ(clicks, 0);
}

/// The entry under the finger is still the one that he has pressed, unless another has taken its place.
TEST_F(InputTest, TwoFingersOnOneButtonPressItOnce) {
	NodeRef button =
	    Open("<panel><image name='button' width='100' height='100'><Button/></image></panel>")->At("button");
	int clicks = 0;
	button->Get<Button>()->click.Add([&] {
		clicks++;
		EXPECT_TRUE(Input::Up()) << "whichever finger it was";
		// The pointer stands with finger 1, which is 20 to the right of the middle, while finger 0
		// is 20 to the left.
		EXPECT_GT(Input::Pointer().x, Middle(button).x);
	});
	Input::Press(Middle(button) - Vec2{20, 0}, 0);
	Step(5);
	Input::Press(Middle(button) + Vec2{20, 0}, 1);
	Step();
	// A second finger counts as a new press, for one frame, although the first is still held.
	EXPECT_TRUE(Input::Down());
	Step();
	EXPECT_FALSE(Input::Down());
	// The finger that came last is lifted first. That clicks the button, and lifting the other one
	// adds no second click.
	for (int finger : {1, 0}) {
		Input::Release(finger);
		Step(5);
	}
	EXPECT_EQ(clicks, 1);
}

TEST_F(InputTest, AFingerMaySlideALittleOverTheEdge) {
	NodeRef panel = Open(R"(<panel>
		<image name="one" width="100" height="100"><Button/></image>
		<image name="other" x="100" width="100" height="100"><Button/></image>
	</panel>)");
	std::string heard;
	for (const char *name : {"one", "other"})
		panel->Child(name)->Get<Button>()->click.Add([&heard, name] { heard += name; });
	// The half width is 50, so the press begins 3 units inside the right edge, where other
	// adjoins.
	Vec2 edge = Middle(panel->Child("one")) + Vec2{47, 0};
	// 8 units end 5 beyond the edge and still click one. 20 units end 17 beyond and click neither;
	// heard is not emptied between the rounds, so it stays "one".
	for (float way : {8.0f, 20.0f}) {
		Drag(edge, edge + Vec2{way, 0});
		Input::Release();
		Step(30);
		EXPECT_EQ(heard, "one") << way;
	}
}

TEST_F(InputTest, AListMayBeFilledAnewUnderTheFinger) {
	NodeRef panel = Open(R"(<panel><node name="list" width="400" height="200"/>
		<node name="entry" width="400" height="100" hidden="true"><text name="name"/>
			<image name="buy" width="100" height="60"><Button/><text>Buy</text></image></node></panel>)");
	std::string bought;
	auto fill = [&](const std::string &what) {
		// Remove takes effect at the end of the frame, so the old entry is first taken out of the
		// list; otherwise two children would be called "0" for a while.
		if (NodeRef old = panel->Child("list/0")) old->MoveTo({}), old->Remove();
		NodeRef entry = panel->Child("entry")->Clone(panel->Child("list"));
		entry->name = "0";
		entry->Find<Text>("name")->text = what;
		// The text is copied into the handler, since the reference ends with this call and the
		// click comes later.
		entry->Find<Button>("buy")->click.Add([&bought, what] { bought += what; });
		entry->Show(true);
	};
	auto press = [&](const std::string &before, const std::string &after) {
		fill(before);
		// The entry has to stand for a while, or the press could be dropped as meant for what was
		// there before.
		Step(20);
		Input::Press(Middle(panel->Child("list/0/buy")));
		Step(2);
		// The list is filled again between press and release, so the button that was pressed no
		// longer exists when the finger is lifted.
		fill(after);
		Step(2);
		Input::Release();
		Step();
		return std::exchange(bought, "");
	};
	// An entry that says the same takes over the press and is clicked; one with another name is
	// not.
	EXPECT_EQ(press("axe", "axe"), "axe");
	EXPECT_EQ(press("axe", "bow"), "");
}

TEST_F(InputTest, TheBackKeyEndsTypingBeforeAnythingElse) {
	NodeRef panel = Open(R"(<panel><input name="name" width="300" height="60"/></panel>)");
	Tap(panel->Child("name"));
	for (bool leadsBack : {false, true}) {
		// In the first round the field is selected and takes the key for itself. That ends the
		// typing, so in the second round the key reaches the game.
		EXPECT_EQ(Input::Selected() == panel->Child("name"), !leadsBack);
		Input::PressKey(KeyCode::Back, true);
		Step();
		EXPECT_EQ(Input::Key(KeyCode::Back), leadsBack);
		Input::PressKey(KeyCode::Back, false);
		Step(2);
		EXPECT_FALSE(Input::Key(KeyCode::Back));
	}
}

TEST_F(InputTest, WhatIsPressedMayDisappear) {
	NodeRef panel = Open(
	    R"(<panel><image name="item" width="100" height="100"><Button/><Touched label="item"/><Dragged/></image></panel>)");
	NodeRef item = panel->Child("item");
	Vec2 place = Middle(item);
	int clicks = 0;
	item->Get<Button>()->click.Add([&] {
		clicks++;
		// The click removes the node that it came from and the panel around it, while the input is
		// still dealing with the release.
		item->Remove();
		panel->Remove();
	});
	Input::Press(place);
	Step();
	// Hidden between press and release, the item gets neither drag nor click, and moving and
	// lifting the finger must do no harm.
	item->Show(false);
	Input::Move(place + Vec2{100, 0});
	Step();
	Input::Release();
	Step();
	EXPECT_EQ(clicks, 0);
	item->Show(true);
	Tap(place);
	EXPECT_EQ(clicks, 1);
	EXPECT_FALSE(item);
	// Nothing is left at this place. A tap and a press there must find nothing and select nothing.
	Tap(place);
	Input::Press(place);
	Step();
	EXPECT_FALSE(Input::Selected());
}

TEST_F(InputTest, APressSelectsTheControlThatItMeets) {
	NodeRef panel = Open(
	    R"(<panel><button name="a" x="-200">A</button><button name="b" x="200"><image name="icon"/></button></panel>)");
	// The icon inside is no control itself, so its button is selected.
	Tap(panel->Child("b/icon"));
	EXPECT_EQ(Input::Selected(), panel->Child("b"));
	Tap(panel->Child("a"));
	EXPECT_EQ(Input::Selected(), panel->Child("a"));
	// A press that meets no control takes the selection away.
	Tap(Vec2{5, 5});
	EXPECT_FALSE(Input::Selected());
}

TEST_F(InputTest, OnlyWhatIsSeenOfAPictureTakesTaps) {
	auto texture = std::make_shared<Texture>(10, 10, Pixel{255, 255, 255, 255});
	for (int y = 0; y < 10; y++)
		for (int x = 0; x < 5; x++) texture->Put(x, y, {255, 255, 255, 100}); // the left half is faint
	Sprite sprite;
	sprite.texture = texture;
	NodeRef panel = Open(R"(<panel><image name="map" width="200" height="200" hitAlpha="0.5"/></panel>)");
	panel->Child("map")->Get<Image>()->sprite = &sprite;
	Vec2 middle = Middle(panel->Child("map"));
	// The point lies in the faint half, whose alpha of 100 / 255 = 0.39 is below the hitAlpha of
	// 0.5.
	EXPECT_FALSE(Input::HitTop(middle - Vec2{50, 0}));
	EXPECT_EQ(Input::HitTop(middle + Vec2{50, 0}), panel->Child("map"));
}

} // namespace
