#pragma once

#include <string>
#include <string_view>

/// Carries the archive of the player's files to the support's server and back. Both block, so they belong on a worker.
/// Without a server in the build's settings they fail at once.
class FtpTest {
public:
	/// Both name the server's folder and the player's folder in it, which must be one plain name. False when nothing
	/// was carried.
	static bool UpText(std::string_view ftpPathName, std::string_view ftpMunuName);
	static bool LoadText(std::string_view ftpPathName, std::string_view ftpMunuName);
};
