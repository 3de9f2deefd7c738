/*
 * Writes and reads zip archives through libzip, with callbacks that do the file work for writing.
 * ZipWriter only registers entries; Close makes libzip pull each one out of its Input and push the
 * archive into an Output, which passes it to Disk. An entry that could not be added makes Close
 * refuse. ZipReader lists the entries when it opens an archive, and both Read and Extract get
 * content through Unpack, which holds an entry to a limit of bytes.
 */
#include "engine/crypto/Zip.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/files/Disk.h"
#include "engine/files/Files.h"

#include <zip.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <ctime>

namespace {

constexpr size_t ReadAtOnce = 1 << 20;

/// Where an archive goes. Small writes are gathered. The library says when it is no longer needed.
class Output {
public:
	explicit Output(std::string file) : file(std::move(file)) {}

	static zip_int64_t Handle(void *self, void *data, zip_uint64_t size, zip_source_cmd_t command) {
		return static_cast<Output *>(self)->Do(data, size, command);
	}

private:
	zip_int64_t Do(void *data, zip_uint64_t size, zip_source_cmd_t command) {
		switch (command) {
		case ZIP_SOURCE_SUPPORTS: return ZIP_SOURCE_SUPPORTS_WRITABLE;
		case ZIP_SOURCE_ERROR: return zip_error_to_data(&error, data, size);
		case ZIP_SOURCE_STAT: return Fail(ZIP_ER_READ, ENOENT); // what was there before is replaced
		case ZIP_SOURCE_BEGIN_WRITE: return Check(Disk::Current().Write(file, {}));
		case ZIP_SOURCE_WRITE:
			gathered.append(static_cast<char *>(data), size);
			return gathered.size() < ReadAtOnce || Flush() == 0 ? zip_int64_t(size) : -1;
		case ZIP_SOURCE_TELL_WRITE: return zip_int64_t(written + gathered.size());
		case ZIP_SOURCE_SEEK_WRITE: {
			// The gathered bytes belong at the old place, so they go out before it changes. libzip
			// can go back like this to complete an entry's header.
			if (Flush() != 0) return -1;
			zip_int64_t place = zip_source_seek_compute_offset(written, furthest, data, size, &error);
			if (place < 0) return -1;
			// furthest stays as it is, so that seeking from the end still works: after 1000 bytes,
			// a jump back to 40 and 12 more, written is 52 and furthest 1000.
			written = zip_uint64_t(place);
			return 0;
		}
		case ZIP_SOURCE_COMMIT_WRITE: return Flush();
		case ZIP_SOURCE_ROLLBACK_WRITE:
		case ZIP_SOURCE_REMOVE:
			if (Files::Exists(file)) Disk::Current().Remove(file);
			return 0;
		case ZIP_SOURCE_FREE: delete this; return 0;
		default: return Fail(ZIP_ER_OPNOTSUPP, 0);
		}
	}

	zip_int64_t Flush() {
		if (!gathered.empty() && Check(Disk::Current().Write(file, gathered, written)) != 0) return -1;
		written += gathered.size();
		furthest = std::max(furthest, written);
		gathered.clear();
		return 0;
	}

	zip_int64_t Check(int systemError) { return systemError == 0 ? 0 : Fail(ZIP_ER_WRITE, systemError); }
	zip_int64_t Fail(int zipError, int systemError) {
		zip_error_set(&error, zipError, systemError);
		return -1;
	}

	std::string file, gathered;
	zip_uint64_t written = 0, furthest = 0;
	zip_error_t error{};
};

/// What becomes an entry's content: a file, read when the archive is written, or bytes. Freed by the library too.
class Input {
public:
	Input(std::string file, std::string bytes, ZipChange change)
	    : file(std::move(file)), bytes(std::move(bytes)), change(std::move(change)) {}

