/*
 * Turns JSON rows into a table file in memory and pins the result on a table. With a base, its
 * rows are copied or merged with their changes first, and the new ones follow. The finished file
 * goes through the same reader as real tables.
 */
#include "tests/SourceFolder.h"
#include "tests/game/config/ChangedRows.h"

#include "engine/base/Texts.h"
#include "tools/tables/RowJson.h"

#include <map>
#include <stdexcept>

namespace {

const SchemaTable &Describe(const std::string &name) {
	// The schema is read once, on first use; a table it does not know makes at throw.
	static const Schema schema = Schema::Read(SourceFolder() + "/content/schema");
	return schema.tables.at(name);
}

} // namespace

ChangedRows::ChangedRows(CSV::CSVTable &table, std::string_view json, const CSV::TableRows *base)
    : table(table), before(table.Pinned()) {
	const SchemaTable &schema = Describe(table.Name());
	std::string error;
	std::optional<Json> list = Json::Parse(json, &error);
	if (!list || !list->IsArray()) throw std::runtime_error("rows of " + schema.name + ": " + error);
	std::map<int, Json> changes;
	for (const Json &row : list->Elements()) changes[row["id"].Int()] = row;

	BinaryStream result;
	int count = 0;
	auto write = [&](const Json &row) {
		count++;
		RowJson::Write(schema, row, result, [&](std::string_view column, const std::string &fault) {
			throw std::runtime_error(Format("{0} {1}: {2}: {3}", schema.name, row["id"].Int(), column, fault));
		});
	};
	if (base) {
		// A copy, because the stream wants writable bytes; the views from RowJson::Next point into
		// it.
		std::string file(base->File());
		BinaryStream stream{std::span<char>(file)};
		while (!stream.Eof()) {
			std::string_view bytes = RowJson::Next(schema, stream);
			// A row begins with its id, so four bytes are enough to decide whether it changes.
			auto change = changes.find(BinaryStream(std::span(const_cast<char *>(bytes.data()), 4)).ReadInt32());
			if (change == changes.end()) {
				result.Write(bytes, false);
				count++;
				continue;
			}
			Json row = RowJson::Read(schema, bytes);
			// Only the columns named in the change are replaced; the others keep their values.
			for (auto &[column, value] : change->second.Members()) row.Set(column, value);
			write(row);
			changes.erase(change);
		}
	}
	// What is left in changes is new. Going through the list and not the map keeps the order in
	// which the test wrote the rows.
	for (const Json &row : list->Elements())
		if (changes.erase(row["id"].Int())) write(row);
	// The member keeps the rows alive, as the table is given a bare pointer.
	rows = CSV::TableRows::Read(table.Shape(), RowJson::File(count, result.GetBuffer())).rows;
	table.Pin(rows.get());
}
