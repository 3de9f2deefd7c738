/*
 * Writes records as JSON and reads them back by tables instead of by code for each class. A
 * SavedMember holds a name, an offset into the record and the SavedType whose functions handle the
 * value; SavedList walks these members, and nested records lead back into it. The SavedAs parts
 * handle single values, and SavedParts has the steps that lists and maps share. What does not fit
 * throws a SaveError, which gathers the names of the parts around it on its way out.
 */
#include "game/save/Saved.h"

#include "engine/base/Json.h"
#include "engine/base/Texts.h"

#include <algorithm>
#include <limits>

namespace {

[[noreturn]] void Misfit(const Json &found, const char *wanted) {
	// Indexed by the kind of the JSON value, so the order must follow Json::Kind, which has two
	// kinds of number.
	static constexpr const char *Names[] = {"null", "a flag", "a number", "a number", "a text", "a list", "an object"};
	throw SaveError(Format(": {0} stands where {1} belongs", Names[int(found.Type())], wanted));
}

/// Reads a part, and names it in front of what does not fit there.
void ReadPart(void *value, const SavedType &type, const Json &from, std::string_view name) {
	try {
		type.read(value, from);
	} catch (const SaveError &error) {
		// The innermost message starts with a colon and joins directly, outer names join with a
		// dot. A list in place of the number ID inside hero gives "hero.ID: a list stands where a
		// whole number belongs".
		std::string_view inner = error.what();
		throw SaveError(std::string(name).append(inner.starts_with(':') ? "" : ".").append(inner));
	}
}

/// Numbers may also stand as text, as some older files have them.
int64_t ReadWhole(const Json &from, int64_t lowest, int64_t highest) {
	if (from.IsNumber() || from.IsText()) {
		// Asked twice with different fallbacks: a text such as "abc" gives lowest and then
		// highest, which differ, while "12" gives 12 both times. So a real value equal to one of
		// the limits is still accepted.
		int64_t low = from.Int64(lowest), high = from.Int64(highest);
		if (low == high && low >= lowest && low <= highest) return low;
	}
	Misfit(from, "a whole number");
}

double ReadNumber(const Json &from) {
	if (from.IsNumber() || from.IsText()) {
		double value = from.Double(std::numeric_limits<double>::quiet_NaN());
		// NaN is the fallback for what cannot be read, and the only value that is not equal to
		// itself.
		if (value == value) return value;
	}
	Misfit(from, "a number");
}

} // namespace

// The offset is the distance between the two addresses, so the member must lie inside that very
// record. It then holds for other objects of the same class.
SavedMember::SavedMember(const void *record, const void *member, const char *name, const SavedType &type,
                         std::initializer_list<SavedMark> marks)
    : name(name), place(uint32_t(static_cast<const char *>(member) - static_cast<const char *>(record))),
      unlessEmpty(type.unlessEmpty), type(&type) {
	// One mark is enough to stop the writing or to set one of the other flags; of several keys the
	// last one counts.
	for (const SavedMark &mark : marks) {
		written &= mark.written;
		emptyIsNull |= mark.emptyIsNull;
		unlessEmpty |= mark.unlessEmpty;
		if (mark.key) this->name = mark.key;
	}
	// Must follow the marks, since a key among them replaces the name.
	spelled = JsonWriter::Spelled(this->name);
}

void SavedList::Write(const void *record, JsonWriter &to) const {
	for (const SavedMember &member : members) {
		const void *value = static_cast<const char *>(record) + member.place;
		// Members that are not written are still read, which is how those of older saves come in.
		if (!member.written || (member.unlessEmpty && member.type->empty(value))) continue;
		to.SpelledKey(member.spelled);
		// The cast holds for text members only, so emptyIsNull must not mark another type.
		if (member.emptyIsNull && static_cast<const std::string *>(value)->empty())
			to.Null();
		else
			member.type->write(value, to);
	}
}

// Touches only the members that the document names; the others keep their values. For defaults,
// pass a new record.
void SavedList::Read(void *record, const Json &from) const {
	if (!from.IsObject() && !from.IsNull()) Misfit(from, "an object");
	// Files mostly name the members in the order in which they stand here.
	size_t next = 0;
	for (const auto &[key, value] : from.Members()) {
		// The search goes on behind the last match and wraps around. With members A, B, C and a
		// file that has A and C, A fits at once, and C is found on the second try, after B. An
		// unknown name tries each member once, is skipped, and leaves the position as it was.
		for (size_t tried = 0; tried < members.size(); tried++) {
			const SavedMember &member = members[next];
			next = next + 1 < members.size() ? next + 1 : 0;
			if (member.name != key) continue;
			ReadPart(static_cast<char *>(record) + member.place, *member.type, value, key);
			break;
		}
	}
}

void SavedList::Detach(void *record) const {
	for (const SavedMember &member : members) member.type->detach(static_cast<char *>(record) + member.place);
}

bool SavedList::Empty(const void *record) const {
	return std::all_of(members.begin(), members.end(), [&](const SavedMember &member) {
		return member.type->empty(static_cast<const char *>(record) + member.place);
	});
}

void *SavedList::Find(void *record, std::string_view name, const SavedType &type) const {
	// Types are compared by address, so TypeToSave must give the same object for the same type.
	// The match lets the caller cast the result; nested records are not searched.
	for (const SavedMember &member : members)
		if (member.name == name && member.type == &type) return static_cast<char *>(record) + member.place;
	return nullptr;
}

