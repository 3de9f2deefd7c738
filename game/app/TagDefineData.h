#pragma once

/// Tags by which scene objects are told apart when something hits them.
class TagDefineData {
public:
	static constexpr const char *PlayerTag = "Player";
	static constexpr const char *MonsterTag = "Monster";
	static constexpr const char *MapSundriesTag = "MapSundries";
	static constexpr const char *FishTag = "FishGameData";
	static constexpr const char *PresetsBuildTag = "PresetsBuild";
};
