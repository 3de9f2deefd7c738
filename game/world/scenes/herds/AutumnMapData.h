#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Global.h"

#include <vector>

/// The obstacles of a map in autumn. No map has any, so nothing is kept.
struct AutumnMapData {
	int _MapID = 0;
	static inline Global<std::vector<Vec2>> ObstaclesNodeList;

	static void InitDefaultObstaclesNode() {}
	static void AddObstaclesNode(Vec2) {}
	static void DeleteObstaclesNode(Vec2) {}
};
