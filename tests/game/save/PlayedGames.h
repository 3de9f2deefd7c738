#pragma once

#include "tests/SourceFolder.h"

#include <filesystem>
#include <string>

/// Puts the saves of a game that was really played, from tests/game/save/played, into a data folder.
inline void CopyPlayedGame(const std::string &name, const std::string &data) {
	using enum std::filesystem::copy_options;
	std::filesystem::copy(SourceFolder() + "/tests/game/save/played/" + name, data, recursive | overwrite_existing);
}
