#pragma once

#include "engine/base/Json.h"

#include <string>

/// Exchanges the device's save files for those of a backup. Whenever it is cut short, the next start finds the old ones
/// or the new, and never a mixture. The old ones are kept (KeptSaves).
class Restoring {
public:
	/// Takes the slots and the device files out of a folder below the data folder.
	static bool Replace(const std::string &folder);
	/// The same, and the game goes on with them for whoever is logged in.
	static bool TakeIn(const std::string &folder);
	/// The player's own games, if they gave way to another's. They still know the backup that they knew, so he is
	/// offered a newer one like anybody who never left. False when that could not be finished.
	static bool BringBack(const std::string &userID);
	/// Null when the folder has none that could be loaded.
	static Json DeviceFileIn(const std::string &folder);

	/// At the start, before any save file is read. False when an exchange is still unfinished.
	static bool Finish();
};
