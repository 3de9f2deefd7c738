/*
 * Reads, keeps and writes JSON. Parse runs rapidjson over its own copy of the text and lets a
 * Reader pile up finished values until the outermost one is left. Texts, arrays and objects sit in
 * a heap Content that belongs to one Json and is copied with it. A number can carry a text too:
 * its exact spelling, which JsonWriter prefers, so that what was read is written back digit for
 * digit. Lookups that find nothing refer to shared empty values and can be chained.
 */
#include "engine/base/Json.h"

#include "engine/base/Texts.h"

#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>

#include <algorithm>
#include <bitset>
#include <charconv>
#include <cmath>
#include <limits>

// Which of the three it is follows from the Json's kind, and the casts further down check nothing
// else, so kind and content have to change together. With Int or Double it may be a Text, the
// number's spelling.
struct Json::Content {
	struct Text;
	struct Array;
	struct Object;
	virtual ~Content() = default;
	virtual std::unique_ptr<Content> Copy() const = 0;
};

struct Json::Content::Text final : Content {
	std::string text;

	explicit Text(std::string text) : text(std::move(text)) {}
	std::unique_ptr<Content> Copy() const override { return std::make_unique<Text>(*this); }
};

struct Json::Content::Array final : Content {
	std::vector<Json> elements;

	std::unique_ptr<Content> Copy() const override { return std::make_unique<Array>(*this); }
};

/// From 32 members on they are found through a hash table: each slot holds a member's place plus one, or 0.
struct Json::Content::Object final : Content {
	std::vector<Member> members;
	// Empty below 32 members. Otherwise the size is a power of two and at most half is taken,
	// which Slot needs for its mask and for ending its search.
	std::vector<uint32_t> slots;

	std::unique_ptr<Content> Copy() const override { return std::make_unique<Object>(*this); }

	Json *Find(std::string_view key) {
		// The pointer found holds only until members are added, erased or merged.
		if (slots.empty()) {
			for (Member &member : members)
				if (member.first == key) return &member.second;
			return nullptr;
		}
		uint32_t place = slots[Slot(key)];
		return place == 0 ? nullptr : &members[place - 1].second;
	}

	void Add(std::string key, Json value) {
		members.emplace_back(std::move(key), std::move(value));
		// The 32nd member brings the first table, 128 slots. The 65th makes 130 against 128, so
		// Index runs again and doubles the size until it reaches 4 · 65 = 260: 512.
		if (members.size() * 2 > slots.size() && members.size() >= 32)
			Index();
		else if (!slots.empty())
			slots[Slot(members.back().first)] = uint32_t(members.size());
	}

	/// False when two members have one name.
	bool Index() {
		slots.clear();
		if (members.size() < 32) return AreFewDistinct();
		size_t size = 128;
		while (size < members.size() * 4) size *= 2;
		slots.resize(size);
		bool distinct = true;
		for (size_t i = 0; i < members.size(); i++) {
			uint32_t &slot = slots[Slot(members[i].first)];
			// Slot passes over other names, so a slot that is taken here means this very name came
			// before. The later member then takes the slot over.
			distinct &= slot == 0;
			slot = uint32_t(i + 1);
		}
		return distinct;
	}

	/// Only names that agree in length and three letters are worth a comparison with all before them.
	bool AreFewDistinct() const {
		std::bitset<1024> seen;
		for (auto member = members.begin(); member != members.end(); ++member) {
			const std::string &key = member->first;
			size_t size = key.size();
			uint32_t first = uint8_t(key[0]), middle = uint8_t(key[size / 2]), last = uint8_t(key[size - (size > 0)]);
			// Equal names give equal marks, so no pair is missed; different names that share a
			// mark only cost the comparison. "id" gives 105 + 100 · 37 + 100 · 101 + 2 · 151 =
			// 14207, which is mark 895.
			size_t mark = (first + middle * 37 + last * 101 + size * 151) % seen.size();
			if (seen[mark] && std::any_of(members.begin(), member, [&](auto &other) { return other.first == key; }))
				return false;
			seen[mark] = true;
		}
		return true;
	}

