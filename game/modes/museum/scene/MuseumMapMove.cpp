/*
 * Turns a finger on the museum's map into either a drag of the map or a sweep over a rectangle of
 * cells. PointerDown starts a sweep when isSweeping is set, Drag then feeds SweepTo, and EndSweep
 * closes it when the finger lifts or the map is hidden.
 */
#include "game/modes/museum/scene/MuseumMapMove.h"

#include "engine/scene/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/modes/museum/scene/MuseumScene.h"
#include "game/ui/widgets/GLDrawLine.h"
#include "game/world/scenes/MapMove.h"

#include <algorithm>
#include <cmath>

namespace Museum {

COMPONENT_NAME(MuseumMapMove)

static constexpr size_t MostCells = 301;

void MuseumMapMove::Zoom(float scale) {
	// The offset grows with the scale: 100 at scale 1 becomes 200 at scale 2, so the same spot
	// stays in the middle unless Covering has to shift it.
	Vec2 middle = Vec2(node->LocalPos()) / node->scale.x * scale;
	node->scale = {scale, scale, 1};
	node->SetLocalPos(MapMove::Covering(*node, middle));
	MuseumScene::Me->KeepButtons(scale);
}

void MuseumMapMove::GoToMiddle() { node->SetLocalPos({}); }

void MuseumMapMove::PointerDown(const PointerEvent &event) {
	if (!isSweeping) return;
	inSweep = true;
	sweepStart = event.screen;
	firstCell = MuseumScene::Me->CellAt(event.screen);
	// With no last cell, the SweepTo below reports even the cell under the first touch.
	lastCell = Coordinate::none;
	sweepBegins();
	SweepTo(event.screen);
}

void MuseumMapMove::DragBegin(const PointerEvent &) { oldPosition = node->LocalPos(); }

void MuseumMapMove::Drag(const PointerEvent &event) {
	if (inSweep) return SweepTo(event.screen);
	if (!isSweeping)
		node->SetLocalPos(MapMove::Covering(*node, oldPosition + (event.screen - event.pressed) / Canvas::Scale()));
}

void MuseumMapMove::SweepTo(Vec2 screen) {
	Coordinate cell = MuseumScene::Me->CellAt(screen);
	if (firstCell == Coordinate::none || cell == Coordinate::none || cell == lastCell) return;
	lastCell = cell;
	std::vector<Coordinate> cells;
	// The loops stop one step past the end cell to include it: from x 5 to 3 they visit 5, 4 and
	// 3.
	int stepX = cell.x < firstCell.x ? -1 : 1, stepY = cell.y < firstCell.y ? -1 : 1;
	for (int y = firstCell.y; y != cell.y + stepY; y += stepY)
		for (int x = firstCell.x; x != cell.x + stepX && cells.size() < MostCells; x += stepX) cells.push_back({x, y});
	swept(cells);
}

void MuseumMapMove::EndSweep() {
	// The flag is cleared before the signal, so a sweep ends once even if lifting and hiding both
	// come here.
	if (std::exchange(inSweep, false)) sweepEnds();
}

void MuseumMapMove::Frame() {
	if (!inSweep || !framesSweep) return;
	Vec2 a = sweepStart, b = Input::Pointer();
	GLDrawLine::Instance->DrawRectangle(
	    {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)});
}

}
