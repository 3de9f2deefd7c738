/*
 * Converts between positions and cells of a map centred on the origin, and tests or marks
 * rectangles of cells. A cell holds one bit for each layer, so a floor and an object can share it.
 * Cells are stored row by row, at y * Columns + x.
 */
#include "game/modes/museum/grid/MuseumMapData.h"

#include <algorithm>
#include <cmath>

namespace Museum {

static constexpr Vec2 LeftDown{-MuseumMapData::MapWidth / 2.0f, -MuseumMapData::MapHeight / 2.0f};

Coordinate MuseumMapData::GetBoxCoordinate(Vec2 position) {
	Vec2 from = position - LeftDown;
	// Rounds down, not towards zero: -0.5 becomes -1 and is refused, where a plain cast would make
	// it cell 0.
	Coordinate cell{int(std::floor(from.x / GridBoxX)), int(std::floor(from.y / GridBoxY))};
	return MuseumFixedObstacle::Has(cell) ? cell : Coordinate::none;
}

Vec2 MuseumMapData::GetBoxPosition(Coordinate cell) {
	return GetCoordinateLeftDownPosition(cell) + Vec2{GridBoxX / 2.0f, GridBoxY / 2.0f};
}

Vec2 MuseumMapData::GetCoordinateLeftDownPosition(Coordinate cell) {
	return LeftDown + Vec2{float(cell.x) * GridBoxX, float(cell.y) * GridBoxY};
}

bool MuseumMapData::IsFree(const Rect &rect, Layer layer, bool cache) const {
	// Subtracting from the map's size avoids an overflowing sum: at x 60 of 65 columns, a width of
	// 6 exceeds the 5 that remain.
	if (rect.cell.x < 0 || rect.cell.y < 0 || rect.width > Columns - rect.cell.x || rect.height > Rows - rect.cell.y)
		return false;
	for (int y = rect.cell.y; y < rect.cell.y + rect.height; y++)
		for (int x = rect.cell.x; x < rect.cell.x + rect.width; x++) {
			size_t at = size_t(y * Columns + x);
			if ((cells[at] | (cache ? cacheCells[at] : 0)) & layer) return false;
		}
	return true;
}

void MuseumMapData::Mark(Cells &cells, const Rect &rect, Layer layer, bool on) {
	if (!MuseumFixedObstacle::Has(rect.cell)) return;
	// Cuts off what reaches past the upper or right edge: at x 63 of 65 columns, a width of 4
	// marks 2 cells.
	int width = std::min(rect.width, Columns - rect.cell.x), height = std::min(rect.height, Rows - rect.cell.y);
	for (int y = rect.cell.y; y < rect.cell.y + height; y++)
		for (int x = rect.cell.x; x < rect.cell.x + width; x++) {
			uint8_t &cell = cells[size_t(y * Columns + x)];
			// Changes just this layer's bit, so that what lies on the other layer stays marked.
			cell = uint8_t(on ? cell | layer : cell & ~layer);
		}
}

}
