#pragma once

#include "engine/base/Geometry.h"

#include <string>

namespace CSV {
class instance_def;
}

/// Where scenes and special places lie on the world's map.
class GetSceneInfo {
public:
	/// In the player's language; empty for a scene that does not exist.
	static std::string GetSceneName(int SceneID);
	/// Whether the player knows of it there, and the fog is gone.
	static bool IsOnWorldMap(const CSV::instance_def &scene);
	/// Of a scene that does not exist it is the middle, and the hero stops walking there.
	static Vec2 GetPosition(int ScenceID);
	static float GetDistance(float startX, float startY, float endX, float endY);
};
