/*
 * Lays a grid of hexagons over a map, translates between boxes and points, and finds ways around
 * obstacles. InitHexagonInfo has to run first, since it sets the offset, the nodes and the size on
 * which the other steps rely. Odd rows are shifted to the right, and the positions, the neighbours
 * and the distance all depend on that same layout. The path search takes its steps from
 * GetRoundBox, so it stays within the clamped range of boxes.
 */
#include "game/modes/expedition/causeway/HexagonMap.h"

#include "engine/base/Texts.h"
#include "game/ui/widgets/PanelUtil.h"

#include <algorithm>
#include <cmath>
#include <limits>

Global<HexagonMap> HexagonMap::Me;

namespace {

constexpr float Deviation = 42.9f, Xinterval = 84.9f, Yinterval = 53.8f;

/// Half a hexagon is a little narrower than half a column, which leaves gaps in a row.
constexpr Vec2 Corners[] = {{0, 35}, {42.1f, 17.2f}, {42.1f, -17.2f}, {0, -35}, {-42.1f, -17.2f}, {-42.1f, 17.2f}};

bool IsInHexagon(Vec2 point, Vec2 center) {
	bool isInside = false;
	for (size_t i = 0; i < std::size(Corners); i++) {
		Vec2 a = center + Corners[i], b = center + Corners[(i + 1) % std::size(Corners)];
		// Each edge includes its lower end but not its upper, so a ray through a corner isn't
		// counted twice. Level edges never cross, which also keeps the division below from having
		// a zero divisor.
		bool crosses = (a.y <= point.y && point.y < b.y) || (b.y <= point.y && point.y < a.y);
		if (crosses && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y)) isInside = !isInside;
	}
	return isInside;
}

/// What a search knows of a box.
struct Seen {
	Coordinate box;
	int from; ///< the box before it on the best way so far; -1 at the start
	float costG, costH;
	bool isChecked = false;

	// Lowest sum first, and on a tie the box nearer to the end.
	bool IsBefore(const Seen &other) const {
		float costF = costG + costH, otherF = other.costG + other.costH;
		return costF != otherF ? costF < otherF : costH < other.costH;
	}
};

} // namespace

void HexagonMap::InitHexagonInfo(float MapWight, float MapHight) {
	nodes.clear();
	centerOffset = {-MapWight / 2 + GridBoxX / 2, GridBoxY / 2 - MapHight / 2};
	float y = centerOffset.y;
	for (rows = 0;; rows++) {
		float begin = centerOffset.x + (rows % 2 ? Deviation : 0);
		for (columns = 0;; columns++) {
			float x = begin + Xinterval * float(columns);
			nodes.push_back({{columns, rows}, {x, y}});
			// The node is added before the test, so a row ends with one past the edge. From -400
			// with a half width of 450, column 10 lies at 449 and column 11 at 533.9; columns
			// stays 11 and GetMapScopeBox allows 0 to 10. The last row made decides the value.
			if (!(x <= MapWight / 2)) break;
		}
		y += Yinterval;
		if (!(y <= MapHight / 2)) break;
	}
}

void HexagonMap::SetObstaclesNodeList(const std::vector<std::string> &NodeList) {
	obstacles.clear();
	for (const std::string &text : NodeList) obstacles.push_back(ReadBox(text));
}

bool HexagonMap::NodeIsObstacles(Coordinate box) const { return std::ranges::find(obstacles, box) != obstacles.end(); }

Vec2 HexagonMap::GetPos(Coordinate box) const {
	// Must agree with the loop in InitHexagonInfo: box (1, 1) lies 127.8 right of and 53.8 above
	// the offset.
	return centerOffset + Vec2{Xinterval * float(box.x) + (box.y % 2 == 1 ? Deviation : 0), Yinterval * float(box.y)};
}

int HexagonMap::GetBox(Vec2 point) const {
	// A point in a gap between hexagons belongs to none and gives -1; NearestBox has no such gaps.
	auto found = std::ranges::find_if(nodes, [&](const Node &node) { return IsInHexagon(point, node.position); });
	return found == nodes.end() ? -1 : int(found - nodes.begin());
}

Coordinate HexagonMap::GetHexagonBoxPosition(Vec2 point) const {
	int index = GetBox(point);
	// A miss and the very first node both give a default Coordinate, so callers can't tell them
	// apart.
	return index < 1 ? Coordinate() : nodes[size_t(index)].box;
}

Coordinate HexagonMap::NearestBox(Vec2 point) const {
	auto distance = [&](const Node &node) { return Distance(node.position, point); };
	auto nearest = std::ranges::min_element(nodes, {}, distance);
	return nearest == nodes.end() ? Coordinate() : nearest->box;
}

