/*
 * Turns a table file's bytes into rows that can be found by id. Load and Read both hand Take a
 * source; it reads the header, puts the remaining bytes behind room for the records and sizes the
 * index. TakeRows then walks those bytes, fills the records and has Add file each id, so a fault
 * there leaves the rows before it usable. Constructor and destructor keep a locked set of tables,
 * which ReportMissingElement searches to name the row a list belongs to.
 */
#include "game/config/TableRows.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"

#include <algorithm>
#include <array>
#include <bit>
#include <climits>
#include <cstdio>
#include <mutex>
#include <set>

namespace CSV {

namespace {

constexpr int RowEnd = 0x55AA; ///< stands after every row

/// Every table in memory, so that a wrong read can be traced back to its row. Tables outlive games, and so does this.
struct Known {
	std::mutex mutex;
	std::set<const TableRows *> tables;
} known;

} // namespace

TableRows::TableRows(const TableShape &shape) : shape(shape), rowBytes((1 + shape.columns.size()) * sizeof(int32_t)) {
	std::lock_guard lock(known.mutex);
	known.tables.insert(this);
}

TableRows::~TableRows() {
	std::lock_guard lock(known.mutex);
	known.tables.erase(this);
}

TableRows::Result TableRows::Load(const TableShape &shape, const std::string &path) {
	std::unique_ptr<std::FILE, int (*)(std::FILE *)> file(std::fopen(path.c_str(), "rb"), std::fclose);
	if (!file) return {nullptr, Fault::Missing};
	std::setvbuf(file.get(), nullptr, _IONBF, 0);
	long size = std::fseek(file.get(), 0, SEEK_END) == 0 ? std::ftell(file.get()) : -1;
	if (size < 0) return {nullptr, Fault::Damaged};
	std::rewind(file.get());
	return Take(shape, size_t(size), [&](char *to, size_t count) { return std::fread(to, 1, count, file.get()); });
}

TableRows::Result TableRows::Read(const TableShape &shape, std::string_view bytes) {
	// `bytes` shrinks with each call, as a file's position moves on, so Take's second request
	// starts behind the header.
	return Take(shape, bytes.size(), [&](char *to, size_t count) {
		std::copy_n(bytes.data(), count, to);
		bytes.remove_prefix(count);
		return count;
	});
}

TableRows::Result TableRows::Take(const TableShape &shape, size_t fileSize, const Source &source) {
	std::array<int32_t, 3> header; // only the middle one, the number of rows, has a meaning
	if (fileSize < sizeof header || source(reinterpret_cast<char *>(header.data()), sizeof header) != sizeof header)
		return {nullptr, Fault::Damaged};

	std::shared_ptr<TableRows> table(new TableRows(shape));
	table->fileBytes = fileSize - sizeof header;
	// A row of empty texts and lists is as long in the file as its record and its end mark.
	size_t most = table->fileBytes / (table->rowBytes + sizeof RowEnd);
	// A damaged count must not decide how much memory is taken. With two columns a row needs at
	// least 12 + 4 bytes, so 160 bytes after the header allow 10 rows, even where it says 1000.
	size_t rows = header[1] < 0 ? 0 : std::min(size_t(header[1]), most);
	table->blockBytes = rows * table->rowBytes + table->fileBytes;
	// Records hold the way to their texts and lists as a 32-bit distance within this block.
	if (table->blockBytes > INT_MAX) return {nullptr, Fault::Damaged};
	table->block = std::make_unique_for_overwrite<char[]>(table->blockBytes);
	if (source(table->block.get() + rows * table->rowBytes, table->fileBytes) != table->fileBytes)
		return {nullptr, Fault::Damaged};

	// TakeRows files rows as it goes, so the index must be ready first. It has more slots than
	// rows, so the search for an unknown id meets an empty one and ends. Ten rows give 16 slots,
	// mask 15 and shift 28: the hash's top four bits choose the slot.
	size_t slots = std::bit_ceil(std::max<size_t>(2, rows + rows / 2));
	table->index = std::make_unique<uint32_t[]>(slots);
	table->mask = uint32_t(slots - 1);
	table->shift = uint32_t(std::countl_zero(table->mask));
	Fault fault = table->TakeRows(rows);
	if (fault == Fault::None && rows != size_t(header[1])) fault = Fault::WrongCount;
	return {std::move(table), fault};
}

TableRows::Fault TableRows::TakeRows(size_t expected) {
	// What a row takes when all its texts and lists are empty. Only what goes beyond that needs a look at what is left.
	const size_t shortest = rowBytes + sizeof RowEnd;
	const char *at = File().data(), *const end = at + fileBytes;
	auto number = [&at] {
		int32_t value;
		std::memcpy(&value, at, sizeof value);
		at += sizeof value;
		return value;
	};
	for (size_t rows = 0; rows < expected; rows++) {
		if (at == end) return Fault::WrongCount;
		if (size_t(end - at) < shortest) return Fault::Damaged;
		// `shortest` already covers the id, four bytes for each column and the end mark; only what
		// texts and lists contain is paid from `left`.
		size_t left = size_t(end - at) - shortest;
		auto skip = [&](size_t bytes) {
			if (bytes > left) return false;
			left -= bytes;
			at += bytes;
			return true;
		};
		// Written at `size`, not at `rows`: the record of a refused duplicate is overwritten by
		// the next row.
		auto *member = reinterpret_cast<int32_t *>(block.get() + size * rowBytes);
		*member++ = number();
		for (const Column &column : shape.columns) {
			if (column.type <= ColumnType::Float) {
				*member++ = number();
				continue;
			}
			*member = int32_t(at - reinterpret_cast<char *>(member));
			member++;
			size_t count = uint32_t(number());
			if (column.type == ColumnType::Texts) {
				for (; count; count--) {
					if (left < sizeof(int32_t)) return Fault::Damaged;
					left -= sizeof(int32_t);
					if (!skip(uint32_t(number()))) return Fault::Damaged;
				}
			} else if (!skip(column.type == ColumnType::Text ? count : count * sizeof(int32_t))) {
				return Fault::Damaged;
			}
		}
		if (number() != RowEnd) return Fault::Damaged;
		if (Add(uint32_t(size))) size++;
	}
	return at == end ? Fault::None : Fault::WrongCount;
}

/// Files the row under its id. The first of several rows with one id stays.
bool TableRows::Add(uint32_t number) {
	int id = Row(number)->id();
	for (uint32_t at = Hash(id);; at++) {
		uint32_t &there = index[at & mask];
		if (!there) {
			// Zero marks an empty slot, so row 0 is stored as 1.
			there = number + 1;
			return true;
		}
		if (Row(there - 1)->id() == id) {
			ReportError(Format("same id:{0} has existed in {1}.csv", id, shape.name));
			return false;
		}
	}
}

void ReportMissingElement(const char *place, int index) {
	std::string where = "a list";
	{
		// A table's destructor needs this lock before its block goes, so what is searched here
		// stays in memory.
		std::lock_guard lock(known.mutex);
		for (const TableRows *table : known.tables) {
			std::string_view file = table->File();
			if (place < file.data() || place >= file.data() + file.size()) continue;
			for (size_t row = 0; row < table->Size(); row++) {
				auto *member = reinterpret_cast<const int32_t *>(table->Row(row));
				for (const Column &column : table->Shape().columns) {
					member++;
					// The same sum as in Place: a member's address plus its distance leads to the
					// list's element count.
					if (column.type >= ColumnType::Ints && reinterpret_cast<const char *>(member) + *member == place)
						where = Format("{0} {1}: {2}", table->Shape().name, table->Row(row)->id(), column.name);
				}
			}
		}
	}
	ReportOnce(Format("{0} has no element {1}", where, index));
}

} // namespace CSV
