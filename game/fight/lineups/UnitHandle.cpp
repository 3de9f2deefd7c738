/*
 * Sorts a unit's pointer events into tap, hold and drag. A press starts a timer if held is set; a
 * release or a drag stops it. Once it has run out, the same press gives neither a tap nor a
 * carried unit.
 */
#include "game/fight/lineups/UnitHandle.h"

#include "engine/ui/Canvas.h"
#include "game/app/media/AudioPanel.h"
#include "game/ui/gestures/TapRange.h"

#include <cmath>

void UnitHandle::PointerDown(const PointerEvent &) {
	wasHeld = false;
	if (held) holding = Run(AwaitHolding());
}

Task UnitHandle::AwaitHolding() {
	co_await RealSeconds(LongPress);
	wasHeld = true;
	held();
}

void UnitHandle::Click(const PointerEvent &) {
	if (tapped && !wasHeld) tapped();
}

void UnitHandle::DragBegin(const PointerEvent &event) {
	constexpr float AlongTheList = 3; // times as far sideways as up
	Stop(holding);
	Vec2 way = event.screen - event.pressed;
	// With 10 up, 30 sideways still carries the unit and 31 scrolls the list.
	bool scrolls = isInList && std::abs(way.x) > AlongTheList * std::abs(way.y);
	isCarried = !scrolls && !wasHeld && pickUp && pickUp();
	if (!isCarried) return Input::PassDrag();
	if (AudioPanel::Me) AudioPanel::Me->PlayMovAudio();
	Drag(event);
}

void UnitHandle::Drag(const PointerEvent &event) {
	if (isCarried) dragged(Canvas::ToWorld(event.screen));
}

void UnitHandle::DragEnd(const PointerEvent &event) {
	if (!std::exchange(isCarried, false)) return;
	if (AudioPanel::Me) AudioPanel::Me->StopMoveAudio();
	dropped(Canvas::ToWorld(event.screen));
}
