/*
 * Turns the text of a layout's field into a value, with one overload for each type that can be
 * set. Lists of numbers share one reader, which fills a list of its own, so a bad entry leaves the
 * target as it was.
 */
#include "engine/scene/Fields.h"

#include "engine/base/Texts.h"

namespace {

// Any run of spaces and commas separates two numbers, so "3, 4.5" gives two. Text without a number
// fails, so after a success a caller may take the first and last entry.
bool ReadNumbers(std::string_view text, std::vector<float> &numbers) {
	numbers.clear();
	size_t at = 0;
	while (true) {
		at = text.find_first_not_of(" ,", at);
		if (at == std::string_view::npos) return !numbers.empty();
		size_t end = std::min(text.find_first_of(" ,", at), text.size());
		auto number = ReadFloat(text.substr(at, end - at));
		if (!number) return false;
		numbers.push_back(*number);
		at = end;
	}
}

} // namespace

bool FromText(std::string_view text, bool &value) {
	if (text != "true" && text != "false" && text != "1" && text != "0") return false;
	value = text == "true" || text == "1";
	return true;
}

bool FromText(std::string_view text, int &value) {
	auto number = ReadInt(text);
	if (number) value = *number;
	return number.has_value();
}

bool FromText(std::string_view text, float &value) {
	auto number = ReadFloat(text);
	if (number) value = *number;
	return number.has_value();
}

bool FromText(std::string_view text, std::string &value) {
	value = Replace(std::string(text), "\\n", "\n");
	return true;
}

bool FromText(std::string_view text, Vec2 &value) {
	std::vector<float> numbers;
	if (!ReadNumbers(text, numbers) || numbers.size() > 2) return false;
	// With one number, front and back are the same entry: "5" gives {5, 5}.
	value = {numbers.front(), numbers.back()};
	return true;
}

bool FromText(std::string_view text, Color &value) {
	if (text.empty() || text[0] != '#' || (text.size() != 7 && text.size() != 9)) return false;
	uint32_t bits = 0;
	for (char c : text.substr(1)) {
		int digit = c >= '0' && c <= '9' ? c - '0' : c >= 'a' && c <= 'f' ? c - 'a' + 10 : c >= 'A' && c <= 'F' ? c - 'A' + 10 : -1;
		if (digit < 0) return false;
		bits = bits << 4 | uint32_t(digit);
	}
	// Nine characters mean eight digits, the last two of them alpha.
	value = Color::Hex(bits, text.size() == 9);
	return true;
}

bool FromText(std::string_view text, std::vector<float> &value) {
	std::vector<float> numbers;
	if (!ReadNumbers(text, numbers)) return false;
	value = std::move(numbers);
	return true;
}

bool FromText(std::string_view text, std::vector<std::string> &value) {
	value = Split(text, "|");
	return true;
}
