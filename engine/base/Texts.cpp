/*
 * Turns numbers into text and back, fills patterns, and cuts, joins and changes UTF-8 text. The
 * UTF-8 functions rest on CharacterSize, which checks one character and gives 0 where the bytes
 * are damaged; CodeAt and Skip turn that 0 into a step of one byte, so a walk over damaged text
 * still reaches its end. ReadNumber trims its input with Trim before it parses, and FixedText
 * rounds on the digits that to_chars gives it. Length and Substring count characters, not bytes.
 */
#include "engine/base/Texts.h"

#include <charconv>
#include <cmath>
#include <limits>

namespace {

constexpr char32_t Damaged = 0xFFFD;

template <class T> std::string WholeText(T value) {
	// The longest 64-bit values take 20 characters, sign included, and no closing zero is written.
	char buffer[24];
	return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr};
}

/// At most so many significant digits, with an exponent like "E+10" where the number is very large or small.
std::string ShortText(double value, int digits) {
	if (std::isnan(value)) return "NaN";
	if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
	// Negative zero also ends here, so it is written without its sign.
	if (value == 0) return "0";
	char buffer[40];
	char *end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::general, digits).ptr;
	std::string text(buffer, end);
	if (size_t exponent = text.find('e'); exponent != std::string::npos) text[exponent] = 'E';
	return text;
}

/// Rounds the number's decimal digits, not its binary value.
std::string FixedText(double value, int decimals, int digits) {
	if (!std::isfinite(value)) return ShortText(value, digits);
	decimals = std::max(decimals, 0);
	// "d.ddde+XX" gives the digits and where the point stands among them.
	char buffer[40];
	char *end =
	    std::to_chars(buffer, buffer + sizeof buffer, std::abs(value), std::chars_format::scientific, digits - 1).ptr;
	std::string_view shown(buffer, end);
	size_t e = shown.find('e');
	// 2.675 with 2 decimals and 15 digits is shown as "2.67500000000000e+00", which gives the
	// digits 267500000000000 and one digit before the point. Three digits are kept, the next is 5,
	// and 267 becomes 268: the result is 2.68, although the double itself lies slightly below
	// 2.675.
	std::string number = Replace(std::string(shown.substr(0, e)), ".", "");
	int whole = ToInt(shown.substr(e + 1)) + 1;
	// Numbers below 1 need their leading zeros: 0.05 is "5.0…e-02", so `whole` is -1 and two zeros
	// go in front, giving 005… with the point after the first digit.
	if (whole < 1) {
		number.insert(0, size_t(1 - whole), '0');
		whole = 1;
	}
	size_t length = size_t(whole + decimals);
	bool up = length < number.size() && number[length] >= '5';
	// This also pads with zeros when more decimals are asked for than there are digits. The digit
	// that decides the rounding has to be read before it is cut off here.
	number.resize(length, '0');
	for (size_t i = length; up && i-- > 0;) {
		up = number[i] == '9';
		number[i] = up ? '0' : char(number[i] + 1);
	}
	// A carry that is left over has passed through nines only: 9.99 with one decimal goes from 99
	// to 00, then gets a 1 in front and reads 10.0.
	if (up) {
		number.insert(0, 1, '1');
		whole++;
	}
	// A negative number that rounds to zero loses its minus: -0.001 with two decimals is 0.00.
	bool zero = number.find_first_not_of('0') == std::string::npos;
	if (decimals > 0) number.insert(size_t(whole), 1, '.');
	return value < 0 && !zero ? "-" + number : number;
}

template <class T> std::optional<T> ReadNumber(std::string_view text) {
	text = Trim(text);
	// from_chars takes no leading plus, so it is removed here; without the second check "+-5"
	// would then be read as -5.
	if (text.starts_with('+')) {
		text.remove_prefix(1);
		if (text.starts_with('-')) return {};
	}
	T value{};
	auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
	// The number must fill the whole text: "12px" gives nothing, and neither does a value too
	// large for the type.
	if (error != std::errc() || end != text.data() + text.size()) return {};
	// from_chars also accepts spellings such as "inf" and "nan", which are refused here.
	if constexpr (std::is_floating_point_v<T>)
		if (!std::isfinite(value)) return {};
	return value;
}

