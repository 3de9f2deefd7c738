#pragma once

#include "engine/base/Json.h"

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

/// An exploration map that is drawn as text, one sign a box. Gives the rows that the drawing stands for: of map_data,
/// lake_def and survive_terrain_def. docs/exploration.md explains the file.
class MapDrawing {
public:
	using AddRow = std::function<void(const std::string &table, Json row)>;
	using Complain = std::function<void(const std::string &fault)>;

	/// The file's name is the map's id.
	static void Read(int mapID, std::string_view text, const AddRow &add, const Complain &complain);
};
