#pragma once

#include <optional>
#include <string>
#include <vector>

/// Files on an FTP server. Every call blocks, so it belongs on a worker. Paths lie below the server's address, with '/'
/// between their parts, and may hold any character.
class Ftp {
public:
	/// The address ends in '/': "ftp://host/folder/".
	Ftp(std::string address, std::string user, std::string password);

	/// The names in a folder; nothing when it cannot be listed.
	std::optional<std::vector<std::string>> List(const std::string &folder);
	bool MakeFolder(const std::string &parent, const std::string &name);
	bool Store(const std::string &path, std::string bytes);
	std::optional<std::string> Fetch(const std::string &path);

	/// Why the last call failed.
	const std::string &Error() const { return error; }

private:
	class Transfer;
	std::string address, user, password, error;
};