/// The character at this place and, in `size`, its bytes; a damaged byte reads as one character.
char32_t CodeAt(std::string_view text, size_t at, size_t &size) {
	size = CharacterSize(text, at);
	auto byte = [&](size_t i) { return char32_t(uint8_t(text[at + i])); };
	switch (size) {
	case 1:
		return byte(0);
	case 2:
		return (byte(0) & 31) << 6 | (byte(1) & 63);
	case 3:
		return (byte(0) & 15) << 12 | (byte(1) & 63) << 6 | (byte(2) & 63);
	case 4:
		return (byte(0) & 7) << 18 | (byte(1) & 63) << 12 | (byte(2) & 63) << 6 | (byte(3) & 63);
	}
	// CharacterSize gave 0. Callers add `size` to their position, so it must be at least 1 or
	// their loops would stand still.
	size = 1;
	return Damaged;
}

bool IsBlank(char32_t code) {
	return code == ' ' || (code >= 9 && code <= 13) || code == 0x85 || code == 0xA0 || code == 0x1680 ||
	       (code >= 0x2000 && code <= 0x200A) || code == 0x2028 || code == 0x2029 || code == 0x202F || code == 0x205F ||
	       code == 0x3000;
}

/// Where the character after `count` others begins.
size_t Skip(std::string_view text, size_t at, size_t count) {
	for (; count > 0 && at < text.size(); count--) at += std::max<size_t>(CharacterSize(text, at), 1);
	return at;
}

} // namespace

std::string AsText(int32_t value) { return WholeText(value); }
std::string AsText(uint32_t value) { return WholeText(value); }
std::string AsText(int64_t value) { return WholeText(value); }
std::string AsText(uint64_t value) { return WholeText(value); }
// The float is widened to double, and seven digits hide the noise this brings: 0.1f is written as
// 0.1, not 0.100000001490116.
std::string AsText(float value) { return ShortText(value, 7); }
std::string AsText(double value) { return ShortText(value, 15); }
std::string AsText(bool value) { return value ? "True" : "False"; }

std::string Fixed(double value, int decimals) { return FixedText(value, decimals, 15); }
std::string Fixed(float value, int decimals) { return FixedText(value, decimals, 7); }

std::string FormatTexts(std::string_view format, std::initializer_list<std::string> args) {
	std::string result;
	result.reserve(format.size() + 16);
	size_t at = 0;
	while (at < format.size()) {
		size_t open = format.find('{', at);
		if (open == std::string_view::npos) break;
		size_t close = format.find('}', open);
		if (close == std::string_view::npos) break;
		size_t index = 0;
		const char *from = format.data() + open + 1, *to = format.data() + close;
		auto [end, error] = std::from_chars(from, to, index);
		// "{0} {0|diamond|diamonds}" has the word that goes with the number.
		std::string_view words(end, size_t(to - end));
		// For "{0|diamond|diamonds}" `words` is "|diamond|diamonds" and `more` is 8. The argument
		// "1" picks the seven characters after the first bar, and any other text picks what
		// follows the last bar.
		size_t more = words.rfind('|');
		bool isWord = more != std::string_view::npos && more > 0 && words[0] == '|';
		bool filled = error == std::errc() && (words.empty() || isWord) && index < args.size();
		// A brace that is no valid placeholder is copied as it stands, and the search goes on
		// right behind it, so "{x {0}" still has its {0} filled. Inserted arguments are not
		// searched for placeholders.
		if (!filled) close = open;
		result += format.substr(at, filled ? open - at : open + 1 - at);
		if (filled && isWord) result += args.begin()[index] == "1" ? words.substr(1, more - 1) : words.substr(more + 1);
		else if (filled) result += args.begin()[index];
		at = close + 1;
	}
	return result += format.substr(at);
}

std::optional<int> ReadInt(std::string_view text) { return ReadNumber<int>(text); }
std::optional<int64_t> ReadInt64(std::string_view text) { return ReadNumber<int64_t>(text); }
std::optional<float> ReadFloat(std::string_view text) { return ReadNumber<float>(text); }
std::optional<double> ReadDouble(std::string_view text) { return ReadNumber<double>(text); }

int Truncate(double value) {
	using Limits = std::numeric_limits<int>;
	// Converting NaN or a double outside int's range is undefined in C++, so these cases are
	// settled before the cast.
	if (std::isnan(value)) return 0;
	if (value <= Limits::min()) return Limits::min();
	if (value >= Limits::max()) return Limits::max();
	return int(value);
}

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
	std::vector<std::string> parts;
	size_t at = 0;
	// An empty separator would be found at the same place forever; the text is then returned as
	// one part. Otherwise empty parts are kept: "a,,b" gives "a", "" and "b", and an empty text
	// gives one empty part.
	if (!separator.empty())
		for (size_t next; (next = text.find(separator, at)) != std::string_view::npos; at = next + separator.size())
			parts.emplace_back(text.substr(at, next - at));
	parts.emplace_back(text.substr(at));
	return parts;
}

