#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/// Numbers as text, the same on every machine and locale. A float shows at most seven significant digits
/// ("0.1", "1E+10"), a double at most fifteen; whole ones have no decimal point.
std::string AsText(int32_t value);
std::string AsText(uint32_t value);
std::string AsText(int64_t value);
std::string AsText(uint64_t value);
std::string AsText(float value);
std::string AsText(double value);
std::string AsText(bool value); ///< "True" or "False"
inline std::string AsText(std::string text) { return text; }
inline std::string AsText(std::string_view text) { return std::string(text); }
inline std::string AsText(const char *text) { return text; }

/// With a fixed number of decimals, halves away from zero: Fixed(2.5, 0) is "3". It rounds the number as it
/// is shown, so Fixed(1.005, 2) is "1.01".
std::string Fixed(double value, int decimals);
std::string Fixed(float value, int decimals);
template<class Whole>
	requires std::is_integral_v<Whole>
std::string Fixed(Whole value, int decimals) {
	return Fixed(double(value), decimals);
}

/// Replaces "{0}", "{1}" … by the arguments' texts; a placeholder without an argument stays. "{{" stays too.
std::string FormatTexts(std::string_view format, std::initializer_list<std::string> args);
template<class... Args>
std::string Format(std::string_view format, const Args &...args) {
	return FormatTexts(format, {AsText(args)...});
}

/// A whole text read as a number; nothing when it is not one (blanks around it are allowed).
std::optional<int> ReadInt(std::string_view text);
std::optional<int64_t> ReadInt64(std::string_view text);
std::optional<float> ReadFloat(std::string_view text);
std::optional<double> ReadDouble(std::string_view text);
inline int ToInt(std::string_view text, int otherwise = 0) { return ReadInt(text).value_or(otherwise); }
inline float ToFloat(std::string_view text, float otherwise = 0) { return ReadFloat(text).value_or(otherwise); }

/// A float cut towards zero, kept within the range of an int (not a number gives 0).
int Truncate(double value);

/// The pieces between separators, empty ones kept: Split("a||b", "|") has three.
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string> &parts, std::string_view separator);
std::string Replace(std::string text, std::string_view what, std::string_view with);
/// Without the white space at both ends, the wide kinds of Chinese typing included.
std::string_view Trim(std::string_view text);
/// Both change the letters A to Z only.
std::string ToLower(std::string text);
std::string ToUpper(std::string text);

/// Texts are UTF-8. These count and cut by characters; a damaged byte counts as one character.
size_t Length(std::string_view text);
std::string Substring(std::string_view text, size_t from, size_t count = std::string::npos);
std::u32string ToCodes(std::string_view text);
std::string FromCodes(std::u32string_view codes);
/// How many bytes the character at this place takes; 0 for a damaged byte.
size_t CharacterSize(std::string_view text, size_t at);
