/*
 * Drags a map's picture with the pointer while it goes on covering the canvas. A press notes where
 * the pointer and the picture were, and each dragging frame places the picture anew from these
 * two, so rounding does not add up over the frames. Whatever else moves the picture during a drag
 * has to call SetOldPosition, or the next frame puts it back.
 */
#include "game/world/scenes/MapMove.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/home/invasion/HomePanel.h"
#include "game/ui/gestures/TapRange.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"

#include <cmath>

using namespace WorldRecords;

COMPONENT_NAME(MapMove)

static void SetIsClick(bool isClick) {
	if (OpenMap::Me) OpenMap::Me->IsClick = isClick;
}

Vec2 MapMove::Covering(const Node &map, Vec2 position, Vec2 scale) {
	Vec2 size = map.Size();
	// Half of what the picture has more than the canvas: 2000 wide at scale 1 on a canvas of 1280
	// leaves 360, so x stays between -360 and 360.
	Vec2 range = (Vec2{std::trunc(size.x), std::trunc(size.y)} * scale - Canvas::Size()) / 2;
	auto within = [](float value, float half) { return value > half ? half : value < -half ? -half : value; };
	return {within(position.x, range.x), within(position.y, range.y)};
}

void MapMove::MoveStart() {
	if (isDragging || Clock::Game() <= wakeTime) return;
	isDragging = true;
	fingerBegin = Input::Pointer();
	SetOldPosition();
	SetIsClick(true);
}

void MapMove::MoveEnd() {
	isDragging = false;
	SetOldPosition();
}

void MapMove::MoveSleep() { wakeTime = Clock::Game() + 1; }

/// The tutorial of the invaded home asks the player to drag the map to where the first tower will stand.
bool MapMove::EndsTutorialDrag() const {
	constexpr int DragStep = 105;
	constexpr float Near = 80;
	if (!GuidePanel::Me || Progress().GuideID != DragStep || !HomePanel::Me) return false;
	Vec2 goal{Canvas::Size().x / 2 - Canvas::Width - 60, -80}, off = Vec2(node->LocalPos()) - goal;
	if (std::abs(off.x) >= Near || std::abs(off.y) >= Near) return false;
	// Leaves the step that was asked for above, so this succeeds once; the picture stays put in
	// that frame.
	Progress().GuideID++;
	GuidePanel::Me->UpdateTextPosition();
	return true;
}

void MapMove::Frame() {
	if (Progress().IsLookPuzzleAnmation) return;
	// On another canvas the old place might leave an edge bare. The first frame only notes the
	// size, as window is still zero.
	if (Vec2 before = std::exchange(window, Canvas::Size()); before != window && before != Vec2())
		node->SetLocalPos(Covering(*node, node->LocalPos()));
	if (IsNoTap(fingerBegin)) SetIsClick(false);
	if (!isDragging) return;
	Vec2 way = Input::Pointer() - fingerBegin;
	if (GuidePanel::Me && GuidePanel::Me->HoldsMap()) {
		// The start follows the pointer, so the picture does not jump by the whole way when the
		// guide lets go.
		fingerBegin = Input::Pointer();
		SetOldPosition();
	} else if (!EndsTutorialDrag()) {
		// The pointer is in pixels and the picture in canvas units: at a scale of 2, 100 pixels
		// move it by 50.
		node->SetLocalPos(Covering(*node, OldPosition + way / Canvas::Scale()));
	}
	// Comes last, so that the way up to the release still counts.
	if (!Input::Held()) MoveEnd();
}
