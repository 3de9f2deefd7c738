#include "engine/files/Paths.h"

#include "engine/files/Files.h"

#include <cerrno>
#include <climits>
#include <cstdlib>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

/// Chosen once for the run of the program, not for one game.
std::string data, packaged;

const std::string &Program() {
	static const std::string path = [] {
		char buffer[PATH_MAX];
		ssize_t length = readlink("/proc/self/exe", buffer, sizeof buffer);
		return std::string(buffer, length > 0 ? size_t(length) : 0);
	}();
	return path;
}

/// The desktop's folder for the data of programs, and in it the program's own.
std::string UsersData() {
	const char *folder = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
	std::string programs = folder && *folder == '/' ? folder : std::string(home ? home : ".") + "/.local/share";
	return programs + "/" + Files::NameOf(Program());
}

} // namespace

const std::string &Paths::Data() {
	if (data.empty()) SetData(UsersData());
	return data;
}

void Paths::SetData(std::string folder) {
	while (folder.size() > 1 && folder.ends_with('/')) folder.pop_back();
	// Whatever the program writes from now on is the player's alone.
	umask(S_IRWXG | S_IRWXO);
	Files::MakeFolder(folder);
	if (folder.starts_with(UsersData())) chmod(folder.c_str(), S_IRWXU); // it may come from an earlier version
	data = std::move(folder);
}

bool Paths::Claim() {
	int lock = open((Data() + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR);
	return lock < 0 || flock(lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

const std::string &Paths::Packaged() {
	if (packaged.empty()) packaged = Files::FolderOf(Program()) + "/data";
	return packaged;
}

void Paths::SetPackaged(std::string folder) { packaged = std::move(folder); }
