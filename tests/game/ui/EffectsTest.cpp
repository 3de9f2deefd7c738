/*
 * Runs small effects and tweens on a test screen and compares what they do to a node with the
 * values expected at chosen moments. Each test opens a tiny layout, starts the effect by Init, a
 * key or its mere presence in the layout, lets steps pass and reads position, scale, angle or
 * alpha. Time moves only by whole steps, sixty to a second, which is why most comparisons leave
 * room for a step or two. A node reference turns false when its node is gone, and that is how
 * effects that remove their node are checked.
 */
#include "engine/scene/Hold.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/home/invasion/CameraJitter.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/save/PlayerData.h"
#include "game/ui/effects/HurtTextMoveController.h"
#include "game/ui/effects/LightAnimation.h"
#include "game/ui/effects/LightAnimation2.h"
#include "game/ui/effects/ScreenShake.h"
#include "game/ui/effects/SuspensionMove.h"
#include "game/ui/flickers/ImageBreathing.h"
#include "game/ui/flickers/ImageFlicker.h"
#include "game/ui/tweens/AlphaChanges.h"
#include "game/ui/tweens/ImageMove.h"
#include "game/ui/tweens/Move.h"
#include "game/ui/tweens/PositionChanges.h"
#include "game/ui/tweens/RotationChanges.h"
#include "game/ui/tweens/SizeChanges.h"
#include "tests/engine/ui/Screen.h"

#include <cmath>