std::vector<Coordinate> HexagonMap::GetRoundBox(Coordinate box) const {
	auto [c, r] = box;
	// The shift decides which two boxes touch in the rows above and below: (2, 2) touches columns
	// 1 and 2 there, (2, 3) touches 2 and 3.
	int d = r % 2 == 0 ? -1 : 1;
	std::vector<Coordinate> round{{c - 1, r}, {c + 1, r}, {c, r - 1}, {c + d, r - 1}, {c, r + 1}, {c + d, r + 1}};
	// Clamping changes a box outside the range, so comparing the two drops neighbours beyond the
	// edge.
	std::erase_if(round, [&](Coordinate near) { return near != GetMapScopeBox(near); });
	return round;
}

bool HexagonMap::Touches(Coordinate box, Coordinate other) const {
	std::vector<Coordinate> round = GetRoundBox(box);
	return other == box || std::ranges::find(round, other) != round.end();
}

Coordinate HexagonMap::GetMapScopeBox(Coordinate box) const {
	return {std::clamp(box.x, 0, std::max(columns - 1, 0)), std::clamp(box.y, 0, std::max(rows - 1, 0))};
}

int HexagonMap::posDistance(Coordinate a, Coordinate b) {
	// Taking off half the row undoes the shift and gives straight axes. From (0, 0) to (2, 1) the
	// differences are 1, 2 and 3, and half their sum is 3 steps.
	int qa = a.x - a.y / 2, qb = b.x - b.y / 2;
	return (std::abs(a.y - b.y) + std::abs(qa - qb) + std::abs(qa + a.y - qb - b.y)) / 2;
}

/// Estimates are in units of the map, costs in steps: so it runs straight for the end, and the way is not always the
/// shortest.
bool HexagonMap::FindPath_Hexagon(Coordinate start, Coordinate end, Path &path) const {
	const Vec2 target = GetPos(end);
	std::vector<Seen> seen{{start, -1, 0, Distance(GetPos(start), target)}};
	auto find = [&](Coordinate box) { return int(std::ranges::find(seen, box, &Seen::box) - seen.begin()); };
	int result = -1;
	// Each round checks one box. The bound ends the search even though boxes can be opened again.
	for (int round = 0; result < 0 && round <= columns * rows; round++) {
		int current = -1;
		for (int i = 0; i < int(seen.size()); i++)
			if (!seen[size_t(i)].isChecked && (current < 0 || seen[size_t(i)].IsBefore(seen[size_t(current)])))
				current = i;
		if (current < 0) break;
		seen[size_t(current)].isChecked = true;
		// A copy, because push_back below may move the elements of seen.
		const Seen from = seen[size_t(current)];
		for (Coordinate box : GetRoundBox(from.box)) {
			if (from.from >= 0 && seen[size_t(from.from)].box == box) continue;
			// An end that is itself an obstacle is never entered, so the path then leads to the
			// nearest box found.
			if (NodeIsObstacles(box)) continue;
			// A step that changes both column and row costs about 1.41: from (2, 2) that is (1,
			// 1), while (2, 1) costs 1.
			float costG = from.costG + (from.box.x != box.x && from.box.y != box.y ? std::sqrt(2.0f) : 1.0f);
			// For a new box this is the size before push_back and so its index afterwards, which
			// result needs below.
			int index = find(box);
			if (index == int(seen.size())) {
				seen.push_back({box, current, costG, Distance(GetPos(box), target)});
			} else if (Seen &known = seen[size_t(index)]; costG < known.costG) {
				known.costG = costG;
				known.from = current;
				// A cheaper way was found, so the box is opened again to pass the gain on to its
				// neighbours.
				known.isChecked = false;
			}
			if (box == end) {
				result = index;
				break;
			}
		}
	}
	const bool isReached = result >= 0;
	// Without a way, the seen box closest to the end takes its place. The path is still filled,
	// and the return value alone tells that the end wasn't reached.
	if (!isReached) result = int(std::ranges::min_element(seen, {}, &Seen::costH) - seen.begin());
	path.clear();
	// Follows the boxes back to the start, whose from is -1; reversed, the path holds both the
	// start and the last box.
	for (int at = result; at >= 0; at = seen[size_t(at)].from) path.push_back(seen[size_t(at)].box);
	std::ranges::reverse(path);
	return isReached;
}

std::string HexagonMap::BoxText(Coordinate box) { return Format("({0}, {1})", Fixed(box.x, 2), Fixed(box.y, 2)); }

Coordinate HexagonMap::ReadBox(std::string_view text) {
	Vec2 box = PanelUtil::Vector2Parse(text);
	// The numbers are read as floats and cut to whole ones, so "(3.00, 4.00)" gives column 3, row
	// 4.
	return {Truncate(box.x), Truncate(box.y)};
}
