#include "tools/tables/Schema.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace {

const std::map<std::string, CSV::ColumnType, std::less<>> types = {
    {"int", CSV::ColumnType::Int},    {"float", CSV::ColumnType::Float},    {"text", CSV::ColumnType::Text},
    {"int[]", CSV::ColumnType::Ints}, {"float[]", CSV::ColumnType::Floats}, {"text[]", CSV::ColumnType::Texts},
};

/// Reads one file of the schema into the whole.
class Reader {
public:
	Reader(Schema &schema, const std::filesystem::path &path) : schema(schema), path(path.string()), file(path) {}

	void ReadAll() {
		while (std::getline(file, text)) {
			line++;
			std::istringstream words(text);
			std::string first;
			if (!(words >> first)) {
				notes.clear();
			} else if (first[0] == '#') {
				size_t begin = text.find('#') + 1;
				notes.push_back(text.substr(std::min(text.find_first_not_of(' ', begin), text.size())));
			} else if (text[0] == '\t') {
				if (choice)
					ReadChoice(first, words);
				else if (table)
					ReadColumn(first, words);
				else
					Fail("a column without a table");
				notes.clear();
			} else {
				ReadHead(first, words);
				notes.clear();
			}
		}
	}

private:
	[[noreturn]] void Fail(const std::string &what) const {
		throw std::runtime_error(path + ":" + std::to_string(line) + ": " + what);
	}

	void ReadHead(const std::string &kind, std::istringstream &words) {
		std::string name;
		words >> name;
		table = nullptr;
		choice = nullptr;
		if (kind == "table") {
			table = &schema.tables[name];
			if (!table->name.empty()) Fail("a second table " + name);
			table->name = name;
			table->file = std::filesystem::path(path).filename().string();
			table->notes = notes;
		} else if (kind == "choice") {
			choice = &schema.choices[name];
		} else {
			Fail("expected a table or a choice, not " + kind);
		}
	}

	void ReadColumn(const std::string &name, std::istringstream &words) {
		SchemaColumn column;
		column.name = name;
		column.notes = notes;
		std::string word;
		words >> word;
		auto type = types.find(word);
		if (type == types.end()) Fail(name + " has no type " + word);
		column.type = type->second;
		std::getline(words >> std::ws, column.meaning);
		if (column.meaning.starts_with('[')) {
			column.group = TakeWord(column.meaning);
			column.group = column.group.substr(1, column.group.size() - 2);
			if (column.type < CSV::ColumnType::Ints) Fail(name + " is no list");
		}
		if (column.meaning.starts_with("-> ")) {
			TakeWord(column.meaning);
			column.target = TakeWord(column.meaning);
			size_t bracket = column.target.find('(');
			if (bracket != std::string::npos) {
				column.selector = column.target.substr(bracket + 1, column.target.size() - bracket - 2);
				column.target.resize(bracket);
			}
		}
		if (name == "id")
			table->idTarget = column.target;
		else if (table->Find(name))
			Fail("a second column " + name);
		else
			table->columns.push_back(std::move(column));
	}

	static std::string TakeWord(std::string &rest) {
		size_t end = std::min(rest.find(' '), rest.size());
		std::string word = rest.substr(0, end);
		rest.erase(0, std::min(rest.find_first_not_of(' ', end), rest.size()));
		return word;
	}

	/// A table and the selector's values for it: `food_def 100`, `item_auxiliary_def 1-4 7`.
	void ReadChoice(const std::string &name, std::istringstream &words) {
		for (std::string range; words >> range;) {
			size_t dash = range.find('-');
			int from = std::stoi(range), to = dash == std::string::npos ? from : std::stoi(range.substr(dash + 1));
			for (int value = from; value <= to; value++) (*choice)[value] = name;
		}
	}

	Schema &schema;
	std::string path, text;
	std::ifstream file;
	int line = 0;
	std::vector<std::string> notes;
	SchemaTable *table = nullptr;
	std::map<int, std::string> *choice = nullptr;
};

void CheckTargets(const Schema &schema) {
	auto need = [&](const std::string &where, const std::string &target) {
		size_t dot = std::min(target.find('.'), target.size());
		auto table = schema.tables.find(target.substr(0, dot));
		if (table == schema.tables.end() || (dot < target.size() && !table->second.Find(target.substr(dot + 1))))
			throw std::runtime_error(where + ": there is no " + target);
	};
	for (auto &[name, choice] : schema.choices)
		for (auto &[value, target] : choice) need("choice " + name, target);
	for (auto &name : schema.order) need("load-order.txt", name);
	for (auto &[name, table] : schema.tables) {
		if (!table.idTarget.empty()) need(name + ".id", table.idTarget);
		for (auto &column : table.columns) {
			std::string where = name + "." + column.name;
			if (column.selector.empty()) {
				if (!column.target.empty()) need(where, column.target);
			} else if (!schema.choices.contains(column.target) || !table.Find(column.selector)) {
				throw std::runtime_error(where + ": no choice " + column.target + "(" + column.selector + ")");
			}
		}
	}
}

} // namespace

const SchemaColumn *SchemaTable::Find(std::string_view column) const {
	auto found = std::ranges::find(columns, column, &SchemaColumn::name);
	return found == columns.end() ? nullptr : &*found;
}

Schema Schema::Read(const std::string &folder) {
	Schema schema;
	std::filesystem::path order = std::filesystem::path(folder) / "load-order.txt";
	for (auto &entry : std::filesystem::directory_iterator(folder))
		if (entry.path().extension() == ".txt" && entry.path() != order) Reader(schema, entry.path()).ReadAll();
	std::ifstream names(order);
	for (std::string name; names >> name;) schema.order.push_back(name);
	CheckTargets(schema);
	return schema;
}
