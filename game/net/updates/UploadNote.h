#pragma once

#include <cstdint>
#include <string>

/// Says on the device which of a player's backups have been sent whose answers are not saved yet. The service may have
/// them all the same, and his next login must not take one for another device's.
class UploadNote {
public:
	/// With the game's time in seconds. From any thread.
	static bool Write(const std::string &userID, int64_t sent);
	/// Whether one of them may be the service's newest backup of him, made at that time in milliseconds. One that came
	/// much earlier or later is another device's.
	static bool IsFor(const std::string &userID, const std::string &newestBackup);
	static void Clear(const std::string &userID);
};