	static zip_int64_t Handle(void *self, void *data, zip_uint64_t size, zip_source_cmd_t command) {
		return static_cast<Input *>(self)->Do(data, size, command);
	}

private:
	zip_int64_t Do(void *data, zip_uint64_t size, zip_source_cmd_t command) {
		switch (command) {
		case ZIP_SOURCE_SUPPORTS: return ZIP_SOURCE_SUPPORTS_READABLE;
		case ZIP_SOURCE_ERROR: return zip_error_to_data(&error, data, size);
		case ZIP_SOURCE_STAT: {
			zip_stat_t *facts = static_cast<zip_stat_t *>(data);
			zip_stat_init(facts);
			facts->valid = ZIP_STAT_SIZE | ZIP_STAT_MTIME;
			facts->size = file.empty() ? bytes.size() : Files::Size(file);
			facts->mtime = std::time(nullptr);
			return sizeof *facts;
		}
		case ZIP_SOURCE_OPEN:
			at = 0;
			if (file.empty() || (stream = std::fopen(file.c_str(), "rb"))) return 0;
			return Fail(ZIP_ER_OPEN);
		case ZIP_SOURCE_READ: {
			size_t count = std::min<size_t>(size, bytes.size() - at);
			if (stream)
				count = std::fread(data, 1, size, stream);
			else
				std::memcpy(data, bytes.data() + at, count);
			if (stream && std::ferror(stream)) return Fail(ZIP_ER_READ);
			// Works on libzip's buffer, not on the stored bytes. The pieces are as long as libzip
			// asks for, and at the end of the content the count can be 0.
			if (change) change(static_cast<char *>(data), count);
			at += count;
			return zip_int64_t(count);
		}
		case ZIP_SOURCE_CLOSE:
			if (stream) std::fclose(stream);
			stream = nullptr;
			return 0;
		case ZIP_SOURCE_FREE: delete this; return 0;
		default: return Fail(ZIP_ER_OPNOTSUPP);
		}
	}

	zip_int64_t Fail(int kind) {
		// Takes errno, so nothing that might change it may come between the failure and this call.
		zip_error_set(&error, kind, errno);
		return -1;
	}

	std::string file, bytes;
	ZipChange change;
	std::FILE *stream = nullptr;
	size_t at = 0;
	zip_error_t error{};
};

/// True for a name that would end up outside the folder it is unpacked into.
bool LeavesFolder(std::string_view name) {
	if (name.empty() || name.starts_with('/') || name.starts_with('\\')) return true;
	// A backslash separates too, as it does on Windows. The part has to be exactly "..": "a/../b"
	// is refused, "a..b" is not.
	for (const std::string &part : Split(Replace(std::string(name), "\\", "/"), "/"))
		if (part == "..") return true;
	return false;
}

} // namespace

ZipWriter::ZipWriter(std::string file, std::string password) : file(file), password(std::move(password)) {
	zip_error_t error{};
	zip_source_t *output = zip_source_function_create(Output::Handle, new Output(std::move(file)), &error);
	archive = zip_open_from_source(output, ZIP_CREATE | ZIP_TRUNCATE, &error);
	// Only an opened archive takes over the source. Freeing it here sends ZIP_SOURCE_FREE, which
	// deletes the Output.
	if (!archive) zip_source_free(output);
}

ZipWriter::~ZipWriter() {
	// After a successful Close nothing is left to do; otherwise the registered entries are dropped
	// without being written.
	if (archive) zip_discard(archive);
}

bool ZipWriter::AddFolder(const std::string &name) {
	bool added = archive && zip_dir_add(archive, name.c_str(), ZIP_FL_ENC_UTF_8) >= 0;
	failed |= !added;
	return added;
}

bool ZipWriter::Add(const std::string &name, std::string bytes) { return AddContent(name, {}, std::move(bytes), {}); }

bool ZipWriter::AddFile(const std::string &name, const std::string &file, ZipChange change) {
	return AddContent(name, file, {}, std::move(change));
}

// An empty file name means that the content is in bytes. Once the entry is added, libzip owns the
// source and with it the Input; if it is refused, the source has to be freed here.
bool ZipWriter::AddContent(const std::string &name, std::string file, std::string bytes, ZipChange change) {
	if (!archive) return false;
	auto *input = new Input(std::move(file), std::move(bytes), std::move(change));
	zip_source_t *source = zip_source_function(archive, Input::Handle, input);
	zip_int64_t index = zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8);
	if (index < 0) {
		zip_source_free(source);
		failed = true;
		return false;
	}
	zip_set_file_compression(archive, zip_uint64_t(index), ZIP_CM_DEFLATE, 6);
	if (!password.empty()) zip_file_set_encryption(archive, zip_uint64_t(index), ZIP_EM_TRAD_PKWARE, password.c_str());
	return true;
}

