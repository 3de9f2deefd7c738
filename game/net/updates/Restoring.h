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
	/// The player's own games, if they gave way to another's and no device has gone on from them since: the service's
	/// newest backup, which the login data describe, is the one that they know of. False when that could not be
	/// finished.
	static bool BringBack(const std::string &userID, const Json &newestBackup);
	/// Null when the folder has none that could be loaded.
	static Json DeviceFileIn(const std::string &folder);

	/// At the start, before any save file is read. False when an exchange is still unfinished.
	static bool Finish();
};
