#pragma once

#include <string>

/// The desk host's side of logging in. Whichever store or outside service is asked, it is the same player.
class DeskLogin {
public:
	/// Drawn at the first call, and kept on this device alone. Empty when it cannot be kept.
	static std::string Identity();
	static bool SetIdentity(const std::string &identity);
};
