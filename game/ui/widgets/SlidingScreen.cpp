/*
 * Frame records where a lone finger goes down and, while it moves, has Judge name the direction
 * and call MainApp::Back for a left swipe from the right edge.
 */
#include "game/ui/widgets/SlidingScreen.h"

#include "engine/scene/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/app/MainApp.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(SlidingScreen)

Global<Ref<SlidingScreen>> SlidingScreen::Me;

static constexpr float EdgeWidth = 120; ///< pixels

void SlidingScreen::Frame() {
	if (Input::Touches().size() != 1) return;
	const Input::Touch &touch = Input::Touches().front();
	using Phase = Input::Touch::Phase;
	if (touch.phase == Phase::Began) {
		touchFirst = touch.place;
		asked = false;
	}
	if (touch.phase == Phase::Moved) {
		if (touchFirst == Vec2()) touchFirst = touch.place;
		timer += Clock::Step();
		if (timer > offsetTime) Judge(touch.place);
	}
	if (touch.phase == Phase::Ended) {
		currentVector = nullVector;
		touchFirst = {};
	}
}

void SlidingScreen::Judge(Vec2 place) {
	// The differences run from the finger back to its start, so a move of 100 to the left gives dx
	// = 100 and, with dy = 0, left.
	float dx = touchFirst.x - place.x, dy = touchFirst.y - place.y, D = SlidingDistance;
	slideVector next = nullVector;
	if (dy + D < dx && dy > -dx - D)
		next = left;
	else if (dx + D < dy && dy < -dx - D)
		next = right;
	else if (dy > dx + D && dy > D - dx)
		next = up;
	else if (dy + D < dx && dy < -dx - D)
		next = down;

	// The first left judgement only stores the direction and zeroes the timer; a later one asks.
	if (next == left && currentVector == left) {
		if (asked || touchFirst.x < Canvas::ScreenSize().x - EdgeWidth) return;
		asked = true;
		MainApp::Back();
		return;
	}
	if (next == nullVector || next != currentVector) timer = 0;
	if (next != nullVector) currentVector = next;
}
