/*
 * Converts rows between Json and the bytes of a table file, with the column types of a SchemaTable
 * deciding how each value is laid out. Write puts the id, then the columns in schema order, then
 * an end mark; Next walks the same layout to cut out one row, and Read turns that row back into
 * Json. Texts pass through StoredText on the way out and PlainText on the way in, so those two
 * must change together.
 */
#include "tools/tables/RowJson.h"

#include "engine/base/Texts.h"

#include <opencc/opencc.h>

#include <algorithm>
#include <limits>
#include <stdexcept>

namespace {

// Write puts this after the last column and Next accepts a row only if it finds it there, so both
// must agree on its value and its four bytes.
constexpr int RowEnd = 0x55AA;
constexpr std::string_view Separator = "#", Hash = "[RGB]"; ///< of languages, and a '#' that is meant as one

std::string Traditional(const std::string &simplified) {
	// Built on the first call and then kept, since building a converter loads its dictionaries.
	static const opencc::SimpleConverter converter(TRADITIONAL);
	return converter.Convert(simplified);
}

/// The game's font is a Chinese one, in which these are as wide as a Chinese character.
std::string English(std::string text) {
	static constexpr std::pair<const char *, const char *> Narrow[] = {
	    {"“", "\""}, {"”", "\""}, {"‘", "'"}, {"’", "'"}, {"…", "..."}};
	for (auto [wide, narrow] : Narrow) text = Replace(std::move(text), wide, narrow);
	return text;
}

// Relies on the enum having its list types after the single ones; ElementType also needs both in
// the same order, the single ones starting at 0.
bool IsList(CSV::ColumnType type) { return type >= CSV::ColumnType::Ints; }

/// The type of a list's elements; other types stay.
CSV::ColumnType ElementType(CSV::ColumnType type) {
	return IsList(type) ? CSV::ColumnType(int(type) - int(CSV::ColumnType::Ints)) : type;
}

// Undoes StoredText. It splits before it restores '#', or a '#' that is meant as one would cut the
// text: "a[RGB]1#b" becomes the list "a#1", "b".
Json PlainText(std::string_view stored) {
	std::vector<std::string> parts = Split(stored, Separator);
	for (std::string &part : parts) part = Replace(part, Hash, Separator);
	if (parts.size() == 1) return parts[0];
	Json text;
	// The middle part can be dropped only when it is what StoredText would make again from the
	// first; other texts stay a list, which keeps each part.
	if (parts.size() == 3 && parts[1] == Traditional(parts[0])) {
		text.Set("zh", parts[0]);
		// Left out when equal, because StoredText fills a missing en from zh.
		if (parts[2] != parts[0]) text.Set("en", parts[2]);
	} else {
		for (std::string &part : parts) text.Add(part);
	}
	return text;
}

/// Writes one column, or one element of a list. Throws what is expected when it does not fit.
void WriteValue(CSV::ColumnType type, const Json &value, BinaryStream &file) {
	if (IsList(type)) {
		if (!value.IsArray()) throw std::invalid_argument("expected a list");
		// The count goes first, as ReadValue and Next need it to know where the list ends.
		file.Write(int32_t(value.Size()));
		for (const Json &element : value.Elements()) WriteValue(ElementType(type), element, file);
	} else if (type == CSV::ColumnType::Text) {
		file.Write(RowJson::StoredText(value));
	} else if (type == CSV::ColumnType::Int) {
		int64_t number = value.Int64();
		// The narrowing shows numbers outside 32 bits: 3000000000 turns into -1294967296 and is
		// refused.
		if (value.Type() != Json::Kind::Int || number != int32_t(number))
			throw std::invalid_argument("expected a whole number");
		file.Write(int32_t(number));
	} else {
		if (!value.IsNumber() || std::abs(value.Double()) > std::numeric_limits<float>::max())
			throw std::invalid_argument("expected a number");
		file.Write(float(value.Double()));
	}
}

Json ReadValue(CSV::ColumnType type, BinaryStream &file) {
	if (type == CSV::ColumnType::Int) return file.ReadInt32();
	if (type == CSV::ColumnType::Float) return file.ReadFloat();
	if (type == CSV::ColumnType::Text) return PlainText(file.ReadView());
	Json list = Json::Array();
	// A wrong count cannot keep this running past the end, as a failed read stops it; a negative
	// one gives an empty list.
	for (int left = file.ReadInt32(); left > 0 && !file.Failed(); left--) list.Add(ReadValue(ElementType(type), file));
	return list;
}

/// What a column holds that a row does not mention: lists are as long as the others of their group.
Json Absent(const SchemaTable &table, const SchemaColumn &column, const Json &row) {
	if (column.type == CSV::ColumnType::Text) return "";
	if (!IsList(column.type)) return 0;
	Json list = Json::Array();
	if (column.group.empty()) return list;
	size_t length = 0;
	// With three elements in one list of the group, a list left out becomes three zeros, or three
	// empty texts.
	for (const SchemaColumn &other : table.columns)
		if (other.group == column.group) length = std::max(length, row[other.name].Size());
	while (list.Size() < length) list.Add(column.type == CSV::ColumnType::Texts ? Json("") : Json(0));
	return list;
}

} // namespace

