#pragma once

#include "tools/tables/RowJson.h"

#include <filesystem>
#include <set>

/// Turns a folder of rows into table files: reads them all, checks them against the schema and each other, and
/// writes only when nothing is wrong.
class Packing {
public:
	/// A folder with the folders "schema" and "tables" in it, and perhaps "maps".
	explicit Packing(const std::filesystem::path &content);

	/// Every fault with its file, row and column; none when the files were written.
	std::vector<std::string> Run(const std::filesystem::path &output);

private:
	struct Row {
		std::string file;
		int id;
		Json json;
	};

	void ReadRows();
	void AddRow(const std::string &table, const std::string &shown, const Json &row);
	void DrawMaps();
	std::string Pack(const SchemaTable &table);
	void CheckTogether(const std::string &table); ///< by rules that the schema cannot tell
	void CheckReferences(const SchemaColumn &column, const Json &row, const RowJson::Complain &complain);
	void CheckReference(const std::string &target, const Json &value, std::string_view column,
	                    const RowJson::Complain &complain);

	void CheckKind(const std::string &target, int id, int kind, std::string_view column,
	               const RowJson::Complain &complain);

	const std::set<int> &ValuesOf(const std::string &target);

	const Schema schema;
	const std::filesystem::path folder;
	std::map<std::string, std::vector<Row>> rows;
	std::map<std::string, std::set<int>> ids;        ///< of each table; also the values of columns that others refer to
	std::map<std::string, std::map<int, int>> kinds; ///< of the rows that say for what they stand
	std::vector<std::string> faults;
};
