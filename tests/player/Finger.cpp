/*
 * Turns a test player's wishes into presses, drags and keys, and moves the game on while they take
 * effect. A tap looks for a spot where nothing else covers the target; if there is none, it pulls
 * the list or map around the target and looks again. Taps, pulls and waits let time pass through
 * one frame function, which asks the shared time limit after each step. Both failure and the end
 * of the time leave as Interrupted.
 */
#include "tests/player/Finger.h"

#include "engine/Engine.h"
#include "engine/draw/KeyCode.h"
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Scroll.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/world/scenes/MapMove.h"

namespace {

// There is one condition for the whole program, so Limits do not nest: a second replaces the
// first, and the end of either clears it.
std::function<bool()> isTimeOver;

/// The world's rules take a frame each, and in his sleep its hours are short.
void Frame() {
	Engine::Step(PlayerData::GetHero()->heroState.IsSleep ? 1 / 60.0f : 1 / 12.0f);
	if (isTimeOver && isTimeOver()) throw Interrupted("his time is over");
}

Vec2 OnScreen(const Node &node, Vec2 share = {0.5f, 0.5f}) {
	Rect box = node.Box();
	return Canvas::ToScreen(node.ToWorld().Apply({box.x + box.w * share.x, box.y + box.h * share.y}));
}

// Tries the centre first and then eight other spots, as something may cover only part of the
// target. What lies on top is asked only for spots on the screen.
std::optional<Vec2> FreeSpotOf(const Node &target) {
	Vec2 size = Canvas::ScreenSize();
	for (Vec2 share : {Vec2{0.5f, 0.5f},
	                   {0.25f, 0.25f},
	                   {0.75f, 0.25f},
	                   {0.25f, 0.75f},
	                   {0.75f, 0.75f},
	                   {0.5f, 0.25f},
	                   {0.5f, 0.75f},
	                   {0.4f, 0.1f},
	                   {0.6f, 0.1f}}) {
		Vec2 spot = OnScreen(target, share);
		NodeRef top = Rect{0, 0, size.x, size.y}.Contains(spot) ? Input::HitTop(spot) : NodeRef();
		if (top && top->Inside(target)) return spot;
	}
	return {};
}

/// Pulls it towards the middle of the list or the map around it. False when there is nothing to pull.
bool Pull(const Node &target) {
	NodeRef mover = target.Parent();
	while (mover && !mover->Get<Scroll>() && !mover->Get<MapMove>()) mover = mover->Parent();
	if (!mover) return false;
	Vec2 middle = mover->Get<Scroll>() ? OnScreen(*mover) : Canvas::ScreenSize() / 2;
	NodeRef top = Input::HitTop(middle);
	if (!top || !top->Inside(*mover)) return false;

	constexpr int Steps = 4;
	Vec2 way = middle - OnScreen(target);
	// An axis along which the list does not scroll becomes 0, so a target that lies only across it
	// gives no way to pull.
	if (auto list = mover->Get<Scroll>()) way = way * Vec2{float(list->sideways), float(list->upright)};
	// A target 800 away is brought nearer by 300, 300 and 200.
	way = MoveTowards(Vec2(), way, 300);
	if (way.Length() < 3 * Input::DragBegins) return false;
	Input::Press(middle);
	for (int step = 0; step <= Steps; step++) {
		Input::Move(middle + way * (float(step) / Steps));
		Frame();
	}
	Finger::Pass(0.3);
	Input::Release();
	Finger::Pass(0.3);
	return true;
}

} // namespace

namespace Finger {

NodeRef See(const std::string &path) {
	NodeRef node = Canvas::Node()->Child(path);
	return node && node->Visible() && !node->Dying() ? node : NodeRef();
}

void Tap(const std::string &path) {
	if (!See(path)) throw Interrupted(path + " is not there");
	Tap(See(path));
}

void Tap(NodeRef target) {
	if (TryTap(target)) return;
	if (!target || !target->Visible()) throw Interrupted("what was to be tapped has gone");
	NodeRef top = Input::HitTop(OnScreen(*target));
	throw Interrupted(target->Path() + (top ? " lies under " + top->Path() : " is out of reach"));
}

bool TryTap(NodeRef target) {
	constexpr int MostPulls = 8;
	// Looks before each pull and once more after the eighth. The target is checked anew each time,
	// because frames have passed and it may have gone.
	for (int pulls = 0; target && target->Visible(); pulls++) {
		if (auto spot = FreeSpotOf(*target)) return TapAt(*spot), true;
		if (pulls == MostPulls || !Pull(*target)) break;
	}
	return false;
}

void TapAt(Vec2 screen) {
	Input::Press(screen);
	Frame();
	Input::Release();
	Pass(0.6);
}

void Do(const std::string &command) {
	if (auto problem = PlayHand().Do(command)) throw Interrupted(command + ": " + *problem);
}

bool TiltUntil(const std::function<bool()> &isSo) {
	for (KeyCode key : {KeyCode::Left, KeyCode::Right}) {
		Input::PressKey(key, true);
		bool isFound = WaitFor(isSo, 10);
		Pass(0.1); // well within, not at the edge
		Input::PressKey(key, false);
		if (isFound) break;
	}
	Pass(0.3);
	// Asked again with the key released, so what held only while leaning counts as not reached.
	return isSo();
}

Limit::Limit(std::function<bool()> isOver) { isTimeOver = std::move(isOver); }
Limit::~Limit() { isTimeOver = {}; }

void Pass(double seconds) {
	WaitFor([] { return false; }, seconds);
}

bool WaitFor(const std::function<bool()> &isSo, double seconds) {
	// The condition comes before the clock, so what is already so costs no frame, and a wait of 0
	// seconds still asks once.
	for (double until = Clock::Real() + seconds; !isSo(); Frame())
		if (Clock::Real() >= until) return false;
	return true;
}

} // namespace Finger
