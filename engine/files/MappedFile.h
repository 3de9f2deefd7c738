#pragma once

#include <string>
#include <string_view>

/// A file's content without a copy of its own: what is looked at is read then, and shared with other programs. For
/// files that come with the game, since nobody may shorten them meanwhile.
class MappedFile {
public:
	explicit MappedFile(const std::string &path);
	~MappedFile();
	MappedFile(const MappedFile &) = delete;
	MappedFile &operator=(const MappedFile &) = delete;

	std::string_view Bytes() const { return bytes; } ///< none when it cannot be read

private:
	std::string_view bytes;
};
