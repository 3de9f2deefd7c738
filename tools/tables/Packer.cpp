// Turns the rows in content/tables into the table files that the game loads, and table files back into rows.
// usage: packer CONTENT_FOLDER OUTPUT_FOLDER
//        packer --dump FILE.dat

#include "engine/base/Texts.h"
#include "tools/tables/RowJson.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <set>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

std::string ReadFile(const fs::path &path) {
	std::ifstream file(path, std::ios::binary);
	if (!file) throw std::runtime_error("cannot read " + path.string());
	return {std::istreambuf_iterator<char>(file), {}};
}

/// Leaves a file alone that already holds the same.
void WriteChanged(const fs::path &path, const std::string &bytes) {
	if (fs::exists(path) && ReadFile(path) == bytes) return;
	if (!(std::ofstream(path, std::ios::binary) << bytes)) throw std::runtime_error("cannot write " + path.string());
}

/// Reads all rows, checks them against the schema and against each other, and writes the table files.
class Packing {
public:
	Packing(const fs::path &content) : schema(Schema::Read(content / "schema")), folder(content / "tables") {}

	/// False when anything is wrong; all faults have been told then, and nothing was written.
	bool Run(const fs::path &output) {
		ReadRows();
		std::map<std::string, std::string> files;
		for (auto &name : schema.order) files[name] = Pack(schema.tables.find(name)->second);
		if (faults) return false;
		fs::create_directories(output);
		for (auto &[name, bytes] : files) WriteChanged(output / (name + ".dat"), bytes);
		return true;
	}

private:
	struct Row {
		std::string file;
		int id;
		Json json;
	};

	void Fault(const std::string &text) {
		std::cerr << text << "\n";
		faults++;
	}

	/// The rows of a table stand in TABLE.json, or in several files in a folder TABLE.
	void ReadRows() {
		std::vector<fs::path> paths;
		for (auto &entry : fs::recursive_directory_iterator(folder))
			if (entry.path().extension() == ".json") paths.push_back(entry.path());
		std::ranges::sort(paths);
		for (const fs::path &path : paths) {
			std::string table = path.parent_path() == folder ? path.stem() : path.parent_path().filename();
			std::string shown = path.lexically_relative(folder.parent_path().parent_path());
			if (!schema.tables.contains(table)) Fault(shown + ": there is no table " + table);
			std::string error;
			std::optional<Json> json = Json::Parse(ReadFile(path), &error);
			if (!json || !json->IsArray()) {
				Fault(shown + ": " + (json ? "expected a list of rows" : error));
				continue;
			}
			for (const Json &row : json->Elements()) {
				int id = row["id"].Int();
				if (!row.Has("id")) {
					Fault(Format("{0}: a row without an id: {1}", shown, row.Write()));
					continue;
				}
				if (!ids[table].insert(id).second) Fault(Format("{0}: row {1}: its id is there twice", shown, id));
				rows[table].push_back({shown, id, row});
			}
		}
	}

	std::string Pack(const SchemaTable &table) {
		BinaryStream file;
		for (const Row &row : rows[table.name]) {
			auto complain = [&](std::string_view column, const std::string &text) {
				Fault(Format("{0}: row {1}: {2}: {3}", row.file, row.id, column, text));
			};
			RowJson::Write(table, row.json, file, complain);
			if (!table.idTarget.empty()) CheckReference(table.idTarget, row.json["id"], "id", complain);
			for (const SchemaColumn &column : table.columns) {
				const Json &value = row.json[column.name];
				if (!column.group.empty()) CheckLength(table, column, row.json, complain);
				if (column.target.empty()) continue;
				for (size_t i = 0; i < std::max<size_t>(value.Size(), !value.IsArray()); i++)
					CheckReference(TargetOf(column, row.json, i), value.IsArray() ? value[i] : value, column.name, complain);
			}
		}
		return RowJson::File(int(rows[table.name].size()), file.GetBuffer());
	}

	/// The table that element `i` names a row of; empty where the schema leaves it open.
	std::string TargetOf(const SchemaColumn &column, const Json &row, size_t i) const {
		if (column.selector.empty()) return column.target;
		const Json &selector = row[column.selector];
		auto &choice = schema.choices.find(column.target)->second;
		auto found = choice.find((selector.IsArray() ? selector[i] : selector).Int());
		return found == choice.end() ? "" : found->second;
	}

	/// 0 and -1 name no row.
	void CheckReference(const std::string &target, const Json &value, const std::string &column,
						const RowJson::Complain &complain) {
		int id = value.Int();
		if (target.empty() || id == 0 || id == -1 || ids[target].contains(id)) return;
		complain(column, Format("{0} has no row {1}", target, id));
	}

	void CheckLength(const SchemaTable &table, const SchemaColumn &column, const Json &row,
					 const RowJson::Complain &complain) {
		if (!row.Has(column.name)) return;
		for (const SchemaColumn &other : table.columns) {
			if (&other == &column) return;
			if (other.group != column.group || !row.Has(other.name)) continue;
			size_t here = row[column.name].Size(), there = row[other.name].Size();
			if (here != there) complain(column.name, Format("{0} elements, but {1} in {2}", here, there, other.name));
			return;
		}
	}

	const Schema schema;
	const fs::path folder;
	std::map<std::string, std::vector<Row>> rows;
	std::map<std::string, std::set<int>> ids;
	int faults = 0;
};

void Dump(const fs::path &path) {
	Schema schema = Schema::Read(SCHEMA_FOLDER);
	auto table = schema.tables.find(path.stem().string());
	if (table == schema.tables.end()) throw std::runtime_error("there is no table " + path.stem().string());
	std::string bytes = ReadFile(path);
	BinaryStream file{std::span<char>(bytes)};
	file.Take(12);
	std::string text;
	while (!file.Eof()) {
		std::string_view row = RowJson::Next(table->second, file);
		if (row.empty()) throw std::runtime_error(Format("{0} is damaged at byte {1}", path.string(), file.Position()));
		text += (text.empty() ? "[\n\t" : ",\n\t") + RowJson::Read(table->second, row).Write();
	}
	std::cout << (text.empty() ? "[" : text + "\n") << "]\n";
}

} // namespace

int main(int count, char **arguments) try {
	if (count != 3) throw std::runtime_error("usage: packer CONTENT_FOLDER OUTPUT_FOLDER, or packer --dump FILE.dat");
	if (std::string_view(arguments[1]) == "--dump") Dump(arguments[2]);
	else if (!Packing(arguments[1]).Run(arguments[2])) return 1;
	return 0;
} catch (const std::exception &error) {
	std::cerr << error.what() << "\n";
	return 1;
}
