#pragma once

#include <string>
#include <string_view>

/// The archive of all the player's files, for support and for moving to another device.
class FileCompression {
public:
	/// The password that is really set on an archive: the MD5 digest with each byte in as few upper-case hex digits as
	/// it needs. Archives written elsewhere open only with exactly this form.
	static std::string encrypt(std::string_view text);
};