std::string Join(const std::vector<std::string> &parts, std::string_view separator) {
	std::string result;
	for (size_t i = 0; i < parts.size(); i++) {
		if (i > 0) result += separator;
		result += parts[i];
	}
	return result;
}

std::string Replace(std::string text, std::string_view what, std::string_view with) {
	if (what.empty()) return text;
	// The search goes on behind the inserted text, so replacing "a" with "aa" ends instead of
	// finding its own result again.
	for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size())
		text.replace(at, what.size(), with);
	return text;
}

std::string_view Trim(std::string_view text) {
	size_t size;
	while (!text.empty() && IsBlank(CodeAt(text, 0, size))) text.remove_prefix(size);
	while (!text.empty()) {
		// Steps back over at most two continuation bytes to find where the last character begins,
		// which is enough because the blanks IsBlank knows take three bytes at most in UTF-8.
		size_t last = text.size() - 1;
		while (last > 0 && text.size() - last < 3 && (uint8_t(text[last]) & 0xC0) == 0x80) last--;
		// A blank that does not reach the end has a stray byte behind it; trimming stops there and
		// keeps both.
		if (!IsBlank(CodeAt(text, last, size)) || last + size != text.size()) break;
		text.remove_suffix(size);
	}
	return text;
}

// Changes ASCII letters only. Bytes of longer UTF-8 characters are outside A to Z, so they stay
// whole.
std::string ToLower(std::string text) {
	for (char &letter : text)
		if (letter >= 'A' && letter <= 'Z') letter = char(letter - 'A' + 'a');
	return text;
}

std::string ToUpper(std::string text) {
	for (char &letter : text)
		if (letter >= 'a' && letter <= 'z') letter = char(letter - 'a' + 'A');
	return text;
}

// The bytes of a valid character, or 0 at the end of the text and wherever no valid character
// begins, as at a continuation byte or a sequence that is cut short.
size_t CharacterSize(std::string_view text, size_t at) {
	if (at >= text.size()) return 0;
	uint8_t first = uint8_t(text[at]);
	if (first < 0x80) return 1;
	auto follows = [&](size_t i, int from = 0x80, int to = 0xBF) {
		return at + i < text.size() && uint8_t(text[at + i]) >= from && uint8_t(text[at + i]) <= to;
	};
	// The second byte's limits rule out overlong forms, surrogates and codes above 0x10FFFF.
	if (first >= 0xC2 && first <= 0xDF) return follows(1) ? 2 : 0;
	if (first >= 0xE0 && first <= 0xEF)
		return follows(1, first == 0xE0 ? 0xA0 : 0x80, first == 0xED ? 0x9F : 0xBF) && follows(2) ? 3 : 0;
	if (first >= 0xF0 && first <= 0xF4)
		return follows(1, first == 0xF0 ? 0x90 : 0x80, first == 0xF4 ? 0x8F : 0xBF) && follows(2) && follows(3) ? 4 : 0;
	return 0;
}

size_t Length(std::string_view text) {
	size_t length = 0;
	for (size_t at = 0; at < text.size(); length++) at = Skip(text, at, 1);
	return length;
}

std::string Substring(std::string_view text, size_t from, size_t count) {
	// A start beyond the end stops at the end and gives an empty text, and a count that is too
	// large takes what is left.
	size_t begin = Skip(text, 0, from);
	return std::string(text.substr(begin, Skip(text, begin, count) - begin));
}

std::u32string ToCodes(std::string_view text) {
	std::u32string codes;
	// Each character takes at least one byte, so the byte count is room enough.
	codes.reserve(text.size());
	for (size_t at = 0, size; at < text.size(); at += size) codes += CodeAt(text, at, size);
	return codes;
}

std::string FromCodes(std::u32string_view codes) {
	std::string text;
	text.reserve(codes.size());
	for (char32_t code : codes) {
		// Surrogates and codes above 0x10FFFF have no valid UTF-8 form. Valid ones are split into
		// groups of six bits from the right: 0x20AC becomes E2 82 AC.
		if (code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) code = Damaged;
		if (code < 0x80)
			text += char(code);
		else if (code < 0x800)
			text += {char(0xC0 | code >> 6), char(0x80 | (code & 63))};
		else if (code < 0x10000)
			text += {char(0xE0 | code >> 12), char(0x80 | (code >> 6 & 63)), char(0x80 | (code & 63))};
		else
			text += {char(0xF0 | code >> 18), char(0x80 | (code >> 12 & 63)), char(0x80 | (code >> 6 & 63)),
			         char(0x80 | (code & 63))};
	}
	return text;
}
