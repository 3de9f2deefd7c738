#pragma once

#include "engine/base/Global.h"

#include <string>

/// Games that had to give way to another account, a backup or another store. They lie below "kept/" until the player
/// himself does something with them.
class KeptSaves {
public:
	static constexpr const char *Folder = "kept";
	/// Where the last ones went, until the player has been told.
	static inline Global<std::string> untold;

	/// Takes a folder with slots and device files there, in one step. One without any game is removed instead.
	static bool Keep(const std::string &folder);
};
