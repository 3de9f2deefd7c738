/*
 * Reads the rows of all tables into memory, checks them and packs them into one file for each
 * table. Run keeps the order: ReadRows gathers JSON files and drawn maps through AddRow, then Pack
 * writes each table into a buffer and checks its references, and files go out only if the shared
 * list of faults stayed empty. The checks look into the rows of other tables and keep what they
 * gather in ids and kinds, so no row may be added once packing has begun.
 */
#include "tools/tables/Packing.h"

#include "engine/base/Texts.h"
#include "tools/tables/FightChecks.h"
#include "tools/tables/MapDrawing.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

std::string ReadFile(const fs::path &path) {
	std::ifstream file(path, std::ios::binary);
	return {std::istreambuf_iterator<char>(file), {}};
}

/// Leaves a file alone that already holds the same.
void WriteChanged(const fs::path &path, const std::string &bytes) {
	if (fs::exists(path) && ReadFile(path) == bytes) return;
	if (!(std::ofstream(path, std::ios::binary) << bytes)) throw std::runtime_error("cannot write " + path.string());
}

/// The lists of a group that a row gives must all be as long as the first of them.
void CheckLength(const SchemaTable &table, const SchemaColumn &column, const Json &row,
                 const RowJson::Complain &complain) {
	if (column.group.empty() || !row[column.name].IsArray()) return;
	// This always finds something, since the column itself fits. The first list of the group is
	// thus compared with itself, and the later ones with it: lists of 3, 3 and 2 elements give one
	// fault, at the third.
	auto first = std::ranges::find_if(
	    table.columns, [&](auto &other) { return other.group == column.group && row[other.name].IsArray(); });
	size_t here = row[column.name].Size(), there = row[first->name].Size();
	if (here != there) complain(column.name, Format("{0} elements, but {1} in {2}", here, there, first->name));
}

} // namespace

Packing::Packing(const fs::path &content) : schema(Schema::Read(content / "schema")), folder(content / "tables") {}

std::vector<std::string> Packing::Run(const fs::path &output) {
	ReadRows();
	std::map<std::string, std::string> files;
	// Every table is packed even after a fault, so that one run shows all faults.
	for (auto &name : schema.order) files[name] = Pack(schema.tables.find(name)->second);
	if (faults.empty()) {
		fs::create_directories(output);
		for (auto &[name, bytes] : files) WriteChanged(output / (name + ".dat"), bytes);
	}
	return faults;
}

/// The rows of a table stand in TABLE.json, or in several files in a folder TABLE.
void Packing::ReadRows() {
	std::vector<fs::path> paths;
	for (auto &entry : fs::recursive_directory_iterator(folder))
		if (entry.path().extension() == ".json") paths.push_back(entry.path());
	// A folder is listed in no fixed order. Sorting keeps the order of rows, and so the packed
	// bytes, the same from run to run.
	std::ranges::sort(paths);
	for (const fs::path &path : paths) {
		// Both plot_def.json and plot_def/first.json give rows of plot_def. Only the innermost
		// folder counts.
		std::string table = path.parent_path() == folder ? path.stem() : path.parent_path().filename();
		std::string shown = "content/tables/" + path.lexically_relative(folder).string();
		if (std::ranges::find(schema.order, table) == schema.order.end())
			faults.push_back(shown + ": the game loads no table " + table);
		std::string error = "expected a list of rows";
		std::optional<Json> json = Json::Parse(ReadFile(path), &error);
		if (!json || !json->IsArray()) {
			faults.push_back(shown + ": " + error);
			continue;
		}
		for (const Json &row : json->Elements()) AddRow(table, shown, row);
	}
	// Drawn rows come last, so an id that a JSON file has taken already is reported at the map.
	DrawMaps();
}

void Packing::AddRow(const std::string &table, const std::string &shown, const Json &row) {
	int id = row["id"].Int();
	if (!row.Has("id")) {
		faults.push_back(Format("{0}: a row without an id: {1}", shown, row.Write()));
		return;
	}
	// The second row is kept all the same, so that its other faults come out too.
	if (!ids[table].insert(id).second)
		faults.push_back(Format("{0}: row {1}: there is another row with this id", shown, id));
	rows[table].push_back({shown, id, row});
}

/// content/maps/100001.txt is a map that is drawn.
void Packing::DrawMaps() {
	fs::path maps = folder.parent_path() / "maps";
	if (!fs::exists(maps)) return;
	std::vector<fs::path> paths;
	for (auto &entry : fs::directory_iterator(maps))
		if (entry.path().extension() == ".txt") paths.push_back(entry.path());
	std::ranges::sort(paths);
	for (const fs::path &path : paths) {
		std::string shown = "content/maps/" + path.filename().string();
		MapDrawing::Read(
		    ToInt(path.stem().string()), ReadFile(path),
		    [&](const std::string &table, const Json &row) { AddRow(table, shown, row); },
		    [&](const std::string &fault) { faults.push_back(shown + ": " + fault); });
	}
}