	/// The last of several members of one name counts, in the place of the first.
	void Merge() {
		// Members a 1, b 2, a 3 become a 3, b 2.
		Object merged;
		for (auto &[key, value] : members) {
			if (Json *known = merged.Find(key))
				*known = std::move(value);
			else
				merged.Add(std::move(key), std::move(value));
		}
		*this = std::move(merged);
	}

	/// The slot that holds this key, or the free one where it belongs.
	size_t Slot(std::string_view key) const {
		// With 128 slots the mask is 127, which keeps the low 7 bits of the hash. A slot with
		// another name sends the search one further, from 127 back to 0, and a free one ends it.
		size_t mask = slots.size() - 1, slot = std::hash<std::string_view>()(key) & mask;
		while (slots[slot] != 0 && members[slots[slot] - 1].first != key) slot = (slot + 1) & mask;
		return slot;
	}
};

namespace {

const Json null;
const std::vector<Json> noElements;
const std::vector<Json::Member> noMembers;

/// The shortest digits that read back as the same number, with a decimal point or an exponent.
template<class T> void WriteNumber(std::string &text, T value) {
	if (!std::isfinite(value)) {
		text += "null";
		return;
	}
	char buffer[40];
	// 1234.5 arrives as 1.2345e+03: the digits 12345 and the exponent 3 are taken apart, and the
	// last branch below puts the point behind the fourth digit.
	char *end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::scientific).ptr;
	char *at = buffer;
	if (*at == '-') text += *at++;
	char *e = std::find(at, end, 'e');
	int exponent = 0;
	std::from_chars(e + (e[1] == '+' ? 2 : 1), end, exponent);
	// "d.ddd" becomes plain digits.
	if (e - at > 1) {
		at[1] = at[0];
		at++;
	}
	int digits = int(e - at);
	// Very small and large numbers get an exponent of at least two digits: 0.00001 becomes 1E-05
	// and 1e15 becomes 1E+15. With 16 or 17 digits, plain writing goes on up to exponent 16.
	if (exponent < -4 || exponent >= (digits > 15 ? 17 : 15)) {
		text += *at;
		if (digits > 1) text.append(1, '.').append(at + 1, e);
		text += exponent < 0 ? "E-" : "E+";
		exponent = std::abs(exponent);
		if (exponent < 10) text += '0';
		text += AsText(exponent);
	} else if (exponent < 0) {
		text.append("0.").append(size_t(-exponent - 1), '0').append(at, e);
	} else if (digits <= exponent + 1) {
		// 1200 has the digits 12 and exponent 3: two zeros fill it up, and the .0 has it read back
		// as a Double, not an Int.
		text.append(at, e).append(size_t(exponent + 1 - digits), '0').append(".0");
	} else {
		text.append(at, at + exponent + 1).append(1, '.').append(at + exponent + 1, e);
	}
}

void WriteText(std::string &to, std::string_view text) {
	to += '"';
	// What lies between `written` and `at` is plain and waits to be copied in one piece, at the
	// next escape or at the end.
	size_t written = 0;
	for (size_t at = 0; at < text.size();) {
		uint8_t byte = uint8_t(text[at]);
		size_t size = byte < 0x80 ? 1 : CharacterSize(text, at);
		if (size > 0 && byte >= 0x20 && byte != '"' && byte != '\\') {
			at += size;
			continue;
		}
		to.append(text, written, at - written);
		written = ++at;
		switch (byte) {
		case '"':
			to += "\\\"";
			break;
		case '\\':
			to += "\\\\";
			break;
		case '\b':
			to += "\\b";
			break;
		case '\f':
			to += "\\f";
			break;
		case '\n':
			to += "\\n";
			break;
		case '\r':
			to += "\\r";
			break;
		case '\t':
			to += "\\t";
			break;
		default:
			// A byte from 0x80 on gets here only if CharacterSize gave 0. It alone is replaced,
			// and reading goes on with the next byte. Control bytes are below 0x20, so their first
			// digit is 0 or 1: 0x1F ends in 1f.
			if (byte >= 0x80)
				to += "\uFFFD";
			else
				to.append("\\u00").append(1, char('0' + byte / 16)).append(1, "0123456789abcdef"[byte % 16]);
		}
	}
	to.append(text, written).append(1, '"');
}

