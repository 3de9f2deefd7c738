#pragma once

#include "engine/base/Global.h"

#include <string>

/// Checks the tables that were downloaded before they are used.
class HotUpdateVerify {
public:
	/// The tables in use: the version of the client, and two digits of their own.
	static inline Global<std::string> TabVersion{"07300001"};
	/// Removes them unless the record of the download vouches for all of them. True when they stay.
	static bool VerifyAssets();
};
