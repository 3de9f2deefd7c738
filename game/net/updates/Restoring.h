#pragma once

#include <string>

/// Exchanges the device's save files for those of a backup. Whenever it is cut short, the next start finds the old ones
/// or the new, and never a mixture. The old ones are kept (KeptSaves).
class Restoring {
public:
	/// Takes the slots and the device files out of a folder below the data folder.
	static bool Replace(const std::string &folder);
	/// At the start, before any save file is read. False when an exchange is still unfinished.
	static bool Finish();
};