/// `line` is a line break with the indentation reached so far.
void WritePretty(std::string &to, const Json &value, std::string &line) {
	// Zero for plain values as well as for empty arrays and objects, so all of these are written
	// in one piece.
	size_t size = value.Size();
	if (size == 0) {
		to += value.Write();
		return;
	}
	line += '\t';
	to += value.IsObject() ? '{' : '[';
	for (size_t i = 0; i < size; i++) {
		if (i > 0) to += ',';
		to += line;
		if (value.IsObject()) {
			WriteText(to, value.Members()[i].first);
			to += ": ";
		}
		WritePretty(to, value.IsObject() ? value.Members()[i].second : value.Elements()[i], line);
	}
	// The caller writes its next element with the same `line`, so it has to leave here as it came.
	line.pop_back();
	to += line;
	to += value.IsObject() ? '}' : ']';
}

/// "line 3, column 7"
std::string Place(std::string_view text, size_t at) {
	std::string_view before = text.substr(0, at);
	size_t lineStart = before.rfind('\n') + 1;
	return Format("line {0}, column {1}", std::count(before.begin(), before.end(), '\n') + 1,
	              Length(before.substr(lineStart)) + 1);
}

/// The text as the parser reads it and turns its escapes back in place. What stands between two quotation marks is
/// mostly plain already: then nothing is written.
struct Source {
	using Ch = char;
	char *src, *dst = nullptr, *const head;

	explicit Source(char *text) : src(text), head(text) {}
	/// The parser copies it for each text and number. `dst` counts only within one and stays out of that: members that
	/// are copied as one have to wait for the last write to each.
	Source(const Source &other) : src(other.src), head(other.head) {}
	void operator=(const Source &other) { src = other.src; }
	char Peek() const { return *src; }
	char Take() { return *src++; }
	size_t Tell() const { return size_t(src - head); }
	/// Also asks where a number begins, which follows no quotation mark.
	char *PutBegin() {
		char *begin = src, *at = src;
		// Control bytes stop the run too. The zero behind the copied text is one, so a text that
		// is never closed does not lead past the buffer.
		if (at != head && at[-1] == '"')
			while (uint8_t(*at) >= 0x20 && *at != '"' && *at != '\\') at++;
		src = dst = at;
		return begin;
	}
	void Put(char letter) { *dst++ = letter; }
	size_t PutEnd(char *begin) const { return size_t(dst - begin); }
};

} // namespace

/// The parser works on a copy of its own, as with its own streams.
template<> struct rapidjson::StreamTraits<Source> {
	enum { copyOptimization = 1 };
};

/// Builds values from what the parser meets: finished ones wait in a pile until their array or object ends.
struct Json::Reader : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Reader> {
	// Parsing, copying, writing and destroying go deeper into the stack with each level, so for
	// parsed values this bounds them all. The 201st open bracket returns false, and the parser
	// stops with kParseErrorTermination.
	static constexpr int DeepestLevel = 200;
	std::vector<Json> values;
	std::vector<std::string_view> keys; // in the parser's copy of the text
	int level = 0;

