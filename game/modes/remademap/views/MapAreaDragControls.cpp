/*
 * Drags a map within limits that SetRectData works out. A press records where the finger and the
 * map are, and each frame places the map by the whole way from there, so rounding does not add up.
 */
#include "game/modes/remademap/views/MapAreaDragControls.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"

#include <algorithm>

namespace RemakeMap {

COMPONENT_NAME(MapAreaDragControls)

void MapAreaDragControls::SetRectData(Vec2 rectCenter, Vec2 raceSize) {
	// An area 1500 wide on a canvas 1000 wide may move 250 to either side; one that fits gets 0
	// and stays at its centre.
	Vec2 beyond = raceSize - Canvas::Size();
	Vec2 half{std::max(beyond.x / 2, 0.0f), std::max(beyond.y / 2, 0.0f)};
	Max = rectCenter + half;
	Min = rectCenter - half;
}

void MapAreaDragControls::SetOldPosition() { OldPosition = node->LocalPos(); }
void MapAreaDragControls::MoveSleep() { SleepTime = Clock::Real(); }

void MapAreaDragControls::PointerDown(const PointerEvent &) {
	if (IsEnableDrag) MoveStart();
}

void MapAreaDragControls::MoveStart() {
	if (isDragging || Clock::Real() - SleepTime <= 1) return;
	isDragging = true;
	fingerBegin = Input::Pointer();
	SetOldPosition();
}

void MapAreaDragControls::MoveEnd() {
	isDragging = false;
	SetOldPosition();
}

void MapAreaDragControls::Frame() {
	if (!isDragging) return;
	Vec2 way = (Input::Pointer() - fingerBegin) * Canvas::Size(), screen = Canvas::ScreenSize();
	// Turns pixels into canvas units: 100 pixels on a screen 2000 wide with a canvas of 1000 are
	// 50.
	Vec2 place = OldPosition + Vec2{way.x / screen.x, way.y / screen.y};
	node->SetLocalPos({std::max(std::min(place.x, Max.x), Min.x), std::max(std::min(place.y, Max.y), Min.y)});
	// Checked after the move, so the last way of the finger still counts.
	if (!Input::Held()) MoveEnd();
}

} // namespace RemakeMap
