#pragma once

#include "game/app/NotYet.h"

#include <string_view>

/// Carries the archive of the player's files to the support's server and back.
class FtpTest {
public:
	/// Both name the server's folder and the player's folder in it. False when nothing was carried.
	static bool UpText(std::string_view folder, std::string_view player) { return NotYet(false); }
	static bool LoadText(std::string_view folder, std::string_view player) { return NotYet(false); }
};