	// The reference holds only until the next value is put, as the pile may move when it grows.
	Json &Put(Kind kind) {
		Json &value = values.emplace_back();
		value.kind = kind;
		return value;
	}
	bool Null() { return Put(Kind::Null).IsNull(); }
	bool Bool(bool value) {
		Put(Kind::Bool).truth = value;
		return true;
	}
	bool String(const char *text, unsigned size, bool) {
		Put(Kind::Text).content = std::make_unique<Content::Text>(std::string(text, size));
		return true;
	}
	bool Key(const char *text, unsigned size, bool) {
		keys.emplace_back(text, size);
		return true;
	}
	bool StartObject() { return ++level <= DeepestLevel; }
	bool StartArray() { return ++level <= DeepestLevel; }

	bool RawNumber(const char *text, unsigned size, bool) {
		if (!PutShort(text, text + size)) PutAny({text, size});
		return true;
	}

	/// Nearly all numbers have at most 15 digits, no exponent, and would be written just so. Their digits and the
	/// power of ten are exact as doubles, so their quotient is the nearest one.
	bool PutShort(const char *at, const char *end) {
		// Ends at 1e14 because 16 characters leave room for at most 14 decimals behind a digit and
		// the point. 12.5 is read as 125 with one decimal, so 125 / 10.
		static constexpr double Tens[] = {1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14};
		if (end - at > 16) return false;
		bool negative = *at == '-';
		int64_t digits = 0;
		const char *decimals = nullptr;
		for (at += negative; at != end; at++) {
			// An exponent's letter is above '9' and ends the loop before its sign is met.
			if (*at == '.')
				decimals = at + 1;
			else if (*at <= '9')
				digits = digits * 10 + (*at - '0');
			else
				return false;
		}
		if (!decimals) {
			// An Int has no negative zero; PutAny keeps -0 as a spelling.
			if (negative && digits == 0) return false;
			Put(Kind::Int).whole = negative ? -digits : digits;
			return true;
		}
		double number = double(digits) / Tens[end - decimals];
		// These would be written otherwise than they were read: 0.00001 as 1E-05, 1.50 as 1.5.
		// PutAny keeps their spelling.
		if ((number < 1e-4 && digits != 0) || (end[-1] == '0' && end - decimals > 1)) return false;
		Put(Kind::Double).number = negative ? -number : number;
		return true;
	}

	void PutAny(std::string_view spelling) {
		const char *begin = spelling.data(), *end = begin + spelling.size();
		Json &value = Put(Kind::Int);
		auto [last, error] = std::from_chars(begin, end, value.whole);
		bool isWhole = last == end && error == std::errc();
		if (!isWhole) {
			value.kind = Kind::Double;
			value.number = 0;
			std::from_chars(begin, end, value.number);
		}
		// Content is still empty, so Write spells the bare number. 20000000000000000000 is beyond
		// int64_t, becomes the double 2e19 and would be written 2E+19, so its digits are kept
		// beside it.
		if (isWhole ? spelling == "-0" : value.Write() != spelling)
			value.content = std::make_unique<Content::Text>(std::string(spelling));
	}

	bool EndArray(unsigned size) {
		auto array = std::make_unique<Content::Array>();
		auto first = values.end() - size;
		array->elements.assign(std::move_iterator(first), std::move_iterator(values.end()));
		return End(Kind::Array, std::move(array), size);
	}

	bool EndObject(unsigned size) {
		auto object = std::make_unique<Content::Object>();
		object->members.reserve(size);
		// Inner objects have already taken their keys off, so the last `size` keys and values
		// belong together in order.
		auto value = values.end() - size;
		for (auto key = keys.end() - size; key != keys.end(); ++key, ++value)
			object->members.emplace_back(*key, std::move(*value));
		keys.resize(keys.size() - size);
		if (!object->Index()) object->Merge();
		return End(Kind::Object, std::move(object), size);
	}

	/// The array or object takes the place of the values that are in it now.
	bool End(Kind kind, std::unique_ptr<Content> content, unsigned size) {
		// For [1,[2,3]] the pile is 1, 2, 3 when the inner array ends. The last two go, [2,3] is
		// put, and the outer array later takes two values.
		level--;
		values.resize(values.size() - size);
		Put(kind).content = std::move(content);
		return true;
	}
};

