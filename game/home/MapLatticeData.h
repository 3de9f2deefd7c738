#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Global.h"

#include <vector>

/// The square grid over the picture of the home, on which the invasion is fought. A cell is a column and a row, counted
/// from 0 at the lower left; positions are measured from the picture's middle. The screen that came last defines it.
class MapLatticeData {
public:
	static constexpr int LatticeUnit_X = 40, LatticeUnit_Y = 40;
	static int GetLatticeUnit_X() { return LatticeUnit_X; }
	static int GetLatticeUnit_Y() { return LatticeUnit_Y; }

	/// Lays it over a picture of that size.
	static void SetMapCheckX(int width);
	static void SetMapCheckY(int height);
	/// The middles of the columns and of the rows, rising.
	static const std::vector<float> &GetMapCheckX() { return *XArray; }
	static const std::vector<float> &GetMapCheckY() { return *YArray; }

	/// What lies outside the picture counts as column or row 0.
	static Vec2 PostionToBox(Vec2 position);
	/// The middle of a cell, or of the nearest one that there is.
	static Vec2 BoxToPosition(Vec2 cell);

	/// The nearest cell that there is. For any point with an x and a y, whole or not.
	template<class Cell> static Cell RectifiesPosition(Cell cell) {
		cell.x = Within(cell.x, XArray->size());
		cell.y = Within(cell.y, YArray->size());
		return cell;
	}

private:
	template<class Number> static Number Within(Number index, size_t count) {
		Number last = Number(count) - 1;
		return !(index > 0) || last < 0 ? 0 : index > last ? last : index;
	}

	static Global<std::vector<float>> XArray, YArray;
};