// Where a number belongs, null leaves it as it was: that is how one is written that has become infinite, and a save
// must not be lost by it.

void SavedAs<bool>::Write(const bool &value, JsonWriter &to) { to.Value(value); }
void SavedAs<bool>::Read(bool &value, const Json &from) {
	if (from.IsNull()) return;
	// A number is accepted as a flag, a text is not.
	if (from.Type() != Json::Kind::Bool && !from.IsNumber()) Misfit(from, "a flag");
	value = from.Bool();
}

void SavedAs<int32_t>::Write(const int32_t &value, JsonWriter &to) { to.Value(value); }
void SavedAs<int32_t>::Read(int32_t &value, const Json &from) {
	if (from.IsNull()) return;
	// The range was checked in ReadWhole, so the cast cuts nothing off.
	value = int32_t(ReadWhole(from, std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()));
}

void SavedAs<int64_t>::Write(const int64_t &value, JsonWriter &to) { to.Value(value); }
void SavedAs<int64_t>::Read(int64_t &value, const Json &from) {
	if (from.IsNull()) return;
	value = ReadWhole(from, std::numeric_limits<int64_t>::min(), std::numeric_limits<int64_t>::max());
}

void SavedAs<float>::Write(const float &value, JsonWriter &to) { to.Value(value); }
void SavedAs<float>::Read(float &value, const Json &from) {
	if (!from.IsNull()) value = float(ReadNumber(from));
}

void SavedAs<double>::Write(const double &value, JsonWriter &to) { to.Value(value); }
void SavedAs<double>::Read(double &value, const Json &from) {
	if (!from.IsNull()) value = ReadNumber(from);
}

void SavedAs<std::string>::Write(const std::string &value, JsonWriter &to) { to.Value(std::string_view(value)); }
void SavedAs<std::string>::Read(std::string &value, const Json &from) {
	if (from.IsArray() || from.IsObject()) Misfit(from, "a text");
	// Null is not skipped here as it is for numbers: the old text is replaced in any case. Flags
	// and numbers are taken as text.
	value = from.AsText();
}

void SavedAs<std::vector<bool>>::Write(const std::vector<bool> &value, JsonWriter &to) {
	to.BeginArray();
	for (bool element : value) to.Value(element);
	to.EndArray();
}
void SavedAs<std::vector<bool>>::Read(std::vector<bool> &value, const Json &from) {
	value.resize(SavedParts::CountElements(from));
	for (size_t i = 0; i < value.size(); i++) {
		// The vector packs its flags into bits, so there is no bool to point to and each one goes
		// through this local. A null element ends up false.
		bool element = false;
		SavedParts::ReadElement(&element, TypeToSave<bool>(), from, i);
		value[i] = element;
	}
}

void SavedAs<Json>::Write(const Json &value, JsonWriter &to) { to.Value(value); }
void SavedAs<Json>::Read(Json &value, const Json &from) { value = from; }
bool SavedAs<Json>::Empty(const Json &value) { return value.IsNull(); }

namespace SavedParts {

void BeginObject(JsonWriter &to) { to.BeginObject(); }
void EndObject(JsonWriter &to) { to.EndObject(); }
void Key(JsonWriter &to, const std::string &key) { to.Key(key); }
void Key(JsonWriter &to, int key) { to.Key(AsText(key)); }
void WriteNull(JsonWriter &to) { to.Null(); }
bool IsNull(const Json &from) { return from.IsNull(); }

void WriteList(const void *first, size_t count, size_t size, const SavedType &type, JsonWriter &to) {
	to.BeginArray();
	// The element type is unknown here, so the address is counted in bytes: with a size of 16,
	// element 2 starts at byte 32.
	for (size_t i = 0; i < count; i++) type.write(static_cast<const char *>(first) + i * size, to);
	to.EndArray();
}

size_t CountElements(const Json &from) {
	// Null passes for a list, and in CountMembers for an object.
	if (!from.IsArray() && !from.IsNull()) Misfit(from, "a list");
	return from.Size();
}

void ReadElement(void *value, const SavedType &type, const Json &from, size_t index) {
	// The index serves as the name in a fault, so the fourth element is reported as 3.
	ReadPart(value, type, from.Elements()[index], AsText(uint64_t(index)));
}

size_t CountMembers(const Json &from) {
	if (!from.IsObject() && !from.IsNull()) Misfit(from, "an object");
	return from.Size();
}

void ReadMember(const Json &from, size_t index, std::string &key) { key = from.Members()[index].first; }
void ReadMember(const Json &from, size_t index, int &key) {
	const std::string &text = from.Members()[index].first;
	auto number = ReadInt(text);
	// Maps with number keys have them written in decimal; another name is refused, since skipping
	// it would lose its record silently.
	if (!number) throw SaveError(text + ": the name is no number");
	key = *number;
}

void ReadMemberValue(void *value, const SavedType &type, const Json &from, size_t index) {
	const auto &[key, member] = from.Members()[index];
	ReadPart(value, type, member, key);
}

std::string Text(const void *value, const SavedType &type) {
	// Uses a writer of its own, so the text holds this value alone.
	JsonWriter writer;
	type.write(value, writer);
	return std::move(writer.text);
}

} // namespace SavedParts
