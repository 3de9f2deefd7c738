// Writes the C++ classes of all table rows: one header for each table, and Tables.cpp, which lists them.
// usage: rowclasses SCHEMA_FOLDER OUTPUT_FOLDER

#include "tools/tables/Schema.h"

#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>
#include <stdexcept>

namespace {

/// Leaves a file alone that already says the same, so that nothing is compiled again without need.
void WriteChanged(const std::filesystem::path &path, const std::string &text) {
	// A file that cannot be opened counts as changed, so a missing one gets written.
	std::ifstream before(path, std::ios::binary);
	if (before && std::string(std::istreambuf_iterator<char>(before), {}) == text) return;
	// The same path is opened for writing next, so the reader lets go of it first.
	before.close();
	if (!(std::ofstream(path, std::ios::binary) << text)) throw std::runtime_error("cannot write " + path.string());
}

/// What an accessor returns, what the row keeps for it, and the name of its type.
struct TypeNames {
	// The type is the enumerator's name, which List puts after "ColumnType::". All three point to
	// literals, so they stay valid.
	const char *returned, *kept, *type;
};

// Numbers are kept as they are; texts and lists are kept as a Place, which the accessor's return
// turns into the returned type.
TypeNames NamesOf(CSV::ColumnType type) {
	switch (type) {
	case CSV::ColumnType::Int: return {"int", "int", "Int"};
	case CSV::ColumnType::Float: return {"float", "float", "Float"};
	case CSV::ColumnType::Text: return {"std::string_view", "Place<std::string_view>", "Text"};
	case CSV::ColumnType::Ints: return {"Ints", "Place<Ints>", "Ints"};
	case CSV::ColumnType::Floats: return {"Floats", "Place<Floats>", "Floats"};
	case CSV::ColumnType::Texts: return {"Texts", "Place<Texts>", "Texts"};
	}
	return {};
}

// An Int column plot_id becomes "int plot_id() const { return plot_id_; }" and a private "int
// plot_id_;". The accessor and the member get their types from the same NamesOf entry.
std::string Header(const SchemaTable &table) {
	std::ostringstream out;
	out << "// Made from content/schema/" << table.file << ".\n#pragma once\n\n#include \"game/config/CSVTable.h\"\n\n"
	    << "namespace CSV {\n\n";
	for (auto &note : table.notes) out << "/// " << note << "\n";
	out << "class " << table.name << " : public CSVRecord {\npublic:\n"
	    << "\tstatic TableOf<" << table.name << "> ms_table;\n"
	    << "\t/// The row with that id, or null, which is logged.\n"
	    << "\tstatic const " << table.name << " *Get(int id) { return ms_table.Get(id); }\n"
	    << "\t/// The row with that id, or null where that is nothing unusual.\n"
	    << "\tstatic const " << table.name << " *Find(int id) { return ms_table.Find(id); }\n\n";
	for (auto &column : table.columns) {
		for (auto &note : column.notes) out << "\t// " << note << "\n";
		out << "\t" << NamesOf(column.type).returned << " " << column.name << "() const { return " << column.name
		    << "_; }";
		if (!column.meaning.empty()) out << " ///< " << column.meaning;
		out << "\n";
	}
	out << "\nprivate:\n";
	// Members follow the order of the schema's columns, as the column array in Tables.cpp does.
	// Both must keep to the same order.
	for (auto &column : table.columns) out << "\t" << NamesOf(column.type).kept << " " << column.name << "_;\n";
	out << "};\n\n}\n";
	return out.str();
}

// Builds Tables.cpp in the order that C++ needs: the headers, a column array for each table, the
// ms_table objects that use these arrays, and last the two functions that list the objects.
std::string List(const Schema &schema) {
	std::ostringstream out;
	out << "// Made from content/schema.\n";
	// The headers are included from "tables/", so the output folder must be reachable under that
	// name.
	for (auto &[name, table] : schema.tables) out << "#include \"tables/" << name << ".h\"\n";
	out << "\n#include <algorithm>\n#include <array>\n\nnamespace CSV {\n\nnamespace {\n\n";
	for (auto &[name, table] : schema.tables) {
		out << "constexpr std::array<Column, " << table.columns.size() << "> " << name << "_columns = {{\n";
		for (auto &column : table.columns)
			out << "\t{\"" << column.name << "\", ColumnType::" << NamesOf(column.type).type << "},\n";
		// Each column must take 4 bytes, with 4 more for the row as a whole: three columns make
		// 16. A kept type of another size stops the build here.
		out << "}};\nstatic_assert(sizeof(" << name << ") == " << 4 * (table.columns.size() + 1) << ");\n";
	}
	out << "\n}\n\n";
	for (auto &[name, table] : schema.tables)
		out << "TableOf<" << name << "> " << name << "::ms_table(\"" << name << "\", " << name << "_columns);\n";
	out << "\nstd::span<CSVTable *const> AllTables() {\n\tstatic CSVTable *const tables[] = {\n";
	for (auto &[name, table] : schema.tables) out << "\t\t&" << name << "::ms_table,\n";
	out << "\t};\n\treturn tables;\n}\n\nstd::span<CSVTable *const> TablesToLoad() {\n\tstatic CSVTable *const "
	       "tables[] = {\n";
	// Unlike AllTables, this keeps the order of schema.order and names only its tables, the same
	// ones that Packing writes files for.
	for (auto &name : schema.order) out << "\t\t&" << name << "::ms_table,\n";
	out << "\t};\n\treturn tables;\n}\n\n}\n";
	return out.str();
}

} // namespace

// The try spans the whole body, so a schema that cannot be read or a file that cannot be written
// ends with a message and exit code 1.
int main(int count, char **arguments) try {
	if (count != 3) throw std::runtime_error("usage: rowclasses SCHEMA_FOLDER OUTPUT_FOLDER");
	Schema schema = Schema::Read(arguments[1]);
	std::filesystem::path folder = arguments[2];
	std::filesystem::create_directories(folder);
	for (auto &[name, table] : schema.tables) WriteChanged(folder / (name + ".h"), Header(table));
	WriteChanged(folder / "Tables.cpp", List(schema));
	return 0;
} catch (const std::exception &error) {
	std::cerr << error.what() << "\n";
	return 1;
}
