#pragma once

#include "game/config/CSVRecord.h"

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>

namespace CSV {

enum class ColumnType : uint8_t { Int, Float, Text, Ints, Floats, Texts };

/// One column of a table, after the id with which every row begins.
struct Column {
	const char *name;
	ColumnType type;
};

/// What a table is called and which columns its file holds, in their order.
struct TableShape {
	const char *name;
	std::span<const Column> columns;
};

/// The rows of one table file in one block of memory: first a fixed-size record for each row, then the file's own
/// bytes, into which the records point for their texts and lists. Nothing in it ever changes.
class TableRows {
public:
	/// Why a file could not be used whole.
	enum class Fault { None, Missing, Damaged, WrongCount };
	/// The rows up to the fault; null when there is none at all.
	struct Result {
		std::shared_ptr<const TableRows> rows;
		Fault fault = Fault::None;
	};

	static Result Load(const TableShape &shape, const std::string &path);
	static Result Read(const TableShape &shape, std::string_view bytes);

	const CSVRecord *Find(int id) const {
		for (uint32_t at = Hash(id);; at++) {
			uint32_t number = index[at & mask];
			if (!number) return nullptr;
			const CSVRecord *row = Row(number - 1);
			if (row->id() == id) return row;
		}
	}
	size_t Size() const { return size; }
	/// In the order of the file; there are `Size()` rows.
	const CSVRecord *Row(size_t number) const {
		return reinterpret_cast<const CSVRecord *>(block.get() + number * rowBytes);
	}
	const TableShape &Shape() const { return shape; }
	/// All the memory it takes.
	size_t Bytes() const { return blockBytes + (size_t(mask) + 1) * sizeof(uint32_t); }
	/// The file as it was read, without its header.
	std::string_view File() const { return {block.get() + (blockBytes - fileBytes), fileBytes}; }

	TableRows(const TableRows &) = delete;
	~TableRows();

private:
	using Source = std::function<size_t(char *to, size_t count)>;

	explicit TableRows(const TableShape &shape);
	static Result Take(const TableShape &shape, size_t fileSize, const Source &source);
	Fault TakeRows(size_t expected);
	bool Add(uint32_t number);
	uint32_t Hash(int id) const { return uint32_t(id) * 2654435769u >> shift; }

	const TableShape shape;
	const size_t rowBytes;
	std::unique_ptr<char[]> block;
	size_t blockBytes = 0, fileBytes = 0, size = 0;
	std::unique_ptr<uint32_t[]> index; ///< a row's number plus one, or 0, at the place its id asks for or the next free
	uint32_t mask = 0, shift = 31;
};

} // namespace CSV
