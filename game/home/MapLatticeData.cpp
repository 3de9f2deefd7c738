/*
 * Cuts the picture's width and height into cells, keeps the middles of both in two shared lists,
 * and converts between positions and cells through them.
 */
#include "game/home/MapLatticeData.h"

#include <cmath>

Global<std::vector<float>> MapLatticeData::XArray;
Global<std::vector<float>> MapLatticeData::YArray;

static std::vector<float> Middles(int length, int unit) {
	std::vector<float> middles;
	// A length of 100 with a unit of 40 gives -30, 10 and 50. The first middle is added before the
	// test, so even length 0 yields one.
	int next = unit / 2 - length / 2;
	do {
		middles.push_back(float(next));
		next += unit;
	} while (next <= length / 2);
	return middles;
}

static float IndexAt(const std::vector<float> &middles, float place, int unit) {
	for (size_t i = 0; i < middles.size(); i++)
		if (std::abs(middles[i] - place) <= float(unit / 2)) return float(i);
	return 0;
}

void MapLatticeData::SetMapCheckX(int width) { XArray = Middles(width, LatticeUnit_X); }
void MapLatticeData::SetMapCheckY(int height) { YArray = Middles(height, LatticeUnit_Y); }

Vec2 MapLatticeData::PostionToBox(Vec2 position) {
	return {IndexAt(*XArray, position.x, LatticeUnit_X), IndexAt(*YArray, position.y, LatticeUnit_Y)};
}

Vec2 MapLatticeData::BoxToPosition(Vec2 cell) {
	if (XArray->empty() || YArray->empty()) return {};
	cell = RectifiesPosition(cell);
	return {(*XArray)[size_t(cell.x)], (*YArray)[size_t(cell.y)]};
}
