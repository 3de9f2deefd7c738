#pragma once

#include "engine/base/Json.h"

#include <cstdint>
#include <string>

/// Says on the device which of a player's backups have been sent whose answers are not saved yet. The service may have
/// them all the same, and his next login must not take one for another device's.
class UploadNote {
public:
	/// With the game's time in seconds, and the digest of the archive. From any thread.
	static bool Write(const std::string &userID, int64_t sent, const std::string &digest);
	/// Whether one of them is this backup of his, as the service describes it: "recordDigest" tells. Some services only
	/// say "lastRecTime", in milliseconds; then one that came much earlier or later is another device's.
	static bool IsFor(const std::string &userID, const Json &backup);
	static void Clear(const std::string &userID);
};
