#include "engine/ui/Input.h"

#include "engine/App.h"
#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/draw/Video.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/TapCounts.h"
#include "engine/ui/Text.h"

#include <algorithm>
#include <map>
#include <set>
#include <vector>

Global<std::function<bool(const NodeRef &button)>> tapCounts;

namespace Input {

namespace {

using Event = Video::Event;
using Kind = Event::Kind;
using Notification = void (Component::*)(const PointerEvent &);

/// What a finger has pressed, or something around it, and all that was to be read and seen of it.
struct Around {
	NodeRef node;
	std::string look;
};

struct Finger {
	Vec2 place, pressed, told; ///< told: where its last event was
	bool down = false, moved = false, hovers = false;
	bool began = false, ended = false; ///< in this frame
	bool dragging = false;             ///< moved far enough, whoever cares
	NodeRef hit;                       ///< topmost where it went down
	NodeRef presses, clicks, drags;    ///< who hears its end, its click and its drag
	std::string path;                  ///< of who hears its click
	std::vector<Around> around;        ///< from there up to the screen, which comes last
	std::vector<NodeRef> entered;
};

/// A control by its path, for lists are often filled anew, and where it lay.
struct Seen {
	std::string path;
	Matrix fromWorld;
	Rect box;
};

/// Where and when a finger has tapped last, on which screen and which control, and the controls that were to be seen
/// there, also below each other.
struct Tapped {
	Vec2 place;
	double time = -1;
	NodeRef screen;
	std::string control, label;
	std::vector<Seen> controls;
};

struct State {
	std::map<int, Finger> fingers;
	Tapped tapped;
	std::vector<Event> waiting;
	std::vector<Touch> touches;
	std::vector<Stroke> strokes;
	std::set<KeyCode> held, struck;
	NodeRef selected;
	bool dragBegins = false, passed = false;
	int clicking = 0; ///< the finger whose click is being told, else the first
};
Global<State> state;

/// The nearest node from there upwards that hears one of these notifications.
NodeRef Above(NodeRef node, unsigned hears) {
	for (; node; node = node->Parent())
		if (node->Hears(hears)) return node;
	return {};
}

/// A button that cannot be used, or to which nobody listens, asks nobody.
bool Counts(Component &clicked) {
	auto button = dynamic_cast<Button *>(&clicked);
	return !button || !button->usable || button->click.Empty() || !*tapCounts || (*tapCounts)(button->node);
}

void Tell(const NodeRef &to, unsigned hears, Notification notification, const PointerEvent &event) {
	if (!to) return;
	auto &components = to->Components(); // may grow while they are told
	for (size_t i = 0, count = components.size(); i < count && !state->passed; i++) {
		Component &component = *components[i];
		if (!component.Active() || !component.Hears(hears)) continue;
		try {
			if (hears == Component::HearsClick && !Counts(component)) continue;
			(component.*notification)(event);
		} catch (...) {
			ReportException(to->Path() + ", when touched");
		}
	}
}

PointerEvent EventOf(int id, Finger &finger) {
	PointerEvent event;
	event.screen = finger.place;
	event.delta = finger.place - finger.told;
	event.pressed = finger.pressed;
	event.finger = id;
	event.target = finger.hit;
	return event;
}

/// Tells who is newly under the finger and who no longer is.
void Hover(Finger &finger, const PointerEvent &event, const NodeRef &over) {
	constexpr unsigned Hears = Component::HearsEnter | Component::HearsExit;
	std::vector<NodeRef> now;
	for (NodeRef node = Above(over, Hears); node; node = Above(node->Parent(), Hears)) now.push_back(node);
	auto before = std::exchange(finger.entered, now);
	auto in = [](const std::vector<NodeRef> &nodes, const NodeRef &node) {
		return std::find(nodes.begin(), nodes.end(), node) != nodes.end();
	};
	for (auto &node : before)
		if (!in(now, node)) Tell(node, Component::HearsExit, &Component::PointerExit, event);
	for (auto &node : now)
		if (!in(before, node)) Tell(node, Component::HearsEnter, &Component::PointerEnter, event);
}

void EndPress(Finger &finger, const PointerEvent &event) {
	Tell(std::exchange(finger.presses, {}), Component::HearsUp, &Component::PointerUp, event);
}

/// The child of the canvas in which it lies.
NodeRef ScreenOf(NodeRef node) {
	while (node && node->Parent() && node->Parent() != Canvas::Node()) node = node->Parent();
	return node;
}

NodeRef ControlOf(NodeRef node) {
	while (node && !node->Get<Control>()) node = node->Parent();
	return node;
}

/// What stands on a button, but for numbers, which change with each tap.
std::string LabelOf(const NodeRef &control) {
	std::string label;
	if (!control || !control->Get<Button>()) return label;
	for (auto &text : control->All<Text>())
		if (text->node->Visible()) label += text->text + "\n";
	std::erase_if(label, [](char letter) { return letter >= '0' && letter <= '9'; });
	return label;
}

constexpr double Quick = 0.25; // seconds from tap to tap
constexpr float Spot = 40;     // canvas units around a tap

void NoteTap(const Finger &finger) {
	if (finger.dragging || !finger.hit) return;
	NodeRef hit = ControlOf(finger.hit);
	state->tapped = {finger.place, Clock::Real(), ScreenOf(finger.hit), hit ? hit->Path() : "", LabelOf(hit), {}};
	for (auto &control : state->tapped.screen->All<Control>()) {
		Node &node = *control->node;
		Matrix fromWorld = node.ToWorld().Inverse();
		Vec2 point = fromWorld.Apply(Canvas::ToWorld(finger.place));
		Rect box = node.Box();
		if (node.Visible() && Rect{box.x - Spot, box.y - Spot, box.w + 2 * Spot, box.h + 2 * Spot}.Contains(point))
			state->tapped.controls.push_back({node.Path(), fromWorld, box});
	}
}

/// Of two quick taps on one spot the second is meant for what was there at the first: not for the question or the
/// button that has come since, nor for what lay below a dialog that is gone, nor for the next one of a list that has
/// moved up, nor for a button that says something else by now.
bool IsMeant(const NodeRef &hit, Vec2 place) {
	const Tapped &last = state->tapped;
	bool isSecond =
	    Clock::Real() - last.time <= Quick && Distance(place, last.place) <= Spot * Canvas::Scale();
	if (!isSecond) return true;
	if (ScreenOf(hit) != last.screen) return false;
	NodeRef control = ControlOf(hit);
	if (!control) return true;
	std::string path = control->Path();
	if (path == last.control) return LabelOf(control) == last.label;
	return std::ranges::any_of(last.controls, [&](const Seen &seen) {
		return seen.path == path && seen.box.Contains(seen.fromWorld.Apply(Canvas::ToWorld(place)));
	});
}

std::string LookOf(const NodeRef &node) {
	std::string look;
	for (auto &text : node->All<Text>()) look += text->text + "\n";
	for (auto &image : node->All<Image>()) look += std::to_string(std::hash<const Sprite *>()(image->sprite)) + " ";
	return look;
}

void NotePressed(Finger &finger) {
	finger.path = finger.clicks ? finger.clicks->Path() : "";
	NodeRef screen = ScreenOf(finger.clicks);
	for (NodeRef node = finger.clicks; node; node = node == screen ? NodeRef() : node->Parent())
		finger.around.push_back({node, node == screen ? "" : LookOf(node)});
}

bool RunsPast(NodeRef node) {
	for (; node; node = node->Parent())
		if (auto list = node->Get<Scroll>(); list && list->RunsFast()) return true;
	return false;
}

void Pressed(int id, Finger &finger) {
	finger.hit = HitTop(finger.place);
	if (!IsMeant(finger.hit, finger.place)) finger.hit = {};
	finger.told = finger.place;
	PointerEvent event = EventOf(id, finger);
	Hover(finger, event, finger.hit);
	Select(ControlOf(finger.hit));
	bool stopsList = RunsPast(finger.hit);
	finger.clicks = stopsList ? NodeRef() : Above(finger.hit, Component::HearsClick);
	NotePressed(finger);
	if (stopsList) return;
	finger.presses = Above(finger.hit, Component::HearsDown);
	if (!finger.presses) finger.presses = Above(finger.hit, Component::HearsUp);
	Tell(finger.presses, Component::HearsDown, &Component::PointerDown, event);
}

void BeginDrag(Finger &finger, const PointerEvent &event) {
	constexpr unsigned Hears = Component::HearsDragBegin | Component::HearsDrag | Component::HearsDragEnd;
	finger.dragging = true;
	for (NodeRef node = Above(finger.hit, Hears); node; node = Above(node->Parent(), Hears)) {
		finger.drags = node;
		state->dragBegins = true;
		Tell(node, Component::HearsDragBegin, &Component::DragBegin, event);
		state->dragBegins = false;
		if (!std::exchange(state->passed, false)) break;
		finger.drags = {};
	}
	if (!finger.drags) return; // nobody wants it, so it may still click
	finger.clicks = {};
	finger.around.clear();
	if (finger.presses != finger.drags) EndPress(finger, event);
}

void Moved(int id, Finger &finger) {
	if (!std::exchange(finger.moved, false)) return;
	PointerEvent event = EventOf(id, finger);
	if (finger.down && !finger.dragging && Distance(finger.place, finger.pressed) > DragBegins * Canvas::Scale())
		BeginDrag(finger, event);
	Tell(finger.drags, Component::HearsDrag, &Component::Drag, event);
	Hover(finger, event, HitTop(finger.place));
	finger.told = finger.place;
}

/// What another finger has removed in this frame clicks no more.
bool IsThere(NodeRef node) {
	if (!node || !node->Visible()) return false;
	for (; node; node = node->Parent())
		if (node->Dying()) return false;
	return true;
}

/// A list may have been filled anew under the finger. The entry that stands there now is meant if it has the same place
/// and all that was drawn anew looks as it did.
void FindAgain(Finger &finger) {
	auto &around = finger.around;
	if (around.empty() || IsThere(finger.clicks) || !IsThere(around.back().node)) return;
	NodeRef hit = HitTop(finger.place), clicks = Above(hit, Component::HearsClick), anew = clicks;
	if (!clicks || clicks->Path() != finger.path || ScreenOf(clicks) != around.back().node) return;
	size_t highest = around.size() - 1;
	while (IsThere(around[highest].node)) highest--;
	for (size_t i = 0; i < highest; i++) anew = anew->Parent();
	if (LookOf(anew) != around[highest].look) return;
	finger.hit = hit;
	finger.clicks = clicks;
}

/// A finger that has hardly moved may have slid over the edge.
bool IsStillOn(const NodeRef &clicks, const Finger &finger) {
	auto lies = [&](Vec2 place) { return Above(HitTop(place), Component::HearsClick) == clicks; };
	return IsThere(clicks) && (lies(finger.place) || (!finger.dragging && lies(finger.pressed)));
}

/// Two fingers that lie on one control press it once.
void Click(int id, Finger &finger, const PointerEvent &event) {
	if (!IsStillOn(finger.clicks, finger)) return;
	for (auto &[other, also] : state->fingers) {
		if (other == id || also.clicks != finger.clicks) continue;
		also.clicks = {};
		also.around.clear();
	}
	state->clicking = id;
	Tell(finger.clicks, Component::HearsClick, &Component::Click, event);
	state->clicking = 0;
}

void Released(int id, Finger &finger) {
	FindAgain(finger);
	PointerEvent event = EventOf(id, finger);
	NoteTap(finger);
	EndPress(finger, event);
	Click(id, finger, event);
	Tell(std::exchange(finger.drags, {}), Component::HearsDragEnd, &Component::DragEnd, event);
	finger.clicks = {};
	finger.around.clear();
	if (!finger.hovers) Hover(finger, event, {});
}

void Take(const Event &event) {
	auto finger = [&]() -> Finger & { return state->fingers[event.finger]; };
	switch (event.kind) {
	case Kind::Press: {
		Finger next;
		next.entered = finger().entered;
		next.place = next.pressed = event.point;
		next.down = next.began = true;
		finger() = next;
		Pressed(event.finger, finger());
		break;
	}
	case Kind::Move:
		if (finger().place == event.point) break;
		finger().place = event.point;
		finger().moved = true;
		finger().hovers |= !finger().down;
		break;
	case Kind::Release:
		if (!finger().down) break;
		Moved(event.finger, finger());
		finger().down = false;
		finger().ended = true;
		Released(event.finger, finger());
		break;
	case Kind::Wheel: {
		PointerEvent turn;
		turn.screen = Pointer();
		turn.target = HitTop(turn.screen);
		turn.wheel = event.point.y;
		Tell(Above(turn.target, Component::HearsWheel), Component::HearsWheel, &Component::Wheel, turn);
		break;
	}
	case Kind::KeyDown: {
		auto field = state->selected ? state->selected->Get<InputField>() : Ref<InputField>();
		bool endsTyping = event.key == KeyCode::Back && field && field->Editing();
		if (!endsTyping && state->held.insert(event.key).second) state->struck.insert(event.key);
		state->strokes.push_back({event.key, {}});
		break;
	}
	case Kind::KeyUp:
		state->held.erase(event.key);
		break;
	case Kind::Typed:
		state->strokes.push_back({KeyCode::None, event.text});
		break;
	case Kind::Pause:
		App::Paused()(true);
		break;
	case Kind::Resume:
		App::Paused()(false);
		break;
	case Kind::Quit:
		App::Quit();
		break;
	case Kind::Resized:
		break;
	}
}

/// Whatever asks once a frame must see every press, so an end that comes in the same frame waits for the next one.
bool TooEarly(const Event &event, const std::vector<Event> &later) {
	bool finger = event.kind == Kind::Press || event.kind == Kind::Move || event.kind == Kind::Release;
	bool key = event.kind == Kind::KeyDown || event.kind == Kind::KeyUp;
	for (const Event &other : later) {
		if (finger && other.kind == Kind::Release && other.finger == event.finger) return true;
		if (key && other.kind == Kind::KeyUp && other.key == event.key) return true;
	}
	if (event.kind == Kind::Release) return state->fingers[event.finger].began;
	return event.kind == Kind::KeyUp && state->struck.contains(event.key);
}

} // namespace

void Frame() {
	State &now = *state;
	std::erase_if(now.fingers, [](auto &entry) { return entry.first != 0 && !entry.second.down; });
	for (auto &[id, finger] : now.fingers) finger.began = finger.ended = false;
	now.strokes.clear();
	now.struck.clear();
	std::map<int, Vec2> before;
	for (auto &[id, finger] : now.fingers) before[id] = finger.place;

	auto events = std::exchange(now.waiting, {});
	for (Event &event : Video::TakeEvents()) events.push_back(std::move(event));
	Canvas::Frame(); // with them the window may have changed
	std::vector<Event> later;
	for (Event &event : events) {
		if (TooEarly(event, later))
			later.push_back(std::move(event));
		else
			Take(event);
	}
	now.waiting.insert(now.waiting.begin(), later.begin(), later.end());
	for (auto &[id, finger] : now.fingers) Moved(id, finger);

	now.touches.clear();
	for (auto &[id, finger] : now.fingers) {
		if (!finger.down && !finger.ended) continue;
		Vec2 delta = finger.began || !before.contains(id) ? Vec2() : finger.place - before[id];
		auto phase = finger.ended      ? Touch::Phase::Ended
		             : finger.began    ? Touch::Phase::Began
		             : delta != Vec2() ? Touch::Phase::Moved
		                               : Touch::Phase::Still;
		now.touches.push_back({id, finger.place, delta, phase});
	}
}

const std::vector<Touch> &Touches() { return state->touches; }
Vec2 Pointer() { return state->fingers[state->clicking].place; }
bool Down() {
	return std::ranges::any_of(state->fingers, [](auto &entry) { return entry.second.began; });
}
bool Held() { return state->fingers[0].down; }
bool Up() {
	return std::ranges::any_of(state->fingers, [](auto &entry) { return entry.second.ended; });
}
bool Key(KeyCode key) { return state->held.contains(key); }
bool KeyDown(KeyCode key) { return state->struck.contains(key); }
float TiltX() { return float(Key(KeyCode::Right)) - float(Key(KeyCode::Left)); }
const std::vector<Stroke> &Strokes() { return state->strokes; }

NodeRef Selected() { return state->selected; }
void Select(NodeRef node) { state->selected = std::move(node); }

NodeRef HitTop(Vec2 screen) { return Scene::Hit(Canvas::ToWorld(screen)); }
void PassDrag() { state->passed = state->dragBegins; }

void Press(Vec2 screen, int finger) { state->waiting.push_back({Kind::Press, finger, screen}); }
void Move(Vec2 screen, int finger) { state->waiting.push_back({Kind::Move, finger, screen}); }
void Release(int finger) { state->waiting.push_back({Kind::Release, finger}); }
void Turn(float wheel) { state->waiting.push_back({Kind::Wheel, 0, {0, wheel}}); }
void PressKey(KeyCode key, bool down) { state->waiting.push_back({down ? Kind::KeyDown : Kind::KeyUp, 0, {}, key}); }
void Type(std::string_view text) { state->waiting.push_back({Kind::Typed, 0, {}, KeyCode::None, std::string(text)}); }

} // namespace Input
