#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct zip;

/// Changes the content of files on its way into or out of an archive, piece by piece.
using ZipChange = std::function<void(char *bytes, size_t count)>;

/// Writes an archive. Nothing is on the disk before Close, and the added files must stay until then.
class ZipWriter {
public:
	/// With a password, file contents are enciphered in the classic way of zip archives.
	explicit ZipWriter(std::string file, std::string password = {});
	~ZipWriter();
	ZipWriter(const ZipWriter &) = delete;
	ZipWriter &operator=(const ZipWriter &) = delete;

	/// Names use '/' between folders.
	bool AddFolder(const std::string &name);
	bool Add(const std::string &name, std::string bytes);
	bool AddFile(const std::string &name, const std::string &file, ZipChange change = {});
	/// True when the whole archive was written; otherwise there is none.
	bool Close();

private:
	bool AddContent(const std::string &name, std::string file, std::string bytes, ZipChange change);

	std::string file, password;
	zip *archive = nullptr;
	bool failed = false;
};

/// Reads an archive, which may come from anywhere.
class ZipReader {
public:
	struct Entry {
		std::string name; ///< ends in '/' for a folder
		uint64_t size = 0;
	};

	explicit ZipReader(const std::string &file, std::string password = {});
	~ZipReader();
	ZipReader(const ZipReader &) = delete;
	ZipReader &operator=(const ZipReader &) = delete;

	/// False when the file is missing or no archive.
	bool IsOpen() const { return archive; }
	const std::vector<Entry> &Entries() const { return entries; }
	/// A file's content; nothing when there is none of that name, or it is damaged or larger than `most` bytes.
	std::optional<std::string> Read(std::string_view name, uint64_t most = 256 << 20) const;
	/// Unpacks everything below a folder, over what is there. An archive with a name that leads out of the folder,
	/// or with more than `most` bytes in all, is refused before anything is written.
	bool Extract(const std::string &folder, uint64_t most = 1 << 30, const ZipChange &change = {}) const;

private:
	template<class Take> bool Unpack(size_t index, uint64_t most, Take take) const;

	std::string password;
	zip *archive = nullptr;
	std::vector<Entry> entries;
};
