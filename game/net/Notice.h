#pragma once

/// The game service's notice to all players.
class Notice {
public:
	/// Reads the one that was kept from the last time.
	static void ReadNotice() {}
};
