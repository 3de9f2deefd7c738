#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// The few operations through which the program changes the disk; everything else is built on them. All give 0,
/// or errno's number for what went wrong. A test can put its own disk in the place of the real one (DiskRecorder).
class Disk {
public:
	virtual ~Disk() = default;

	/// Puts bytes into a file from a place on. Without a place they become its whole content; the file is made
	/// when it is missing.
	virtual int Write(const std::string &file, std::string_view bytes, std::optional<uint64_t> at = {});
	/// Returns once a file's content, or the names in a folder, would survive a power cut.
	virtual int Flush(const std::string &path);
	virtual int Rename(const std::string &from, const std::string &to);
	/// Removes a file or an empty folder.
	virtual int Remove(const std::string &path);
	virtual int MakeFolder(const std::string &folder);

	/// The disk in use.
	static Disk &Current();
	/// Puts another in its place, which must outlive its use; nothing brings back the real one.
	static void Use(Disk *disk);
};
