/*
 * Plays presses, moves and pauses of a finger on the screen and compares what the gesture
 * components report with an expected string. Callbacks append words to one shared text, heard, so
 * a single comparison covers both which events came and their order. Play turns a short script
 * into input, with at least one frame after each step, because the components work frame by frame.
 * The tests go from telling taps, long presses and drags apart, through reach and polling, to who
 * receives a drag, dropping a piece and a joystick.
 */
#include "engine/base/Texts.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/ui/Image.h"
#include "game/ui/gestures/FingerReach.h"
#include "game/ui/gestures/ListenClickEventType.h"
#include "game/ui/gestures/OnButtonPressed.h"
#include "game/ui/gestures/OnDragHandler.h"
#include "game/ui/gestures/Rocker.h"
#include "game/ui/gestures/ScrollItem.h"
#include "game/ui/gestures/UIDragByMocha.h"
#include "tests/engine/ui/Screen.h"

#include <gmock/gmock.h>

namespace {

/// Fingers on a screen with a square of 100 units in its middle.
class GesturesTest : public ScreenTest {
protected:
	std::string heard;
	NodeRef square;
	// The middle of a screen of 1024 x 768. The square reaches 50 to each side of it, so an offset
	// of 47 is just inside and 53 just outside.
	const Vec2 middle{512, 384};

