/*
 * Carries the stream's variable-length reads and writes: a write past the end enlarges its own
 * buffer, while borrowed bytes refuse it and mark the stream as failed.
 */
#include "game/config/BinaryStream.h"

#include <algorithm>
#include <bit>

static_assert(std::endian::native == std::endian::little, "tables are read as they lie in their files");

std::string BinaryStream::ReadBytes(int count) {
	size_t left = position < length ? length - position : 0;
	return std::string(Take(std::min(left, size_t(std::max(count, 0)))));
}

std::vector<std::string> BinaryStream::ReadStringArray() {
	std::vector<std::string> list;
	// A count larger than the data ends at the first failed read, and the incomplete list is then
	// dropped.
	for (uint32_t left = ReadUInt32(); left && !failed; left--) list.push_back(ReadString());
	if (failed) list.clear();
	return list;
}

void BinaryStream::Write(std::string_view bytes, bool counted) {
	if (counted) Write(int32_t(bytes.size()));
	if (position + bytes.size() > length) {
		if (fixed) {
			failed = true;
			return;
		}
		own.resize(position + bytes.size());
		// Growing may move the bytes, so `data` is taken anew; views handed out earlier by Take or
		// GetBuffer no longer hold.
		data = own.data();
		length = own.size();
	}
	if (!bytes.empty()) std::memcpy(data + position, bytes.data(), bytes.size());
	position += bytes.size();
}

void BinaryStream::SetLength(int len) {
	if (fixed) {
		length = std::min(length, size_t(len));
	} else {
		own.resize(size_t(len));
		data = own.data();
		length = own.size();
	}
	position = std::min(position, length);
}

void BinaryStream::Move(int from, int to, int count) {
	if (from < 0 || to < 0 || count < 0 || size_t(std::max(from, to)) + size_t(count) > length)
		failed = true;
	else
		std::memmove(data + to, data + from, size_t(count));
}
