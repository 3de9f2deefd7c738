#pragma once

#include "engine/base/Global.h"
#include "game/config/TableRows.h"

#include <ranges>

namespace CSV {

/// One table of the running game: empty until it is loaded. Every row class has one, called `ms_table`.
class CSVTable {
public:
	CSVTable(const char *name, std::span<const Column> columns) : shape{name, columns} {}

	const char *Name() const { return shape.name; }
	const TableShape &Shape() const { return shape; }
	size_t size() const { return Rows() ? Rows()->Size() : 0; }
	bool empty() const { return size() == 0; }
	bool Contains(int id) const { return FindRow(id); }

	/// The present rows; null before the table is loaded.
	const TableRows *Rows() const { return pinned ? pinned : *rows; }
	/// Puts other rows in place of the present ones, which stay valid for whoever holds them.
	void Set(const TableRows *next) {
		rows = next;
		version++;
	}
	/// For tests: these rows stand in for whatever is loaded, until they are taken away again with null.
	void Pin(const TableRows *next) {
		pinned = next;
		version++;
	}
	const TableRows *Pinned() const { return pinned; }
	/// Another number after every change of rows, for whoever keeps what he worked out from them.
	int Version() const { return version; }

protected:
	const CSVRecord *FindRow(int id) const { return Rows() ? Rows()->Find(id) : nullptr; }
	const CSVRecord *GetRow(int id) const {
		const CSVRecord *row = FindRow(id);
		if (!row) ReportMissing(id);
		return row;
	}

private:
	void ReportMissing(int id) const;

	const TableShape shape;
	Global<const TableRows *> rows;
	const TableRows *pinned = nullptr;
	int version = 0;
};

/// The same with its rows' own class. Walking over it gives the rows in the order of the file:
/// `for (const CSV::monster_def &monster : CSV::monster_def::ms_table)`.
template<class Row> class TableOf : public CSVTable {
public:
	using CSVTable::CSVTable;

	/// The row with that id, or null, which is logged.
	const Row *Get(int id) const { return static_cast<const Row *>(GetRow(id)); }
	/// The row with that id, or null where that is nothing unusual.
	const Row *Find(int id) const { return static_cast<const Row *>(FindRow(id)); }

	const Row *begin() const { return empty() ? nullptr : static_cast<const Row *>(Rows()->Row(0)); }
	const Row *end() const { return begin() + size(); }
	/// Those with an id from the first to the last, however far apart these are, in the order of the file.
	auto Between(int first, int last) const {
		return std::views::filter(*this, [=](const Row &row) { return first <= row.id() && row.id() <= last; });
	}
};

/// Every table by its name, and those that a start loads, in their order. Both come from the schema.
CSVTable *FindTable(std::string_view name);
std::span<CSVTable *const> AllTables();
std::span<CSVTable *const> TablesToLoad();

} // namespace CSV
