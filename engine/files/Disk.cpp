/*
 * Carries out the disk's operations with POSIX calls and turns their failures into errno's
 * numbers, on whichever disk `current` points to.
 */
#include "engine/files/Disk.h"

#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

Disk real;
/// Stays when a game ends: it is the machine's, not the game's.
Disk *current = &real;

int Result(int answer) { return answer == 0 ? 0 : errno; }

} // namespace

Disk &Disk::Current() { return *current; }
void Disk::Use(Disk *disk) { current = disk ? disk : &real; }

int Disk::Write(const std::string &file, std::string_view bytes, std::optional<uint64_t> at) {
	int handle = open(file.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | (at ? 0 : O_TRUNC), 0666);
	if (handle < 0) return errno;
	int error = 0;
	off_t place = off_t(at.value_or(0));
	// A write may take only a part, and the rest follows at the next place. Empty bytes skip the
	// loop, but the file has been made or emptied by then.
	while (!bytes.empty() && error == 0) {
		ssize_t written = pwrite(handle, bytes.data(), bytes.size(), place);
		if (written > 0) {
			bytes.remove_prefix(size_t(written));
			place += written;
		} else if (errno != EINTR) {
			error = written == 0 ? ENOSPC : errno;
		}
	}
	int closed = Result(close(handle));
	// The first error wins; one from closing counts only if the writing went well.
	return error ? error : closed;
}

int Disk::Flush(const std::string &path) {
	int handle = open(path.c_str(), O_RDONLY | O_CLOEXEC);
	if (handle < 0) return errno;
	// Taken before `close`, which could change errno.
	int error = Result(fsync(handle));
	close(handle);
	return error;
}

int Disk::Rename(const std::string &from, const std::string &to) { return Result(rename(from.c_str(), to.c_str())); }

int Disk::Remove(const std::string &path) { return Result(remove(path.c_str())); }

int Disk::MakeFolder(const std::string &folder) { return Result(mkdir(folder.c_str(), 0777)); }