	void SetUp() override {
		ScreenTest::SetUp();
		square = Open("<panel><image name='Square' width='100' height='100'/></panel>")->At("Square");
	}
	void Hear(const std::string &what) { heard += (heard.empty() ? "" : " ") + what; }
	/// "down", "down X", "up", "move X" or a number of seconds, one after the other.
	void Play(std::string_view script) {
		heard.clear();
		for (const std::string &step : Split(script, ", ")) {
			// "down" alone leaves an empty number, which has to read as 0 to press in the middle.
			if (step.starts_with("down"))
				Input::Press(middle + Vec2{ToFloat(step.substr(4)), 0});
			else if (step == "up")
				Input::Release();
			else if (step.starts_with("move "))
				Input::Move(middle + Vec2{ToFloat(step.substr(5)), 0});
			else
				Step(int(ToFloat(step) * 60) - 1);
			Step();
		}
	}
};

TEST_F(GesturesTest, AreToldApart) {
	struct {
		// Which events have a listener is part of each case, since it changes how the same fingers
		// are understood. With a listener for double taps a single click is held back: after 0.1
		// seconds nothing is heard, after 0.5 the click. With only drags listened to, even a press
		// without any movement ends as a drag, while next to clicks a way of 7 is still a tap.
		const char *listens, *script, *heard;
	} cases[] = {
	    {"click long", "down, 0.1, up, 0.1", "click"},
	    {"click long", "down, 0.1, up, 0.05, down, 0.05, up, 0.1", "click click"},
	    {"click long", "down, 0.5, up, 0.1", "click"}, // many tap slowly
	    {"click long", "down, 1.3, up, 0.5", "long long"},
	    {"click long", "down, 0.7, up, 0.05, down, 0.1, up, 0.1", "long click"},
	    {"click long drag", "down, 0.1, move 15, 0.1, move 0, up, 0.1", "drag end"},
	    {"click long drag", "down, 0.1, move 13, up, 0.5", "drag end"},
	    {"click long drag", "down, 0.05, move 3, 0.05, move 7, up, 0.5", "click"}, // a finger is never quite still
	    {"click long drag", "down, 0.4, move 4, 0.3, up, 0.5", "long"},
	    {"click long", "down 47, move 53, 0.05, move 90, up, 0.5", ""}, // a swipe that begins at its edge
	    {"click long", "down 47, move 53, 0.05, up, 0.5", "click"},     // a tap there
	    {"click double", "down, 0.05, up, 0.1", ""},
	    {"click double", "down, 0.05, up, 0.5", "click"},
	    {"click double", "down, 0.05, up, 0.05, down, 0.05, up, 0.5", "double"},
	    {"drag", "down, up, 0.1", "drag end"},
	};
	for (auto &c : cases) {
		SCOPED_TRACE(std::string(c.listens) + ": " + c.script);
		auto gestures = square->Add<ListenClickEventType>();
		std::string listens = c.listens;
		auto hear = [this](const char *what) {
			// The events pass different arguments after the object, so the listener takes any
			// number of them.
			return [this, what](NodeRef object, auto...) {
				EXPECT_EQ(object, square);
				// Drags are told again and again while the finger moves; a row of them is written
				// down as one word.
				if (what != std::string("drag") || !heard.ends_with("drag")) Hear(what);
			};
		};
		if (listens.find("click") != listens.npos) gestures->ClickOBJEvent.Add(hear("click"));
		if (listens.find("long") != listens.npos) gestures->LongClickOBJEvent.Add(hear("long"));
		if (listens.find("double") != listens.npos) gestures->DoubleClickEvent.Add(hear("double"));
		if (listens.find("drag") != listens.npos) {
			gestures->DragMoveEvent.Add(hear("drag"));
			gestures->DragEndEvent.Add(hear("end"));
		}
		Step(30);
		Play(c.script);
		EXPECT_EQ(heard, c.heard);
		// Each case gets a component of its own, because listeners and half-finished gestures of
		// the last one would be heard in the next. The half second before and after keeps their
		// times apart.
		square->Drop<ListenClickEventType>();
		Step(30);
	}
}

TEST_F(GesturesTest, AFingerReachesALittleBesideWhatIsSeen) {
	NodeRef objects = Open(R"(<panel>
		<node name="away"><image name="Image" width="100" height="100"/></node>
		<node name="small"><image name="Image" x="-25" width="15" height="100"/></node>
		<node name="thin"><image name="Image" width="100" height="100"/></node>
	</panel>)");
	auto texture = std::make_shared<Texture>(10, 10, Pixel{255, 255, 255, 255});
	for (int y = 0; y < 10; y++)
		for (int x = 0; x < 5; x++) texture->Put(x, y, {255, 255, 255, 0}); // the left half is empty
	// The image only gets a pointer to this local sprite, so the pointer has to be cleared again
	// at the end of the test, before the sprite goes.
	Sprite sprite;
	sprite.texture = texture;
	objects->At("away")->scale = {}; // what is yet to come lies under no finger
	NodeRef thin = objects->At("thin/Image"), small = objects->At("small/Image");
	auto image = thin->Get<Image>();
	image->sprite = &sprite;
	// With this limit the empty left half of the picture, from -50 to 0, does not take a finger by
	// itself; only the right half does.
	image->hitAlpha = 0.5f;
	thin->Add<FingerReach>();
	EXPECT_EQ(Input::HitTop(middle + Vec2{30, 0}), thin);
	// 9 to the left of the middle is over the empty half, but near enough to the visible one for
	// FingerReach.
	EXPECT_EQ(Input::HitTop(middle - Vec2{9, 0}), thin);
	// 20 is too far from it. The small image covers -32.5 to -17.5 and is hit directly.
	EXPECT_EQ(Input::HitTop(middle - Vec2{20, 0}), small);
	// Now it covers -17.5 to -2.5, so at -9 a direct hit on it competes with the mere reach of the
	// thin one.
	small->SetLocalPos({-10, 0});
	EXPECT_EQ(Input::HitTop(middle - Vec2{9, 0}), small) << "what the finger is on comes first";
	image->sprite = nullptr;
}

TEST_F(GesturesTest, APressIsAskedFor) {
	struct {
		// Getstate tells 1 for a tap, 2 for a long press and 3 for a drag; 0 means nothing
		// happened. A tap or a drag may show in one frame only, or the digit would be written
		// twice.
		const char *script, *states;
	} cases[] = {
	    {"down, 0.1, up, 0.1", "1"},         {"down, 0.5, up, 0.1", "1"},          {"down, 0.8, up, 0.1", "2 2 2"},
	    {"down, 0.1, move 4, up, 0.1", "1"}, {"down, 0.1, move 14, up, 0.1", "3"},
	};
	struct Asking : Component {
		std::function<void(int)> tell;
		void Frame() override {
			if (int state = node->Get<OnButtonPressed>()->Getstate()) tell(state);
		}
	};
	square->Add<OnButtonPressed>();
	square->Add<Asking>()->tell = [this](int state) {
		// A long press is told in every frame; the first three do.
		if (heard.size() < 5) Hear(AsText(state));
	};
	for (auto &c : cases) {
		Play(c.script);
		EXPECT_EQ(heard, c.states) << c.script;
	}
	// Without long presses, holding on for 0.8 seconds is an ordinary tap.
	square->Get<OnButtonPressed>()->knowsLongPress = false;
	Play("down, 0.8, up, 0.1");
	EXPECT_EQ(heard, "1");
}

TEST_F(GesturesTest, ASecondFingerIsToldApartByItsOwnWay) {
	struct Asking : Component {
		bool wasTapped = false;
		// A tap is seen only in the frame it is told, so it is kept until the test looks.
		void Frame() override { wasTapped |= node->Get<OnButtonPressed>()->Getstate() == OnButtonPressed::Clicked; }
	};
	square->Add<ListenClickEventType>()->ClickOBJEvent.Add([this](NodeRef) { Hear("click"); });
	square->Add<OnButtonPressed>();
	auto asking = square->Add<Asking>();
	// The first finger lies outside the square and stays down through all three rounds. Measuring
	// the second finger from it would add 200 units and turn every tap into a drag.
	Input::Press(middle - Vec2{200, 0}); // rests there
	// 30 ends inside the square and 80 outside it. The short way comes last, to show that a tap
	// still counts after two drags.
	for (float way : {30.0f, 80.0f, 5.0f}) {
		heard.clear();
		asking->wasTapped = false;
		Input::Press(middle, 1);
		Step(5);
		Input::Move(middle + Vec2{way, 0}, 1);
		Step(5);
		Input::Release(1);
		Step(10);
		EXPECT_EQ(heard, way < Input::DragBegins ? "click" : "") << way;
		EXPECT_EQ(asking->wasTapped, way < Input::DragBegins) << way;
	}
	Input::Release();
}

TEST_F(GesturesTest, DragsGoToWhoeverIsOpenForThem) {
	auto handler = square->Add<OnDragHandler>();
	auto tell = [this](const char *what) {
		// The place is given in hundreds of units from the middle: 12 to the right arrives as 0.12
		// and reads 12 here.
		return [this, what](NodeRef, Vec2 place) { Hear(what + AsText(place.x * 100)); };
	};
	handler->Init([this](NodeRef) { Hear("begin"); }, tell("at"), tell("end"));
	auto around = square->Parent()->Add<ScrollItem>();
	around->Init([this](bool on) { Hear(on ? "page" : "stop"); }, [this](Vec3 way) { Hear(AsText(way.x)); });
	// The handler is not open for drags yet, so the surrounding ScrollItem gets this one. Its way
	// counts from 12, where the drag began: 27 gives 15 and is not told, 28 gives 16 and is.
	Play("down, move 12, move 27, move 28, up");
	EXPECT_EQ(heard, "page 16 stop") << "up to 15 pixels are none";
	// Once open, the handler takes the whole drag and the ScrollItem hears neither a beginning nor
	// an end.
	handler->isAbleDrag = true;
	Play("down, move 12, move 20, up");
	EXPECT_EQ(heard, "begin at12 at20 end20");
}

TEST_F(GesturesTest, APuzzlePieceIsDroppedWhereTheFingerLetsGo) {
	square->Remove();
	NodeRef panel =
	    Open("<panel><node name='Layer'/><node name='Content'><node name='3'><image name='Piece' width='80' "
	         "height='80'/></node></node></panel>",
	         "PuzzlePanel");
	NodeRef piece = panel->At("Content/3/Piece");
	for (bool precise : {true, false}) {
		heard.clear();
		NodeRef copy = piece->Clone(piece->Parent());
		piece->Show(false);
		// The original is hidden from the first round on, and so the second copy is taken from a
		// hidden node.
		copy->Show(true);
		auto drag = copy->Add<UIDragByMocha>();
		drag->m_isPrecision = precise;
		drag->Init([this](int type, int index) { Hear(AsText(type) + "/" + AsText(index)); },
		           [this](Vec2 place) { Hear(AsText(std::round(place.x))); }, panel->At("Layer"));
		Drag(middle + Vec2{20, 0}, middle + Vec2{120, 0});
		// While dragged, the piece hangs in the layer and no longer below "3", yet the drop still
		// has to report index 3.
		EXPECT_EQ(copy->Parent(), panel->At("Layer"));
		Input::Release();
		Step();
		// The precise way keeps the distance between finger and piece, 120 - 40 = 80. The other
		// puts the middle of the piece under the finger, at 120.
		EXPECT_EQ(heard, precise ? "1/3 80" : "1/3 120") << "the drag began 40 beside the middle";
		EXPECT_FALSE(copy) << "its owner makes a new one there";
	}
}

TEST_F(GesturesTest, AJoystickPointsFromItsMiddleToTheFinger) {
	auto rocker = square->Add<Rocker>();
	NodeRef knob = square->AddChild("Rocker");
	rocker->begins.Add([this] { Hear("begins"); });
	// Screens place their joystick after it came alive, and windows change their size.
	square->SetLocalPos({-300, -200});
	for (float scale : {1.0f, 1.5f}) {
		SCOPED_TRACE(scale);
		Video::Open({.headless = true, .width = int(1024 * scale), .height = int(768 * scale)});
		Step();
		// The drag begins beside the middle on purpose: directions have to count from the
		// joystick's middle, not from the first touch.
		const Vec2 begin{20, 20};
		struct {
			Vec2 finger, direction;
		} moves[] = {
		    {{32, 20}, {0, 0}}, // where the drag begins
		    {{35, 17}, {0, 0}},     {{36, 20}, {36 / 70.0f, 20 / 70.0f}},
		    {{0, -63}, {0, -0.9f}}, {{-120, 160}, {-0.6f, 0.8f}},
		};
		// Fingers move in pixels and the joystick answers in units, so the same moves must give
		// the same results in a window half as large again.
		auto place = [&](Vec2 finger) { return Middle(square) + finger * scale; };
		Input::Press(place(begin));
		Step();
		for (auto &move : moves) {
			Input::Move(place(move.finger));
			Step();
			EXPECT_NEAR(Distance(rocker->Direction(), move.direction), 0, 1e-4f)
			    << move.finger.x << " " << move.finger.y;
			EXPECT_NEAR(Distance(rocker->EndOffset(), move.finger), 0, 1e-2f);
			EXPECT_EQ(knob->LocalPos(), Vec3(rocker->Direction() * 70));
		}
		Input::Release();
		Step();
		EXPECT_EQ(rocker->Direction(), Vec2());
		EXPECT_NEAR(Distance(rocker->EndOffset(), {-120, 160}), 0, 1e-2f)
		    << "it stays, for whoever asks where it was let go";
	}
	EXPECT_EQ(heard, "begins begins");

	Drag(Middle(square), Middle(square) + Vec2{60, 0});
	EXPECT_GT(rocker->Direction().x, 0);
	// A hidden joystick is not told of the release, so it has to let go by itself or the hero
	// would keep running.
	square->Show(false);
	Input::Release();
	square->Show(true);
	Step();
	EXPECT_EQ(rocker->Direction(), Vec2()) << "the finger was lifted while it could not hear of it";
}

} // namespace
