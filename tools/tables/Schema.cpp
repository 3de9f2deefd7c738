/*
 * Builds a Schema from the text files of a folder and checks that the names in it lead somewhere.
 * One Reader for each file goes through it line by line: an unindented line opens a table or a
 * choice, and the lines indented by a tab add to whichever is open. All Readers fill the same
 * Schema, and names may point to tables of other files, so CheckTargets runs only after the last
 * file. The first fault ends the whole reading with an exception.
 */
#include "tools/tables/Schema.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <stdexcept>

namespace {

const std::map<std::string, CSV::ColumnType, std::less<>> types = {
    {"int", CSV::ColumnType::Int},    {"float", CSV::ColumnType::Float},    {"text", CSV::ColumnType::Text},
    {"int[]", CSV::ColumnType::Ints}, {"float[]", CSV::ColumnType::Floats}, {"text[]", CSV::ColumnType::Texts},
};

/// Cuts the first word off a text that does not begin with a blank.
std::string TakeWord(std::string_view &rest) {
	// With '\r' among the blanks, a line that ends in "\r\n" leaves nothing behind on its last
	// word.
	constexpr std::string_view blanks = " \t\r";
	size_t end = std::min(rest.find_first_of(blanks), rest.size());
	std::string word(rest.substr(0, end));
	// Also skips the blanks after the word, so that the next call, or a test with starts_with,
	// finds the next word at the front. Without one, both searches are cut to the size and the
	// rest becomes empty.
	rest.remove_prefix(std::min(rest.find_first_not_of(blanks, end), rest.size()));
	return word;
}

/// Reads one file of the schema into the whole.
class Reader {
public:
	Reader(Schema &schema, const std::filesystem::path &path) : schema(schema), path(path.string()), file(path) {}

	void ReadAll() {
		for (std::string text; std::getline(file, text);) {
			line++;
			std::string_view rest = text;
			bool inside = text.starts_with('\t');
			if (inside) rest.remove_prefix(1);
			if (rest.starts_with('#')) {
				rest.remove_prefix(std::min(rest.find_first_not_of("# "), rest.size()));
				notes.emplace_back(rest);
				// Skips the clearing below, so notes pile up until the line they belong to.
				continue;
			}
			std::string first = TakeWord(rest);
			if (inside && choice)
				ReadChoice(first, rest);
			else if (inside)
				ReadColumn(first, rest);
			else if (!first.empty())
				ReadHead(first, TakeWord(rest));
			// Any line but a note ends them, even a blank one: notes count only for the line
			// directly below.
			notes.clear();
		}
	}

private:
	[[noreturn]] void Fail(const std::string &what) const {
		throw std::runtime_error(path + ":" + std::to_string(line) + ": " + what);
	}

	void ReadHead(const std::string &kind, const std::string &name) {
		// Both are reset, so at most one is set and ReadAll can tell from choice alone how to read
		// an indented line.
		table = nullptr;
		choice = nullptr;
		if (kind == "table") {
			table = &schema.tables[name];
			// The lookup above creates a missing entry with an empty name; a name already there
			// means that this or an earlier file had the table.
			if (!table->name.empty()) Fail("a second table " + name);
			table->name = name;
			table->file = std::filesystem::path(path).filename().string();
			table->notes = notes;
		} else if (kind == "choice") {
			// A choice may be opened more than once; its values then gather in the same map.
			choice = &schema.choices[name];
		} else {
			Fail("expected a table or a choice, not " + kind);
		}
	}

	// The parts come in a fixed order: name, type, a group in square brackets, a target after an
	// arrow, and the rest as meaning. Group and target may be missing.
	void ReadColumn(const std::string &name, std::string_view rest) {
		if (!table) Fail("a column without a table");
		SchemaColumn column;
		column.name = name;
		column.notes = notes;
		std::string word = TakeWord(rest);
		auto type = types.find(word);
		if (type == types.end()) Fail(name + " has no type " + word);
		column.type = type->second;
		if (rest.starts_with('[')) {
			column.group = TakeWord(rest);
			// Cuts off both brackets: "[cost]" has 6 characters, and the 4 from position 1 are
			// "cost".
			column.group = column.group.substr(1, column.group.size() - 2);
			if (column.type < CSV::ColumnType::Ints) Fail(name + " is no list");
		}
		if (rest.starts_with("-> ")) {
			TakeWord(rest);
			column.target = TakeWord(rest);
			size_t bracket = column.target.find('(');
			if (bracket != std::string::npos) {
				// For "goods(kind)" the bracket is at 5 of 11 characters, so 4 are taken from
				// position 6, "kind", and the target shrinks to "goods".
				column.selector = column.target.substr(bracket + 1, column.target.size() - bracket - 2);
				column.target.resize(bracket);
			}
		}
		column.meaning = rest;
		// The id never joins the columns, only its target is kept; RowJson therefore handles the
		// id apart from them.
		if (name == "id")
			table->idTarget = column.target;
		else if (table->Find(name))
			Fail("a second column " + name);
		else
			table->columns.push_back(std::move(column));
	}

