#pragma once

#include <concepts>
#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Reads and writes the numbers, texts and lists of table files. Reader and writer share one position; all
/// numbers are little-endian. A read beyond the data gives 0 or nothing and marks the stream as failed.
class BinaryStream {
public:
	/// An empty buffer that grows as it is written.
	BinaryStream() = default;
	/// A buffer of that many zero bytes, which grows too.
	explicit BinaryStream(int len) : own(size_t(len)), data(own.data()), length(size_t(len)) {}
	/// Over bytes that belong to someone else and outlive the stream; it never grows.
	explicit BinaryStream(std::span<char> bytes) : data(bytes.data()), length(bytes.size()), fixed(true) {}
	BinaryStream(const BinaryStream &) = delete;
	BinaryStream &operator=(const BinaryStream &) = delete;

	bool ReadBool() { return Read<uint8_t>() != 0; }
	int16_t ReadInt16() { return Read<int16_t>(); }
	uint16_t ReadUInt16() { return Read<uint16_t>(); }
	int32_t ReadInt32() { return Read<int32_t>(); }
	uint32_t ReadUInt32() { return Read<uint32_t>(); }
	int64_t ReadInt64() { return Read<int64_t>(); }
	uint64_t ReadUInt64() { return Read<uint64_t>(); }
	float ReadFloat() { return Read<float>(); }
	/// At most that many bytes: fewer when the data ends first.
	std::string ReadBytes(int count);
	std::string ReadString() { return std::string(ReadView()); }
	/// The same text without a copy.
	std::string_view ReadView() { return Take(uint32_t(ReadInt32())); }
	std::vector<int32_t> ReadInt32Array() { return ReadList<int32_t>(); }
	std::vector<float> ReadFloatArray() { return ReadList<float>(); }
	std::vector<std::string> ReadStringArray();
	/// The next bytes, which stay where they are; nothing, and a failed stream, when there are fewer.
	std::string_view Take(size_t count);

	/// Any number or truth value, in its own size.
	template<class T>
	requires std::is_arithmetic_v<T>
	void Write(T value) { Write(std::string_view(reinterpret_cast<const char *>(&value), sizeof value), false); }
	/// A text after its length; raw bytes without it.
	void Write(std::string_view bytes, bool counted = true);
	void Write(const char *text) { Write(std::string_view(text)); }

	size_t Position() const { return position; }
	void Position(size_t next) { position = next; }
	size_t Length() const { return length; }
	void SetLength(int len);
	void Clear() { SetLength(0); }
	/// Copies bytes within the buffer; the ranges may overlap.
	void Move(int from, int to, int count);
	bool Eof() const { return position == length; }
	/// Whether any read or write went beyond the data.
	bool Failed() const { return failed; }
	std::string_view GetBuffer() const { return {data, length}; }

private:
	template<class T> T Read() {
		T value{};
		if (position > length || length - position < sizeof value) {
			failed = true;
			return value;
		}
		std::memcpy(&value, data + position, sizeof value);
		position += sizeof value;
		return value;
	}
	template<class T> std::vector<T> ReadList() {
		std::string_view bytes = Take(sizeof(T) * size_t(uint32_t(ReadInt32())));
		std::vector<T> list(bytes.size() / sizeof(T));
		if (!list.empty()) std::memcpy(list.data(), bytes.data(), bytes.size());
		return list;
	}

	std::vector<char> own;
	char *data = nullptr;
	size_t length = 0, position = 0;
	bool fixed = false, failed = false;
};

inline std::string_view BinaryStream::Take(size_t count) {
	if (position > length || length - position < count) {
		failed = true;
		return {};
	}
	position += count;
	return {data + position - count, count};
}