bool ZipWriter::Close() {
	if (!archive || failed) return false;
	if (zip_close(archive) == 0) {
		// zip_close has freed the archive, so the destructor must not touch it again. After a
		// failure it stays valid: its error can be read, and the destructor discards it.
		archive = nullptr;
		return true;
	}
	ReportError(Format("can't write {0}: {1}", file, zip_strerror(archive)));
	return false;
}

ZipReader::ZipReader(const std::string &file, std::string password) : password(std::move(password)) {
	int error = 0;
	archive = zip_open(file.c_str(), ZIP_RDONLY, &error);
	if (!archive) return;
	for (zip_int64_t i = 0, count = zip_get_num_entries(archive, 0); i < count; i++) {
		zip_stat_t facts;
		zip_stat_init(&facts);
		zip_stat_index(archive, zip_uint64_t(i), 0, &facts);
		// Every entry gets its place, even one without a name, because Read and Extract use the
		// position in entries as libzip's index.
		entries.push_back({facts.name ? facts.name : "", facts.size});
	}
}

ZipReader::~ZipReader() {
	if (archive) zip_discard(archive);
}

/// Hands a file's content over piece by piece. False when it is damaged, larger than `most` or not taken.
template<class Take> bool ZipReader::Unpack(size_t index, uint64_t most, Take take) const {
	const char *key = password.empty() ? nullptr : password.c_str();
	zip_file_t *file = zip_fopen_index_encrypted(archive, index, 0, key);
	if (!file) return false;
	std::string piece(ReadAtOnce, '\0');
	zip_int64_t count;
	bool whole = true;
	// zip_fread gives 0 at the end and -1 on failure. The limit is checked before a piece is
	// handed over, so take never gets more than the limit allows, but it may have got some pieces
	// before damage shows.
	while (whole && (count = zip_fread(file, piece.data(), piece.size())) != 0) {
		whole = count > 0 && uint64_t(count) <= most && take(piece.data(), size_t(count));
		most -= uint64_t(count);
	}
	return zip_fclose(file) == 0 && whole;
}

std::optional<std::string> ZipReader::Read(std::string_view name, uint64_t most) const {
	for (size_t i = 0; i < entries.size(); i++) {
		if (entries[i].name != name || name.ends_with('/')) continue;
		std::string bytes;
		bool read = Unpack(i, most, [&](const char *piece, size_t count) {
			bytes.append(piece, count);
			return true;
		});
		if (read) return bytes;
		// The first entry of this name decides, even when it can't be read.
		break;
	}
	return {};
}

bool ZipReader::Extract(const std::string &folder, uint64_t most, const ZipChange &change) const {
	if (!archive) return false;
	uint64_t total = 0;
	// All names and stated sizes are checked before anything is written, so an archive refused
	// here leaves the folder untouched.
	for (const Entry &entry : entries) {
		if (LeavesFolder(entry.name)) {
			ReportError(Format("refused an archive with the entry {0}", entry.name));
			return false;
		}
		// Capping the size keeps the sum from wrapping round. With a limit of 100, sizes of 50 and
		// 2^64 - 10 would add up to 40; capped, the second counts as 101, and 151 is refused.
		total += std::min(entry.size, most + 1);
		if (total > most) {
			ReportError(Format("refused an archive of more than {0} bytes", most));
			return false;
		}
	}
	for (size_t i = 0; i < entries.size(); i++) {
		std::string path = folder + "/" + entries[i].name;
		if (path.ends_with('/')) path.pop_back();
		if (entries[i].name.ends_with('/')) {
			if (!Files::MakeFolder(path)) return false;
			continue;
		}
		// An archive need not list its folders, so the parent is made first. The file is written
		// empty here because Unpack hands over nothing for an entry without content.
		if (!Files::MakeFolder(Files::FolderOf(path)) || !Files::WriteUnflushed(path, {})) return false;
		uint64_t written = 0;
		// With the stated size as the limit, the sum checked above also holds for what really
		// comes out.
		bool whole = Unpack(i, entries[i].size, [&](char *piece, size_t count) {
			if (change) change(piece, count);
			int error = Disk::Current().Write(path, {piece, count}, written);
			written += count;
			return error == 0;
		});
		// What was unpacked up to this point stays on the disk.
		if (!whole) {
			ReportError(Format("can't unpack {0}", entries[i].name));
			return false;
		}
	}
	return true;
}
