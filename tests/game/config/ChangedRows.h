#pragma once

#include "game/config/CSVTable.h"

#include <memory>
#include <string_view>

/// Rows for one test: adds them to a table, or changes some columns of those that are there, as long as it lives.
///
///     ChangedRows monsters(CSV::monster_def::ms_table, R"([{"id": 1, "size": 3}, {"id": 2}])");
///
/// Written as in content/tables. Begin the game first, so that the other rows are there; they stay through a restart.
class ChangedRows {
public:
	ChangedRows(CSV::CSVTable &table, std::string_view json) : ChangedRows(table, json, table.Rows()) {}
	ChangedRows(const ChangedRows &) = delete;
	~ChangedRows() { table.Pin(before); }

protected:
	ChangedRows(CSV::CSVTable &table, std::string_view json, const CSV::TableRows *base);

private:
	CSV::CSVTable &table;
	const CSV::TableRows *before;
	std::shared_ptr<const CSV::TableRows> rows;
};

/// The same, but the table holds nothing else.
class OnlyRows : public ChangedRows {
public:
	OnlyRows(CSV::CSVTable &table, std::string_view json) : ChangedRows(table, json, nullptr) {}
};
