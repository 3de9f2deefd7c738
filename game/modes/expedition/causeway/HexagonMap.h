#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Global.h"
#include "game/modes/expedition/Coordinate.h"

#include <array>
#include <string>
#include <vector>

/// A grid of hexagons that stand on a corner, laid over the picture of a map from its lower left corner on. Odd rows
/// begin half a column further right. Places are measured from the middle of the picture; a box is a column and a row.
/// A copy answers on any thread.
class HexagonMap {
public:
	using Path = std::vector<Coordinate>;
	struct Node {
		Coordinate box;
		Vec2 position;
	};

	static Global<HexagonMap> Me; ///< of the map that is open

	static constexpr float GridBoxX = 89, GridBoxY = 75;

	void InitHexagonInfo(float MapWight, float MapHight);
	/// As the map file names them. A text that is no box means (0, 0).
	void SetObstaclesNodeList(const std::vector<std::string> &NodeList);
	bool NodeIsObstacles(Coordinate box) const;

	/// All boxes, row by row from below; also the last of each row and the top row, which nobody can enter.
	const std::vector<Node> &MapPointList() const { return nodes; }

	Vec2 GetPos(Coordinate box) const;
	/// The place in MapPointList of the box that covers a point; -1 for a gap between two boxes, or beyond them all.
	int GetBox(Vec2 point) const;
	/// The box itself; (0, 0) where there is none.
	Coordinate GetHexagonBoxPosition(Vec2 point) const;
	/// The box whose middle is nearest, for somebody who is on his way from one to the next.
	Coordinate NearestBox(Vec2 point) const;
	/// Up to six boxes that touch this one.
	std::vector<Coordinate> GetRoundBox(Coordinate box) const;
	/// Also when it is the same one: what stands on a box is in nobody's way.
	bool Touches(Coordinate box, Coordinate other) const;
	/// The box itself, or the nearest one that can be entered.
	Coordinate GetMapScopeBox(Coordinate box) const;
	/// How many steps apart they are.
	static int posDistance(Coordinate a, Coordinate b);

	/// The way around the obstacles, with both ends. Without one it leads as near as it gets, and this is false.
	bool FindPath_Hexagon(Coordinate start, Coordinate end, Path &path) const;

	/// A box as saves and the map file have it, "(3.00, 4.00)", and back; "3_4" is read as well.
	static std::string BoxText(Coordinate box);
	static Coordinate ReadBox(std::string_view text);

private:
	std::vector<Node> nodes;
	std::vector<Coordinate> obstacles;
	int columns = 1, rows = 1;
	Vec2 centerOffset; ///< the middle of box (0, 0)
};
