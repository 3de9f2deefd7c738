#pragma once

#include "engine/base/Geometry.h"
#include "game/modes/museum/grid/MuseumFixedObstacle.h"

#include <array>
#include <cstdint>

namespace Museum {

/// The cells of the museum's map: where they lie on its picture, and what occupies them. There are two layers: floors
/// lie on the ground, and everything else stands on it.
class MuseumMapData {
public:
	/// Of a cell, and of the map's picture, in its own units; (0, 0) is the picture's middle.
	static constexpr int GridBoxX = 42, GridBoxY = 42, MapWidth = 2688, MapHeight = 1554;

	/// The cell at a place of the picture, or `Coordinate::none`.
	static Coordinate GetBoxCoordinate(Vec2 position);
	/// The middle and the lower left corner of a cell, also of one beyond the edge.
	static Vec2 GetBoxPosition(Coordinate cell);
	static Vec2 GetCoordinateLeftDownPosition(Coordinate cell);

	enum Layer : uint8_t { Ground = 1, Object = 2, Both = 3 };
	/// The rectangle of cells that something covers from its lower left one on.
	struct Rect {
		Coordinate cell;
		int width = 0, height = 0;
	};
	/// Whether nothing of that layer is there; with `cache` also nothing that waits to be confirmed.
	bool IsFree(const Rect &rect, Layer layer, bool cache) const;
	void Occupy(const Rect &rect, Layer layer) { Mark(cells, rect, layer, true); }
	void Release(const Rect &rect, Layer layer) { Mark(cells, rect, layer, false); }
	/// The same for what waits to be confirmed.
	void OccupyCache(const Rect &rect, Layer layer) { Mark(cacheCells, rect, layer, true); }
	void ReleaseCache(const Rect &rect, Layer layer) { Mark(cacheCells, rect, layer, false); }
	void ClearCache() { cacheCells = {}; }

	bool operator==(const MuseumMapData &) const = default;

private:
	static constexpr int Columns = MuseumFixedObstacle::Columns, Rows = MuseumFixedObstacle::Rows;
	using Cells = std::array<uint8_t, size_t(Columns *Rows)>;
	static void Mark(Cells &cells, const Rect &rect, Layer layer, bool on);

	Cells cells{}, cacheCells{}; ///< the occupied layers of each cell, row after row
};

}
