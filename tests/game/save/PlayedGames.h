#pragma once

#include "tests/SourceFolder.h"

#include <filesystem>
#include <string>

/// When all of them had been saved.
constexpr double AfterPlayedGames = 1781700000; // 2026-06-17 20:40 on the clock of UTC+8

/// Puts the saves of a game that was really played, from tests/game/save/played, into a data folder.
inline void CopyPlayedGame(const std::string &name, const std::string &data) {
	using enum std::filesystem::copy_options;
	std::filesystem::copy(SourceFolder() + "/tests/game/save/played/" + name, data, recursive | overwrite_existing);
}