namespace {

class EffectsTest : public ScreenTest {
protected:
	NodeRef OpenBox(const std::string &inside = "") {
		return Open("<panel><image name='box' width='100' height='100'>" + inside + "</image></panel>")->Child("box");
	}
	// Rounding keeps a product that falls just short of a whole number from losing a step: 0.6
	// seconds are 36 steps, 0.22 seconds are 13.
	static void Pass(double seconds) { Step(int(std::round(seconds * 60))); }
};

TEST_F(EffectsTest, TweensArriveAndCallBack) {
	NodeRef box = OpenBox();
	int ended = 0;
	auto end = [&] { ended++; };
	// Brings tweens of different kinds to one scale, so that a single set of expectations fits
	// them all.
	struct Case {
		const char *name;
		std::function<void(float)> begin;
		std::function<float()> value; ///< runs from 1 to 3
		// Tells whether the tween goes on while a Clock::Hold is in force.
		bool whilePaused;
	};
	// The functions hold the box by reference, so they follow it when the loop below puts a new
	// one in its place.
	const Case Cases[] = {
	    {"SizeChanges",
	     [&](float s) {
		     box->Add<SizeChanges>()->Init({1, 1, 1}, {3, 3, 0}, s, 1, end);
	     },
	     [&] { return box->scale.x; }, true},
	    {"AlphaChanges", [&](float s) { box->Add<AlphaChanges>()->Init(1, 3, s, true, end); },
	     [&] { return box->Get<Group>()->alpha; }, true},
	    {"PositionChanges",
	     [&](float s) {
		     box->Add<PositionChanges>()->Init({1, 0}, {3, 0}, s, 1, end);
	     },
	     [&] { return box->LocalPos().x; }, false},
	    {"RotationChanges",
	     [&](float s) {
		     // RotationChanges takes only the amount to turn, so the start is set by hand. From -1
		     // it turns by 2 to -3, which the value below negates to run from 1 to 3.
		     box->angles.z = -1;
		     box->Add<RotationChanges>()->Init(2, s, end);
	     },
	     [&] { return -box->angles.z; }, true},
	    {"Move",
	     [&](float s) {
		     box->Add<Move>()->Init({1, 0}, {3, 0}, s, end);
	     },
	     [&] { return box->LocalPos().x; }, false},
	};
	for (const Case &tween : Cases) {
		ended = 0;
		tween.begin(1);
		Pass(0.5);
		EXPECT_NEAR(tween.value(), 2, 0.05) << tween.name;
		Clock::Hold pause;
		pause.Begin();
		// Half a second in, the value is 2. A quarter more brings a tween that ignores the pause
		// to 2.5, and the others stay at 2.
		Pass(0.25);
		EXPECT_NEAR(tween.value(), tween.whilePaused ? 2.5 : 2, 0.05) << tween.name;
		pause.End();
		EXPECT_EQ(ended, 0) << tween.name;
		// Enough for both kinds: a tween that was held has run 0.5 seconds and needs another 0.5.
		Pass(0.6);
		EXPECT_NEAR(tween.value(), 3, 0.05) << tween.name;
		EXPECT_EQ(ended, 1) << tween.name;
		// With no duration the tween must arrive in the very next step, without dividing by zero,
		// and still call back once.
		tween.begin(0);
		Step();
		EXPECT_NEAR(tween.value(), 3, 1e-4) << tween.name << " without any time";
		EXPECT_EQ(ended, 2) << tween.name;
		// The effects have left their marks on this box, so the next case gets a fresh one.
		box->Remove();
		Step();
		box = OpenBox();
	}
}

TEST_F(EffectsTest, SomeTweensSwingOrBeginAgain) {
	NodeRef box = OpenBox("<RotationChanges/>");
	auto size = box->Add<SizeChanges>();
	// The -1 makes it swing to and fro without end, half a second each way.
	size->Init({1, 1, 1}, {2, 2, 1}, 0.5f, -1);
	size->Init({9, 9, 9}, {9, 9, 9}, 1); // ignored while it swings
	// Both start outside the range, so the first step sets them. If the second Init had taken
	// effect, the scale would reach 9.
	float least = 9, most = 0;
	// That is 3.3 seconds, long enough for several swings.
	for (int i = 0; i < 200; i++) {
		Step();
		least = std::min(least, box->scale.x);
		most = std::max(most, box->scale.x);
	}
	EXPECT_NEAR(least, 1, 0.04);
	EXPECT_NEAR(most, 2, 0.04);
	EXPECT_NEAR(std::abs(box->angles.z), 360, 6.1) << "placed in a layout it turns once by itself";

	box->scale = {1, 1, 1};
	auto move = box->Add<ImageMove>();
	move->InitPosition({0, 0}, {1, 0});
	Pass(0.25);
	EXPECT_NEAR(box->WorldPos().x, 0.5, 0.05);
	Pass(0.5);
	EXPECT_NEAR(box->WorldPos().x, 0.5, 0.1) << "it jumps back to the start";
}

TEST_F(EffectsTest, PicturesFlickerAndBreathe) {
	NodeRef box = OpenBox("<ImageFlicker FlickerTimes='2' FlickerSpeed='4'/>");
	// A reference, so each later check reads the colour as it is then.
	float &alpha = box->Get<Image>()->color.a;
	EXPECT_LT(alpha, 0.1);
	// At a speed of 4 the picture takes a quarter of a second to appear and as long to fade. Two
	// flickers last one second, so it is still shown at 0.75 and hidden at 1.15.
	Pass(0.25);
	EXPECT_NEAR(alpha, 1, 0.1);
	Pass(0.5);
	EXPECT_TRUE(box->Shown());
	Pass(0.4);
	EXPECT_FALSE(box->Shown()) << "after the last one";

	NodeRef other =
	    Open("<panel><image name='b'><ImageBreathing StartTime='0.5' MinSzie='0.8' MaxSzie='1.2'/></image></panel>")
	        ->Child("b");
	// The StartTime of half a second has not run out yet, so the scale is untouched. The next
	// check comes about 0.3 seconds into the breath.
	Pass(0.4);
	EXPECT_EQ(other->scale.x, 1);
	Pass(0.4);
	EXPECT_NEAR(other->scale.x, 0.85, 0.03) << "a single breath at its own pace";
	Pass(1);
	EXPECT_NEAR(other->scale.x, 1.2, 0.07);
}

TEST_F(EffectsTest, ShakesEndWhereTheyBegan) {
	NodeRef box = OpenBox();
	auto shake = box->Add<ScreenShake>();
	shake->StartShake(0.5f, 2, 8);
	float farthest = 0;
	// One step fewer than the half second of the shake, so every position is taken while it lasts.
	for (int i = 0; i < 29; i++) {
		Step();
		farthest = std::max(farthest, Vec2(box->LocalPos()).Length());
	}
	EXPECT_GT(farthest, 2);
	EXPECT_LE(farthest, 8.001f);
	// Past the end the box must be back exactly, not nearly, or repeated shakes would make it
	// drift.
	Pass(0.1);
	EXPECT_EQ(box->LocalPos(), Vec3());

	NodeRef cover = Layouts::Make("UIPanel/OccludedPanel", Canvas::Node())->Child("Image");
	auto invasion = PlayerData::Me->homeInvasion;
	// Cleared first, so that finding it set later can only be the work of the jitter.
	invasion->IsShowEntrance = false;
	box->Add<CameraJitter>();
	Step();
	CameraJitter::Me->Init(CameraJitterType::HomeInvasion);
	Pass(0.9);
	// The box may be above or below its place at this moment, only the distance is certain.
	EXPECT_EQ(std::abs(box->LocalPos().y), 10);
	EXPECT_GT(cover->Get<Image>()->color.a, 0.8);
	EXPECT_FALSE(invasion->IsShowEntrance);
	Pass(0.5);
	EXPECT_TRUE(invasion->IsShowEntrance);
	Pass(1);
	EXPECT_EQ(box->LocalPos(), Vec3());
	EXPECT_EQ(cover->Get<Image>()->color.a, 0);
}

TEST_F(EffectsTest, MessagesRiseToTheirPlacesAndLeave) {
	NodeRef list = Open("<panel><node name='1' width='10'><SuspensionMove/></node><node name='2' "
	                    "width='10'><SuspensionMove/></node></panel>");
	NodeRef first = list->Child("1"), second = list->Child("2");
	int left = 0;
	for (auto &message : list->All<SuspensionMove>())
		message->Init([&] {
			// The names are the places of the messages. When one leaves, all are renamed one
			// lower, so "2" becomes "1" and moves up.
			left++;
			for (auto &child : list->Children()) child->name = std::to_string(std::stoi(child->name) - 1);
		});
	Pass(1);
	EXPECT_NEAR(first->LocalPos().y, 250, 6);
	EXPECT_NEAR(second->LocalPos().y, 200, 6);
	Pass(1.7);
	EXPECT_EQ(left, 0);
	Pass(0.5);
	EXPECT_EQ(left, 2) << "each tells once, the second as soon as it is up, since it has waited below";
	EXPECT_FALSE(first || second);

	// Added only now that both messages are gone: their callback reads each child's name as a
	// number, and std::stoi would throw on this one.
	NodeRef hurt = list->AddChild("hurt");
	hurt->Add<HurtTextMoveController>();
	Pass(0.5);
	EXPECT_NEAR(hurt->LocalPos().y, 5, 0.2);
	Pass(0.6);
	EXPECT_FALSE(hurt);
}

TEST_F(EffectsTest, ALightRunsAroundItsFrame) {
	NodeRef frame =
	    Open("<panel><LightAnimation/><image name='1'/><image name='2'/><image name='3'/><image name='4'/></panel>");
	auto shown = [&] {
		std::string names;
		for (auto &child : frame->Children())
			if (child->Shown()) names += child->name;
		return names;
	};
	EXPECT_EQ(shown(), "");
	// Nothing is shown until this key starts the light.
	Input::PressKey(KeyCode::Q, true);
	Pass(0.5);
	EXPECT_EQ(shown(), "1");
	// That is 28, within 10: the picture has come 200 along from -172 in half a second.
	EXPECT_NEAR(frame->Child("1")->LocalPos().x, -172 + 200, 10);
	Pass(0.5);
	EXPECT_EQ(shown(), "2");
	Pass(3);
	EXPECT_EQ(shown(), "4");
	Pass(0.5);
	EXPECT_EQ(shown(), "1");
	frame->Get<LightAnimation>()->ResetAnimation();
	// Checked without a step between, so the reset has to hide the pictures at once.
	EXPECT_EQ(shown(), "");
}

TEST_F(EffectsTest, ALightRunsFromCornerToCorner) {
	NodeRef frame = Open("<panel><LightAnimation2/><node name='1' x='100' y='0'/><node name='2' x='100' y='100'/>"
	                     "<node name='3' x='0' y='100'/><node name='4'/><image name='Particle System'/></panel>");
	NodeRef light = frame->Child("Particle System");
	auto *animation = &*frame->Get<LightAnimation2>();
	animation->StartAnimation();
	// The way closes with the first corner again. A side is 100 long and takes 15 steps, nearly 7
	// a step, so a distance of 15 allows two steps of delay and cannot be mistaken for another
	// corner.
	for (const char *corner : {"1", "2", "3", "4", "1"}) {
		Pass(0.25);
		EXPECT_LT(Distance(light->LocalPos(), frame->Child(corner)->LocalPos()), 15) << corner;
	}
	animation->ResetAnimation();
	EXPECT_FALSE(light->Shown());
}

TEST_F(EffectsTest, NumberedPicturesFollowEachOther) {
	NodeRef once = OpenBox("<image name='once'><ImageSequenceFrame ImageFrameNum='3'/></image>")->Child("once");
	for (const char *picture : {"111_1", "111_2", "111_3"}) {
		// The first picture must be there before any time passes. The last pass then leads beyond
		// the third, and the image hides itself.
		EXPECT_EQ(once->Get<Image>()->sprite->OwnName(), picture);
		Pass(0.22);
	}
	EXPECT_FALSE(once->Shown());
}

} // namespace