Json::Json() = default;
Json::Json(std::nullptr_t) {}
Json::Json(bool value) : kind(Kind::Bool), truth(value) {}
Json::Json(int32_t value) : Json(int64_t(value)) {}
Json::Json(uint32_t value) : Json(int64_t(value)) {}
Json::Json(int64_t value) : kind(Kind::Int), whole(value) {}
Json::Json(uint64_t value) : Json(int64_t(value)) {
	// From 2^63 on the cast gives a negative number. The nearest double then serves for
	// calculating and the exact digits for writing; they are set last because the assignment
	// replaces the content.
	if (whole >= 0) return;
	*this = Json(double(value));
	content = std::make_unique<Content::Text>(::AsText(value));
}
Json::Json(float value) : Json(double(value)) {
	// The double nearest to the float's short spelling, unless it would read back as another float.
	char buffer[40];
	// 0.1f is 0.10000000149011612 as a double; its short spelling gives the double 0.1, which
	// turns into the same float.
	char *end = std::to_chars(buffer, buffer + sizeof buffer, value).ptr;
	double shorter = 0;
	std::from_chars(buffer, end, shorter);
	if (float(shorter) == value) number = shorter;
}
Json::Json(double value) : kind(std::isfinite(value) ? Kind::Double : Kind::Null), number(value) {}
Json::Json(std::string value) : kind(Kind::Text), content(std::make_unique<Content::Text>(std::move(value))) {}
Json::Json(std::string_view value) : Json(std::string(value)) {}
Json::Json(const char *value) : Json(std::string(value)) {}
// Copies `whole` alone for every kind, so truth and number have to share its storage.
Json::Json(const Json &other) : kind(other.kind), whole(other.whole) {
	if (other.content) content = other.content->Copy();
}
// The source turns Null because a text, array or object without content would break the casts.
Json::Json(Json &&other) noexcept
    : kind(std::exchange(other.kind, Kind::Null)), whole(other.whole), content(std::move(other.content)) {}
// The copy is finished before anything is dropped, so a value may be assigned a part of itself.
Json &Json::operator=(const Json &other) { return *this = Json(other); }
Json &Json::operator=(Json &&other) noexcept {
	kind = std::exchange(other.kind, Kind::Null);
	whole = other.whole;
	content = std::move(other.content);
	return *this;
}
Json::~Json() = default;

Json Json::Object() {
	Json value;
	value.kind = Kind::Object;
	value.content = std::make_unique<Content::Object>();
	return value;
}

Json Json::Array() {
	Json value;
	value.kind = Kind::Array;
	value.content = std::make_unique<Content::Array>();
	return value;
}

std::optional<Json> Json::Parse(std::string_view text, std::string *error) {
	if (text.starts_with("\uFEFF")) text.remove_prefix(3);
	// The parser turns the texts' escapes back in this copy.
	std::string buffer(text);
	Source stream(buffer.data());
	rapidjson::GenericReader<rapidjson::UTF8<>, rapidjson::UTF8<>> parser;
	Reader reader;
	constexpr unsigned Flags = rapidjson::kParseInsituFlag | rapidjson::kParseNumbersAsStringsFlag;
	rapidjson::ParseResult result = parser.Parse<Flags>(stream, reader);
	std::string fault;
	size_t at = 0;
	if (result.IsError()) {
		at = result.Offset();
		fault = result.Code() == rapidjson::kParseErrorTermination ? "Nested too deep."
		                                                           : rapidjson::GetParseError_En(result.Code());
	} else if (stream.Tell() != text.size()) {
		// rapidjson takes a zero byte for the end and reports success, so only the length shows
		// that text is left.
		at = stream.Tell();
		fault = "A zero byte stands in the text.";
	} else {
		return std::move(reader.values.front());
	}
	if (error) *error = Place(text, at) + ": " + fault;
	return {};
}