namespace RowJson {

std::string StoredText(const Json &value) {
	std::vector<std::string> parts;
	if (value.IsText()) {
		parts = {value.AsText()};
	} else if (value.IsArray()) {
		for (const Json &part : value.Elements()) parts.push_back(part.AsText());
	} else if (value.IsObject() && value.Size()) {
		for (auto &[language, text] : value.Members())
			if ((language != "zh" && language != "en") || !text.IsText())
				throw std::invalid_argument("a text has the languages zh and en");
		// The first language given stands in for a missing one: only en "Axe" is stored as
		// "Axe#Axe#Axe".
		std::string first = value.Members()[0].second.AsText();
		std::string simplified = value.Has("zh") ? value["zh"].AsText() : first;
		parts = {simplified, Traditional(simplified), value.Has("en") ? English(value["en"].AsText()) : first};
	} else {
		throw std::invalid_argument("expected a text");
	}
	// Must come before Join, so that the bare '#' left in the result are separators alone.
	for (std::string &part : parts) part = Replace(part, Separator, Hash);
	return Join(parts, Separator);
}

void Write(const SchemaTable &table, const Json &row, BinaryStream &file, const Complain &complain) {
	for (auto &[name, value] : row.Members())
		if (name != "id" && !table.Find(name)) complain(name, "there is no such column");
	// Catches faults column by column, so one call reports them all. What a faulty column had
	// already written stays in the stream, so the output is no valid row once complain was called.
	auto write = [&](const std::string &name, CSV::ColumnType type, const Json &value) {
		try {
			WriteValue(type, value, file);
		} catch (const std::exception &fault) {
			complain(name, Format("{0}, not {1}", fault.what(), value.Write()));
		}
	};
	write("id", CSV::ColumnType::Int, row["id"]);
	for (const SchemaColumn &column : table.columns)
		write(column.name, column.type, row.Has(column.name) ? row[column.name] : Absent(table, column, row));
	file.Write(RowEnd);
}

std::string_view Next(const SchemaTable &table, BinaryStream &file) {
	size_t begin = file.Position();
	file.ReadInt32();
	for (const SchemaColumn &column : table.columns) {
		// Every column starts with four bytes: for a text its length, for a list its count, and
		// for a single int or float the value itself, which needs no further step.
		uint32_t count = file.ReadUInt32();
		if (column.type == CSV::ColumnType::Text)
			file.Take(count);
		else if (column.type == CSV::ColumnType::Texts)
			while (count-- && !file.Failed()) file.ReadView();
		else if (IsList(column.type))
			file.Take(count * sizeof(int32_t));
	}
	// A good row has at least eight bytes, id and end mark, so an empty result can only mean
	// damage. The view points into the stream's buffer and must not outlive it.
	if (file.ReadInt32() != RowEnd || file.Failed()) return {};
	return file.GetBuffer().substr(begin, file.Position() - begin);
}

Json Read(const SchemaTable &table, std::string_view bytes) {
	// The stream takes writable memory, hence the cast, but only reading calls follow. The end
	// mark is not checked here; that is left to Next.
	BinaryStream file(std::span(const_cast<char *>(bytes.data()), bytes.size()));
	Json row;
	row.Set("id", file.ReadInt32());
	for (const SchemaColumn &column : table.columns) {
		Json value = ReadValue(column.type, file);
		// A list counts as empty by its length alone, so one of three zeros is kept.
		bool empty = value.IsNumber() ? value.Double() == 0
		             : value.IsText() ? value.AsText().empty()
		                              : value.Size() == 0;
		if (!empty) row.Set(column.name, std::move(value));
	}
	return row;
}

// The rows must already be in the form that Write gives them, and count must be their number;
// neither is checked.
std::string File(int count, std::string_view rows) {
	BinaryStream file;
	for (int word : {0, count, 0}) file.Write(word);
	file.Write(rows, false);
	return std::string(file.GetBuffer());
}

} // namespace RowJson