	/// A table, perhaps the column in which its rows repeat the selector's value, and the values for it:
	/// `food_def 100`, `item_auxiliary_def(auxiliary_type) 1-4 7`.
	void ReadChoice(std::string name, std::string_view ranges) {
		if (size_t bracket = name.find('('); bracket != std::string::npos) {
			std::string column = name.substr(bracket + 1, name.size() - bracket - 2);
			name.resize(bracket);
			schema.kinds[name] = column;
		}
		while (!ranges.empty()) {
			int from = 0, to = 0;
			std::string range = TakeWord(ranges);
			// Gives 2 for "1-4" and 1 for "7", where to stays 0 and must not be used as the end. A
			// value named twice keeps the later table.
			int numbers = std::sscanf(range.c_str(), "%d-%d", &from, &to);
			if (numbers < 1) Fail("expected a number, not " + range);
			for (int value = from; value <= (numbers == 2 ? to : from); value++) (*choice)[value] = name;
		}
	}

	Schema &schema;
	std::string path;
	std::ifstream file;
	int line = 0;
	std::vector<std::string> notes;
	// Like choice, points into a map of the schema, whose entries stay in place when others are
	// added.
	SchemaTable *table = nullptr;
	std::map<int, std::string> *choice = nullptr;
};

void CheckTargets(const Schema &schema) {
	auto need = [&](const std::string &where, const std::string &target) {
		// Without a dot the whole target is a table; "goods.price" also needs a column price in
		// goods. As Find does not know the id, "goods.id" would be refused.
		size_t dot = std::min(target.find('.'), target.size());
		auto table = schema.tables.find(target.substr(0, dot));
		if (table == schema.tables.end() || (dot < target.size() && !table->second.Find(target.substr(dot + 1))))
			throw std::runtime_error(where + ": there is no " + target);
	};
	for (auto &[name, choice] : schema.choices)
		for (auto &[value, target] : choice) need("choice " + name, target);
	for (auto &[name, column] : schema.kinds) need("a choice", name + "." + column);
	for (auto &name : schema.order) need("load-order.txt", name);
	for (auto &[name, table] : schema.tables) {
		if (!table.idTarget.empty()) need(name + ".id", table.idTarget);
		for (auto &column : table.columns) {
			std::string where = name + "." + column.name;
			// With a selector the target must be a choice, and the selector a column of this same
			// table; without one it must be a table.
			if (column.selector.empty()) {
				if (!column.target.empty()) need(where, column.target);
			} else if (!schema.choices.contains(column.target) || !table.Find(column.selector)) {
				throw std::runtime_error(where + ": no choice " + column.target + "(" + column.selector + ")");
			}
		}
	}
}

} // namespace

// The result points into columns, so adding a column can make it invalid.
const SchemaColumn *SchemaTable::Find(std::string_view column) const {
	auto found = std::ranges::find(columns, column, &SchemaColumn::name);
	return found == columns.end() ? nullptr : &*found;
}

Schema Schema::Read(const std::string &folder) {
	Schema schema;
	std::filesystem::path order = std::filesystem::path(folder) / "load-order.txt";
	// The order in which a directory lists its files is not fixed, so nothing read here may depend
	// on another file being read before.
	for (auto &entry : std::filesystem::directory_iterator(folder))
		if (entry.path().extension() == ".txt" && entry.path() != order) Reader(schema, entry.path()).ReadAll();
	std::ifstream names(order);
	for (std::string name; names >> name;) schema.order.push_back(name);
	CheckTargets(schema);
	return schema;
}