std::string Json::Write() const {
	JsonWriter writer;
	writer.Value(*this);
	return std::move(writer.text);
}

std::string Json::WritePretty() const {
	std::string text, line = "\n";
	::WritePretty(text, *this, line);
	return text;
}

int Json::Int(int otherwise) const {
	int64_t value = Int64(otherwise);
	return value == int(value) ? int(value) : otherwise;
}

int64_t Json::Int64(int64_t otherwise) const {
	switch (kind) {
	case Kind::Bool:
		return truth;
	case Kind::Int:
		return whole;
	case Kind::Text:
		// Tried as a whole number first, since doubles skip some whole numbers above 2^53.
		if (auto value = ReadInt64(Text())) return *value;
		break;
	case Kind::Double:
		break;
	default:
		return otherwise;
	}
	// NaN stands for unreadable and fails the comparison, as do numbers from 2^63 on. 12.7 gives
	// 12.
	double value = Double(NAN);
	return std::abs(value) < 0x1p63 ? int64_t(value) : otherwise;
}

double Json::Double(double otherwise) const {
	switch (kind) {
	case Kind::Bool:
		return truth;
	case Kind::Int:
		return double(whole);
	case Kind::Double:
		return number;
	case Kind::Text:
		return ReadDouble(Text()).value_or(otherwise);
	default:
		return otherwise;
	}
}

float Json::Float(float otherwise) const {
	double value = Double(NAN);
	return std::abs(value) <= std::numeric_limits<float>::max() ? float(value) : otherwise;
}

bool Json::Bool(bool otherwise) const {
	if (kind == Kind::Text && ToLower(AsText()) == "true") return true;
	if (kind == Kind::Text && ToLower(AsText()) == "false") return false;
	// Other texts count as numbers, and `otherwise` passes through as 1 or 0.
	return Double(otherwise) != 0;
}

std::string Json::AsText() const {
	if (kind == Kind::Null) return {};
	return kind == Kind::Text ? std::string(Text()) : Write();
}

std::string_view Json::Text() const {
	// A number's kept spelling does not count as text here; AsText gives it, through Write.
	return kind == Kind::Text ? std::string_view(static_cast<Content::Text &>(*content).text) : std::string_view();
}

const Json &Json::operator[](std::string_view key) const {
	const Json *found = IsObject() ? static_cast<Content::Object &>(*content).Find(key) : nullptr;
	return found ? *found : null;
}

const Json &Json::operator[](size_t index) const {
	const std::vector<Json> &elements = Elements();
	return index < elements.size() ? elements[index] : null;
}

bool Json::Has(std::string_view key) const { return IsObject() && static_cast<Content::Object &>(*content).Find(key); }

size_t Json::Size() const { return IsObject() ? Members().size() : Elements().size(); }

Json &Json::Set(std::string_view key, Json value) {
	if (!IsObject()) *this = Object();
	auto &object = static_cast<Content::Object &>(*content);
	if (Json *known = object.Find(key))
		*known = std::move(value);
	else
		object.Add(std::string(key), std::move(value));
	return *this;
}

bool Json::Erase(std::string_view key) {
	if (!Has(key)) return false;
	auto &object = static_cast<Content::Object &>(*content);
	std::erase_if(object.members, [&](const Member &member) { return member.first == key; });
	// Members behind the erased one moved forward, so the places in the old slots are wrong until
	// the table is built again.
	object.Index();
	return true;
}

Json &Json::Add(Json value) {
	if (!IsArray()) *this = Array();
	static_cast<Content::Array &>(*content).elements.push_back(std::move(value));
	return *this;
}

const std::vector<Json::Member> &Json::Members() const {
	return IsObject() ? static_cast<Content::Object &>(*content).members : noMembers;
}

const std::vector<Json> &Json::Elements() const {
	return IsArray() ? static_cast<Content::Array &>(*content).elements : noElements;
}

