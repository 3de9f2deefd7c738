/*
 * Reads, lists and changes files for the rest of the program, reporting failures and giving back a
 * plain answer. Looking goes straight to the system, while every change goes through
 * Disk::Current, so that another disk can take its place. Write builds on the smaller steps: it
 * fills a file aside, flushes it and renames it over the old one. The functions named Unflushed
 * leave out the flush, which the caller then owes if the change must survive a power cut.
 */
#include "engine/files/Files.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/files/Disk.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <dirent.h>
#include <fcntl.h>
#include <memory>
#include <sys/stat.h>
#include <unistd.h>

namespace {

/// Reports what failed; true when nothing did.
bool Succeeded(int error, const char *what, const std::string &path) {
	if (error == 0) return true;
	ReportError(Format("can't {0} {1}: {2}", what, path, std::strerror(error)));
	return false;
}

/// What stands under a path; links are not followed when `itself` is asked for.
mode_t KindOf(const std::string &path, bool itself = false) {
	struct stat facts;
	bool there = (itself ? lstat(path.c_str(), &facts) : stat(path.c_str(), &facts)) == 0;
	// 0 stands for nothing there, and also for a path that can't be looked at.
	return there ? facts.st_mode & S_IFMT : 0;
}

/// Most file systems tell with the name what stands there; a link must be followed.
bool IsFolder(const std::string &folder, const dirent &entry) {
	if (entry.d_type == DT_UNKNOWN || entry.d_type == DT_LNK) return Files::IsFolder(folder + "/" + entry.d_name);
	return entry.d_type == DT_DIR;
}

/// Those of folders or of files, or of both.
std::vector<std::string> NamesIn(const std::string &folder, std::optional<bool> folders = {}) {
	std::vector<std::string> names;
	std::unique_ptr<DIR, int (*)(DIR *)> listing(opendir(folder.c_str()), closedir);
	if (!listing) return names;
	while (dirent *entry = readdir(listing.get())) {
		std::string name = entry->d_name;
		// Without a value in `folders` both kinds pass, and no entry needs to be looked at.
		if (name == "." || name == ".." || (folders && IsFolder(folder, *entry) != *folders)) continue;
		names.push_back(std::move(name));
	}
	// The system lists names in no fixed order.
	std::sort(names.begin(), names.end());
	return names;
}

} // namespace

bool Files::Exists(const std::string &path) { return KindOf(path) != 0; }
bool Files::IsFolder(const std::string &path) { return KindOf(path) == S_IFDIR; }

uint64_t Files::Size(const std::string &file) {
	struct stat facts;
	return stat(file.c_str(), &facts) == 0 && S_ISREG(facts.st_mode) ? uint64_t(facts.st_size) : 0;
}

std::optional<std::string> Files::Read(const std::string &file, uint64_t most) {
	int handle = open(file.c_str(), O_RDONLY | O_CLOEXEC);
	if (handle < 0) {
		// A missing file is an ordinary answer and goes unreported; other failures are told.
		if (errno != ENOENT && errno != ENOTDIR) Succeeded(errno, "read", file);
		return {};
	}
	std::string bytes;
	// Checked before reading so that a file too large takes no memory, and again in the loop
	// because it may grow meanwhile.
	int error = Size(file) > most ? EFBIG : 0;
	size_t filled = 0;
	while (error == 0) {
		// One byte more than expected, so that the end is met in the first round.
		if (filled == bytes.size()) bytes.resize(std::max<size_t>(Size(file) + 1, filled + 4096));
		ssize_t got = read(handle, bytes.data() + filled, bytes.size() - filled);
		if (got == 0) break;
		if (got > 0)
			filled += size_t(got);
		else if (errno != EINTR)
			error = errno;
		if (filled > most) error = EFBIG;
	}
	close(handle);
	if (!Succeeded(error, "read", file)) return {};
	bytes.resize(filled);
	return bytes;
}

std::vector<std::string> Files::FilesIn(const std::string &folder) { return NamesIn(folder, false); }
std::vector<std::string> Files::FoldersIn(const std::string &folder) { return NamesIn(folder, true); }

bool Files::Write(const std::string &file, std::string_view bytes) {
	std::string aside = file + ".new";
	// The order matters: the content is on the disk before the name points to it, so a power cut
	// leaves the old file or the new one whole.
	if (WriteUnflushed(aside, bytes) && Flush(aside) && Rename(aside, file)) return true;
	// The rename may have succeeded and only the flush after it failed; then nothing is left
	// aside.
	if (Exists(aside)) Disk::Current().Remove(aside);
	return false;
}

bool Files::WriteUnflushed(const std::string &file, std::string_view bytes) {
	return Succeeded(Disk::Current().Write(file, bytes), "write", file);
}

bool Files::Append(const std::string &file, std::string_view bytes) {
	// Size gives 0 for a missing file, which is then made and written from its start.
	return Succeeded(Disk::Current().Write(file, bytes, Size(file)), "write", file);
}

bool Files::Flush(const std::string &path) { return Succeeded(Disk::Current().Flush(path), "flush", path); }

bool Files::MakeFolder(const std::string &folder) {
	if (IsFolder(folder)) return true;
	// Folders above are made first. The recursion ends at one that exists, or where FolderOf gives
	// the path itself, as for "/" and ".".
	std::string above = FolderOf(folder);
	if (above != folder && !MakeFolder(above)) return false;
	int error = Disk::Current().MakeFolder(folder);
	// Another thread may have been quicker.
	if (error == EEXIST && IsFolder(folder)) error = 0;
	return Succeeded(error, "make the folder", folder) && Flush(above);
}

bool Files::RenameUnflushed(const std::string &from, const std::string &to) {
	return Succeeded(Disk::Current().Rename(from, to), "rename", from);
}

bool Files::Rename(const std::string &from, const std::string &to) {
	// A move between folders changes the names in both, so both are flushed; within one folder
	// once is enough.
	return RenameUnflushed(from, to) && Flush(FolderOf(to)) && (FolderOf(from) == FolderOf(to) || Flush(FolderOf(from)));
}

bool Files::Remove(const std::string &path) {
	// The link itself is looked at, so a link to a folder is removed and the folder's content
	// stays. Nothing there counts as removed.
	mode_t kind = KindOf(path, true);
	if (kind == 0) return true;
	bool emptied = true;
	if (kind == S_IFDIR)
		for (const std::string &name : NamesIn(path)) emptied &= Remove(path + "/" + name);
	// A failure inside doesn't stop the other entries from being removed, but the folder is then
	// left standing.
	return emptied && Succeeded(Disk::Current().Remove(path), "remove", path);
}

std::string Files::NameOf(const std::string &path) { return path.substr(path.rfind('/') + 1); }

std::string Files::FolderOf(const std::string &path) {
	// "a/b.txt" gives "a", "b.txt" gives "." and "/b.txt" gives "/".
	size_t slash = path.rfind('/');
	if (slash == std::string::npos) return ".";
	return slash == 0 ? "/" : path.substr(0, slash);
}
