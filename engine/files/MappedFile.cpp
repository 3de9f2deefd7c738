/*
 * Maps a whole file into memory for reading and unmaps it in the end; an empty view stands for a
 * missing, unreadable or empty file alike.
 */
#include "engine/files/MappedFile.h"

#include "engine/files/Files.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

MappedFile::MappedFile(const std::string &path) {
	int handle = open(path.c_str(), O_RDONLY | O_CLOEXEC);
	if (handle < 0) return;
	size_t size = Files::Size(path);
	// mmap refuses a length of 0, so an empty file goes the way of a failure.
	void *start = size > 0 ? mmap(nullptr, size, PROT_READ, MAP_PRIVATE, handle, 0) : MAP_FAILED;
	// The mapping outlives its handle.
	close(handle);
	if (start != MAP_FAILED) bytes = {static_cast<const char *>(start), size};
}

MappedFile::~MappedFile() {
	if (!bytes.empty()) munmap(const_cast<char *>(bytes.data()), bytes.size());
}