bool Json::operator==(const Json &other) const {
	// The Int 1 and the Double 1.0 differ. Kept spellings are not compared: 1.50 equals 1.5.
	if (kind != other.kind) return false;
	switch (kind) {
	case Kind::Null:
		return true;
	case Kind::Bool:
		return truth == other.truth;
	case Kind::Int:
		return whole == other.whole;
	case Kind::Double:
		return number == other.number;
	case Kind::Text:
		return Text() == other.Text();
	case Kind::Array:
		return Elements() == other.Elements();
	case Kind::Object:
		// Order does not count. As names occur once, equal sizes and finding each member in the
		// other are enough.
		return Size() == other.Size() && std::all_of(Members().begin(), Members().end(), [&](const Member &member) {
			       return other.Has(member.first) && member.second == other[member.first];
		       });
	}
	return false;
}

// The flag is off after an opening bracket or a key and on after a value or a closing bracket. In
// {"a":1,"b":2} it is on after 1, so the key b brings the comma, while 2 gets none.
void JsonWriter::Separate() {
	if (comma) text += ',';
	comma = true;
}

void JsonWriter::BeginObject() {
	Separate();
	text += '{';
	comma = false;
}

void JsonWriter::EndObject() {
	text += '}';
	comma = true;
}

void JsonWriter::BeginArray() {
	Separate();
	text += '[';
	comma = false;
}

void JsonWriter::EndArray() {
	text += ']';
	comma = true;
}

void JsonWriter::Key(std::string_view key) {
	Separate();
	WriteText(text, key);
	text += ':';
	comma = false;
}

std::string JsonWriter::Spelled(std::string_view key) {
	std::string spelled;
	WriteText(spelled, key);
	return spelled += ':';
}

// Takes what Spelled made, quotation marks and colon included, and adds it unchecked; a name
// written often is escaped only once that way.
void JsonWriter::SpelledKey(std::string_view spelled) {
	Separate();
	text += spelled;
	comma = false;
}

template<class T>
void JsonWriter::Whole(T value) {
	Separate();
	// The longest values, -9223372036854775808 and 18446744073709551615, have 20 characters, so
	// to_chars has room for them all.
	char digits[24];
	text.append(digits, std::to_chars(digits, digits + sizeof digits, value).ptr);
}

void JsonWriter::Value(bool value) {
	Separate();
	text += value ? "true" : "false";
}

void JsonWriter::Value(int32_t value) { Value(int64_t(value)); }
void JsonWriter::Value(uint32_t value) { Value(int64_t(value)); }

void JsonWriter::Value(int64_t value) { Whole(value); }

void JsonWriter::Value(uint64_t value) { Whole(value); }

void JsonWriter::Value(float value) {
	Separate();
	WriteNumber(text, value);
}

void JsonWriter::Value(double value) {
	Separate();
	WriteNumber(text, value);
}

void JsonWriter::Value(std::string_view value) {
	Separate();
	WriteText(text, value);
}

void JsonWriter::Null() {
	Separate();
	text += "null";
}

void JsonWriter::Value(const Json &value) {
	using Kind = Json::Kind;
	switch (value.kind) {
	case Kind::Null:
		Null();
		break;
	case Kind::Bool:
		Value(value.truth);
		break;
	case Kind::Int:
	case Kind::Double:
		// Digits kept by Parse or for a large uint64_t are written instead of the number.
		if (value.content) {
			Separate();
			text += static_cast<Json::Content::Text &>(*value.content).text;
		} else if (value.kind == Kind::Int)
			Value(value.whole);
		else
			Value(value.number);
		break;
	case Kind::Text:
		Value(value.Text());
		break;
	case Kind::Array:
		BeginArray();
		for (const Json &element : value.Elements()) Value(element);
		EndArray();
		break;
	case Kind::Object:
		BeginObject();
		for (auto &[key, member] : value.Members()) {
			Key(key);
			Value(member);
		}
		EndObject();
		break;
	}
}
