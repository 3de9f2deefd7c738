#pragma once

#include "game/config/TableRows.h"

#include <map>
#include <string>
#include <vector>

/// What content/schema says about one column.
struct SchemaColumn {
	std::string name;
	CSV::ColumnType type;
	std::string group;    ///< lists of one group have the same length in every row; empty for none
	std::string target;   ///< the table or choice whose rows the values name; empty for none
	std::string selector; ///< for a choice: the column that says which table it is
	std::string meaning;
	std::vector<std::string> notes;
};

struct SchemaTable {
	std::string name, file;
	std::vector<SchemaColumn> columns; ///< without the id, unless the id itself names a row of another table
	std::string idTarget;
	std::vector<std::string> notes;

	const SchemaColumn *Find(std::string_view column) const;
};

/// The description of every table, read from the text files of a folder. docs/tables.md explains their form.
struct Schema {
	std::map<std::string, SchemaTable, std::less<>> tables;
	/// Name of a choice, then for each value of the selector the table that it stands for.
	std::map<std::string, std::map<int, std::string>, std::less<>> choices;
	/// Tables of choices whose rows say themselves for which value of the selector they stand, and the column.
	std::map<std::string, std::string, std::less<>> kinds;
	std::vector<std::string> order; ///< the tables that the game loads

	/// Throws std::runtime_error, which names file and line, when the text has a fault.
	static Schema Read(const std::string &folder);
};
