#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Files and folders. Paths are texts with '/' between their parts. What fails is reported with its path and
/// reason, except reading what is not there.
namespace Files {

bool Exists(const std::string &path);
bool IsFolder(const std::string &path);
uint64_t Size(const std::string &file); ///< 0 where there is none

/// The whole content; nothing when the file is missing, cannot be read or is larger than `most` bytes.
std::optional<std::string> Read(const std::string &file, uint64_t most = 1 << 30);

/// The names in a folder, sorted; of files or of folders.
std::vector<std::string> FilesIn(const std::string &folder);
std::vector<std::string> FoldersIn(const std::string &folder);

/// Replaces a file in one go: whatever happens meanwhile, afterwards it holds the old content or the new.
/// True once the new content would survive a power cut.
bool Write(const std::string &file, std::string_view bytes);

/// For several files that a last Write or Rename makes valid together: plain writes, each flushed before that,
/// and their folder too.
bool WriteUnflushed(const std::string &file, std::string_view bytes);
bool Append(const std::string &file, std::string_view bytes);
bool Flush(const std::string &fileOrFolder);

/// Makes a folder and those above it. True also when it is there already.
bool MakeFolder(const std::string &folder);
/// Replaces what is there under the new name, as one step that survives a power cut.
bool Rename(const std::string &from, const std::string &to);
/// The same, but not flushed. What is flushed later in the same folder makes it last.
bool RenameUnflushed(const std::string &from, const std::string &to);
/// Removes a file, or a folder with all it holds. True also when nothing is there.
bool Remove(const std::string &path);

std::string NameOf(const std::string &path);   ///< its last part
std::string FolderOf(const std::string &path); ///< what stands before that; "." where nothing does

} // namespace Files
