#pragma once

#include "engine/base/Geometry.h"

#include <string>

/// Where scenes and special places lie on the world's map.
class GetSceneInfo {
public:
	/// In the player's language; empty for a scene that does not exist.
	static std::string GetSceneName(int SceneID);
	/// Of a scene that does not exist it is the middle, and the hero stops walking there.
	static Vec2 GetPosition(int ScenceID);
	static float GetDistance(float startX, float startY, float endX, float endY);
};
