#pragma once

#include <cstdint>
#include <string>

/// Says on the device that a player's backup has been sent whose answer is not saved yet. The service may have it all
/// the same, and his next login must not take it for another device's.
class UploadNote {
public:
	/// With the game's time in seconds. From any thread.
	static bool Write(const std::string &userID, int64_t sent);
	/// Whether that may be the service's newest backup of him, made at that time in milliseconds. One that came much
	/// later is another device's.
	static bool IsFor(const std::string &userID, const std::string &newestBackup);
	static void Clear(const std::string &userID);
};
