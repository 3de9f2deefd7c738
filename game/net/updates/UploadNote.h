#pragma once

#include <string>

/// Says on the device that a backup has been sent whose answer is not saved yet. The service may have it all the same,
/// and the next login must not take it for another device's.
class UploadNote {
public:
	/// From any thread.
	static bool Write(const std::string &userID);
	static bool IsFor(const std::string &userID);
	static void Clear();
};