std::string Packing::Pack(const SchemaTable &table) {
	BinaryStream file;
	// A table without rows gets an empty list here and still becomes a file. The checks below may
	// add entries to this map while the loop runs, which is fine because a std::map leaves its
	// other elements in place.
	for (const Row &row : rows[table.name]) {
		auto complain = [&](std::string_view column, const std::string &text) {
			faults.push_back(Format("{0}: row {1}: {2}: {3}", row.file, row.id, column, text));
		};
		RowJson::Write(table, row.json, file, complain);
		// The id itself can refer to another table; an empty idTarget passes.
		CheckReference(table.idTarget, row.json["id"], "id", complain);
		for (const SchemaColumn &column : table.columns) {
			CheckLength(table, column, row.json, complain);
			CheckReferences(column, row.json, complain);
		}
	}
	CheckTogether(table.name);
	return RowJson::File(int(rows[table.name].size()), file.GetBuffer());
}

void Packing::CheckTogether(const std::string &table) {
	const std::vector<Row> &all = rows[table];
	std::vector<const Json *> given;
	// These point into the stored rows, which must not move until Run returns. The ids it
	// complains about must belong to this table, since the row found by id gives the file.
	for (const Row &row : all) given.push_back(&row.json);
	FightChecks::Run(table, given, [&](int id, std::string_view column, const std::string &text) {
		faults.push_back(
		    Format("{0}: row {1}: {2}: {3}", std::ranges::find(all, id, &Row::id)->file, id, column, text));
	});
}

void Packing::CheckReferences(const SchemaColumn &column, const Json &row, const RowJson::Complain &complain) {
	if (column.target.empty()) return;
	// A single value counts as a list of one, and a single selector serves all elements: with ids
	// 5 and 6 and type 1, both are looked up as type 1.
	auto element = [](const Json &value, size_t i) -> const Json & { return value.IsArray() ? value[i] : value; };
	const Json &values = row[column.name], &selector = row[column.selector];
	for (size_t i = 0; i < (values.IsArray() ? values.Size() : 1); i++) {
		std::string target = column.target;
		if (!column.selector.empty()) {
			// With a selector, the column's target names a choice instead of a table, and the
			// selector's number picks the real target from it.
			auto &choice = schema.choices.find(column.target)->second;
			auto found = choice.find(element(selector, i).Int());
			if (found == choice.end()) continue; // left open
			target = found->second;
			CheckKind(target, element(values, i).Int(), found->first, column.name, complain);
		}
		CheckReference(target, element(values, i), column.name, complain);
	}
}

/// An item that is given under the type of another could neither be used nor counted.
void Packing::CheckKind(const std::string &target, int id, int kind, std::string_view column,
                        const RowJson::Complain &complain) {
	auto own = schema.kinds.find(target);
	if (own == schema.kinds.end()) return;
	// The types of a target's rows are gathered once, at the first question, and reused after
	// that.
	auto [all, isNew] = kinds.try_emplace(target);
	if (isNew)
		for (const Row &row : rows[target]) all->second[row.id] = row.json[own->second].Int();
	// An id that is not there is left to CheckReference, so it is not reported twice.
	auto found = all->second.find(id);
	if (found != all->second.end() && found->second != kind)
		complain(column, Format("{0} {1} is of type {2}, not {3}", target, id, found->second, kind));
}

/// 0 and -1 name no row.
void Packing::CheckReference(const std::string &target, const Json &value, std::string_view column,
                             const RowJson::Complain &complain) {
	int id = value.Int();
	if (!target.empty() && id != 0 && id != -1 && !ValuesOf(target).contains(id))
		complain(column, Format("{0} has no {1}", target, id));
}

/// A target is a table, whose ids count, or one column of it, such as plot_def.plot_id.
const std::set<int> &Packing::ValuesOf(const std::string &target) {
	// AddRow has already filled the ids of tables that have rows. A target with a dot is new at
	// first use: for plot_def.plot_id, the plot_id of every plot_def row is gathered once and then
	// kept.
	auto [found, isNew] = ids.try_emplace(target);
	size_t dot = target.find('.');
	if (isNew && dot != std::string::npos)
		for (const Row &row : rows[target.substr(0, dot)]) found->second.insert(row.json[target.substr(dot + 1)].Int());
	return found->second;
}
