#pragma once

/// Checks the tables that were downloaded before they are used.
class HotUpdateVerify {
public:
	/// Removes them unless the record of the download vouches for all of them. True when they stay.
	static bool VerifyAssets();
};
