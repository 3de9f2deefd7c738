#include "engine/draw/TextLayout.h"

#include "engine/draw/Font.h"

#include <algorithm>
#include <optional>

namespace {

/// Distance of two lines, and of the baseline from a line's top, for letters of size 1. Chinese characters
/// then stand in the middle of their line.
constexpr float LineHeight = 1.2f, Baseline = 0.945f;

constexpr std::u32string_view NeverFirst = U"。，、；：！？…）》」』】〕〉”’％℃·—～,.;:!?)]}%»";
constexpr std::u32string_view NeverLast = U"（《「『【〔〈“‘([{«￥$";

constexpr char32_t NoBreak = 0xA0;

bool IsBlank(char32_t code) { return code == ' ' || code == '\t' || code == 0x3000 || code == 0x200B; }
/// Letters of words and numbers stay together; characters from the Chinese blocks on stand alone.
bool IsWord(const TextLayout::Letter &letter) { return letter.code < 0x2E80 && !letter.emoji && !IsBlank(letter.code); }

bool MayBreakBetween(const TextLayout::Letter &before, const TextLayout::Letter &after) {
	if (before.code == NoBreak || after.code == NoBreak) return false;
	if (IsBlank(before.code)) return true;
	if (IsBlank(after.code)) return false; // the blank hangs over the end of its line
	if (NeverFirst.find(after.code) != NeverFirst.npos || NeverLast.find(before.code) != NeverLast.npos) return false;
	return !IsWord(before) || !IsWord(after);
}

bool IsLatin(char32_t code) { return (code >= 'a' && code <= 'z') || (code >= 'A' && code <= 'Z'); }
bool IsDigit(char32_t code) { return code >= '0' && code <= '9'; }

/// Code puts names and numbers together as Chinese has it, without blanks: "Timber*5", "Health+8", "Stone:3",
/// "Honey(1/2)". Here a Latin word gets the room that it wants after it, and a count its proper sign.
void SetJoints(std::vector<TextLayout::Letter> &letters, const Font &font) {
	constexpr float Blank = 0.26f; // of the letters' size
	constexpr float Hollow = 0.2f; // which wide brackets leave free on their inner sides, and the wide "￥" behind it
	auto code = [&](size_t at) { return at < letters.size() ? letters[at].code : 0; };
	auto isBlank = [&](size_t at) { return code(at) == ' ' || code(at) == NoBreak; };
	auto endsPart = [&](size_t number) { // two blanks separate the parts of a line
		while (IsDigit(code(number))) number++;
		return code(number) < ' ' || (code(number) == ' ' && code(number + 1) == ' ');
	};
	for (size_t i = 1; i < letters.size(); i++) {
		auto &before = letters[i - 1], &sign = letters[i];
		bool isHollow = before.code == U'（' || before.code == U'￥' || sign.code == U'）';
		if (isHollow && before.width > 0) before.width -= Hollow * before.size;
		if (sign.code == '+' && before.code == ' ' && code(i + 1) == ' ' && IsDigit(code(i + 2)) && i > 2) {
			bool isValue = code(i - 2) == U'：' || (code(i - 2) == ' ' && code(i - 3) == ':'); // "Health:  + 8"
			if (isValue) before.width = 0;
			if (isValue || IsLatin(code(i - 2))) letters[i + 1].width = 0; // "Health + 8"
			for (size_t blank : {i - 2, i - 1, i + 1})
				if (code(blank) == ' ') letters[blank].code = NoBreak;
		}
		if (sign.code == U'·' && IsLatin(before.code) && IsLatin(code(i + 1))) { // "Match·Fire"
			before.width += Blank * before.size;
			sign.width += Blank * sign.size;
		}
		bool isNumber = IsDigit(code(i + 1)), isCounted = sign.code == '*' && isNumber;
		size_t name = i - 1; // of what is counted, without a number such as that of "Bird shard 6" or "Axe 2★"
		while (isCounted && name > 0 && (IsDigit(code(name)) || code(name) == U'★')) name--;
		bool endsWord = IsLatin(before.code) || (isCounted && name > 0 && IsLatin(code(name - 1)) &&
		                                         (code(name) == ')' || (isBlank(name) && name < i - 1)));
		bool isCount = isCounted && (endsWord || !IsWord(letters[name]));
		if (isCount) {
			sign.shape = ReadCharacter(font, "×", 0).shape;
			sign.width = Advance(font, sign.shape) * sign.size;
		}
		bool isGain = IsDigit(before.code) && (code(i + 1) == '+' || code(i + 1) == '-'); // "100(+5)"
		if ((before.code == '.' || isGain) && sign.code == '(') before.width += Blank * before.size;
		if (!endsWord) continue;
		bool isChange = isNumber && (sign.code == '+' || (sign.code == '-' && endsPart(i + 1))); // not "photo-1.png"
		if (isCount || isChange || sign.code == '(') before.width += Blank * before.size;
		if (sign.code == ':' && isNumber) sign.width += Blank * sign.size;
	}
}

struct Tag {
	enum { Color, EndColor, Size, EndSize } kind;
	::Color color;
	float size = 0;
	size_t end;
};

std::optional<Color> ReadColor(std::string_view text) {
	static constexpr std::pair<std::string_view, uint32_t> Names[] = {
	    {"red", 0xFF0000},    {"green", 0x008000},  {"blue", 0x0000FF}, {"white", 0xFFFFFF}, {"black", 0},
	    {"yellow", 0xFFEB04}, {"orange", 0xFFA500}, {"grey", 0x808080}, {"gray", 0x808080},  {"while", 0xFFFFFF}};
	for (auto [name, value] : Names)
		if (text == name) return Color::Hex(value);
	if (text.size() != 7 && text.size() != 9) return {};
	if (text[0] != '#') return {};
	uint32_t value = 0;
	for (char c : text.substr(1)) {
		int digit = c >= '0' && c <= '9'   ? c - '0'
		            : c >= 'a' && c <= 'f' ? c - 'a' + 10
		            : c >= 'A' && c <= 'F' ? c - 'A' + 10
		                                   : -1;
		if (digit < 0) return {};
		value = value << 4 | uint32_t(digit);
	}
	return Color::Hex(value, text.size() == 9);
}

/// The tag that begins at `at`; nothing when it is only a '<' of the text.
std::optional<Tag> ReadTag(std::string_view text, size_t at) {
	size_t end = text.find('>', at);
	if (end == text.npos || end - at > 24) return {};
	std::string inside(text.substr(at + 1, end - at - 1));
	size_t equals = inside.find('=');
	std::string name = inside.substr(0, equals);
	for (char &c : name) c = c >= 'A' && c <= 'Z' ? char(c + 32) : c;
	if (name == "/color") return Tag{Tag::EndColor, {}, 0, end + 1};
	if (name == "/size") return Tag{Tag::EndSize, {}, 0, end + 1};
	if (equals == inside.npos) return {};
	std::string_view value = std::string_view(inside).substr(equals + 1);
	while (!value.empty() && (value.front() == '"' || value.front() == '\'' || value.front() == ' '))
		value.remove_prefix(1);
	while (!value.empty() && (value.back() == '"' || value.back() == '\'' || value.back() == ' '))
		value.remove_suffix(1);
	if (name == "color")
		if (auto color = ReadColor(value)) return Tag{Tag::Color, *color, 0, end + 1};
	if (name == "size" && !value.empty() && value.size() < 5) {
		float size = 0;
		for (char c : value) {
			if (c < '0' || c > '9') return {};
			size = size * 10 + (c - '0');
		}
		return Tag{Tag::Size, {}, size, end + 1};
	}
	return {};
}

/// The characters of a text with their looks and widths, not yet placed. Line breaks have the code '\n'.
std::vector<TextLayout::Letter> ReadLetters(std::string_view text, const TextStyle &style, const Font &font) {
	std::vector<TextLayout::Letter> letters;
	letters.reserve(text.size() / 2);
	std::vector<Color> colors{style.color};
	std::vector<float> sizes{style.size};
	for (size_t at = 0; at < text.size();) {
		if (text[at] == '<') {
			if (auto tag = ReadTag(text, at)) {
				if (tag->kind == Tag::Color)
					colors.push_back(tag->color);
				else if (tag->kind == Tag::Size)
					sizes.push_back(tag->size);
				else if (tag->kind == Tag::EndColor && colors.size() > 1)
					colors.pop_back();
				else if (tag->kind == Tag::EndSize && sizes.size() > 1)
					sizes.pop_back();
				at = tag->end;
				continue;
			}
		}
		Character character = ReadCharacter(font, text, at);
		at = character.end;
		if (character.code < ' ' && character.code != '\n' && character.code != '\t') continue;
		float size = sizes.back(), width = character.code == '\n' ? 0 : Advance(font, character.shape) * size;
		if (width > 0) width += style.letterGap;
		letters.push_back({character.code, character.shape, {}, size, width, colors.back(), character.emoji});
	}
	SetJoints(letters, font);
	return letters;
}

struct Line {
	size_t begin, end; ///< letters; `end` leaves out the line break
	bool last;         ///< of its paragraph
	float width = 0, size = 0;
};

Line Measure(const std::vector<TextLayout::Letter> &letters, size_t begin, size_t end, bool last, float normalSize) {
	Line line{begin, end, last};
	size_t inked = end; // blanks at the end take no room
	while (inked > begin && IsBlank(letters[inked - 1].code)) inked--;
	if (last) inked = end;
	for (size_t i = begin; i < inked; i++) line.width += letters[i].width;
	for (size_t i = begin; i < end; i++) line.size = std::max(line.size, letters[i].size);
	if (begin == end) line.size = normalSize;
	return line;
}

/// No word or Chinese character ends a paragraph alone: of "…你的午" and "饭。" become "…你的" and "午饭。" The last
/// thing of a list may, for a part of the name before it would look worse: "Timber*5, Crab" and "pot*2, Sailcloth*2".
void KeepCompany(const std::vector<TextLayout::Letter> &letters, std::vector<Line> &lines, float normalSize) {
	for (size_t i = 1; i < lines.size(); i++) {
		Line &before = lines[i - 1], &last = lines[i];
		if (before.last || !last.last || last.begin == last.end) continue;
		bool isAlone = IsWord(letters[last.begin]) || !IsBlank(letters[last.begin - 1].code);
		for (size_t k = last.begin + 1; k < last.end; k++)
			isAlone = isAlone && !MayBreakBetween(letters[k - 1], letters[k]);
		auto counted = [](const TextLayout::Letter &letter) { return letter.code == '*'; };
		bool isListed = last.begin > 1 && letters[last.begin - 2].code == ',' &&
		                std::any_of(letters.begin() + last.begin, letters.begin() + last.end, counted);
		if (!isAlone || isListed) continue;
		size_t begin = last.begin - 1;
		while (begin > before.begin && !MayBreakBetween(letters[begin - 1], letters[begin])) begin--;
		Line shorter = Measure(letters, before.begin, begin, false, normalSize);
		Line longer = Measure(letters, begin, last.end, true, normalSize);
		if (shorter.width >= longer.width) before = shorter, last = longer; // else it would look as lost itself
	}
}

std::vector<Line> BreakLines(const std::vector<TextLayout::Letter> &letters, float normalSize, float width) {
	std::vector<Line> lines;
	size_t begin = 0, breakAt = 0;
	float used = 0, usedAtBreak = 0;
	auto finish = [&](size_t end, bool last) { lines.push_back(Measure(letters, begin, end, last, normalSize)); };
	for (size_t i = 0; i < letters.size(); i++) {
		const auto &letter = letters[i];
		if (letter.code == '\n') {
			finish(i, true);
			begin = breakAt = i + 1;
			used = usedAtBreak = 0;
			continue;
		}
		if (i > begin && MayBreakBetween(letters[i - 1], letter)) breakAt = i, usedAtBreak = used;
		// Half a unit of room to spare, so that a box as wide as its text never breaks it.
		if (width > 0 && i > begin && !IsBlank(letter.code) && used + letter.width > width + 0.5f) {
			if (breakAt == begin) breakAt = i, usedAtBreak = used; // a word longer than the line
			finish(breakAt, false);
			begin = breakAt;
			used -= usedAtBreak;
			usedAtBreak = 0;
		}
		used += letter.width;
	}
	finish(letters.size(), true);
	return lines;
}

} // namespace

TextLayout LayOut(std::string_view text, const TextStyle &style, Vec2 box) {
	const Font &font = style.font ? *style.font : *Fonts::Standard();
	TextLayout layout;
	layout.letters = ReadLetters(text, style, font);
	auto &letters = layout.letters;
	auto lines = BreakLines(letters, style.size, style.wrap ? box.x : 0);

	auto heightOf = [&](const Line &line, size_t index) {
		return line.size * LineHeight * (index ? style.lineGap : 1);
	};
	if (style.cutBottom) {
		float height = 0;
		size_t fitting = 0;
		while (fitting < lines.size() && (height += heightOf(lines[fitting], fitting)) <= box.y + 0.5f) fitting++;
		lines.resize(fitting);
	}
	KeepCompany(letters, lines, style.size);
	for (size_t i = 0; i < lines.size(); i++) {
		layout.size.x = std::max(layout.size.x, lines[i].width);
		layout.size.y += heightOf(lines[i], i);
	}
	layout.lines = int(lines.size());

	int column = int(style.align) % 3, row = int(style.align) / 3;
	float y = -(box.y - layout.size.y) * (row * 0.5f); // of the line's top
	size_t kept = 0;
	for (size_t i = 0; i < lines.size(); i++) {
		const Line &line = lines[i];
		float height = heightOf(line, i), baseline = y - height + (LineHeight - Baseline) * line.size;
		float x = (box.x - line.width) * (column * 0.5f), gap = 0;
		if (style.justify && line.end - line.begin > 1 && (line.last ? lines.size() == 1 : true)) {
			gap = (box.x - line.width) / float(line.end - line.begin - 1);
			x = 0;
		}
		float left = x;
		for (size_t k = line.begin; k < line.end; k++) {
			auto letter = letters[k];
			letter.place = {x, baseline};
			x += letter.width + gap;
			layout.visible++;
			if (!IsBlank(letter.code) && letter.code != 0xA0) letters[kept++] = letter;
		}
		if (style.underline && line.width > 0) {
			float width = gap > 0 ? x - gap - left : line.width;
			layout.underlines.push_back({left, baseline - line.size * 0.16f, width, std::max(1.0f, line.size * 0.06f)});
		}
		y -= height;
	}
	letters.resize(kept);
	return layout;
}

std::string FirstCharacters(std::string_view text, int count) {
	size_t at = 0;
	while (count > 0 && at < text.size()) {
		auto tag = text[at] == '<' ? ReadTag(text, at) : std::nullopt;
		if (!tag && text[at] != '\n') count--;
		at = tag ? tag->end : ReadCharacter(*Fonts::Standard(), text, at).end;
	}
	return std::string(text.substr(0, at));
}

float MeasureWidth(std::string_view text, const TextStyle &style) {
	const Font &font = style.font ? *style.font : *Fonts::Standard();
	float width = 0;
	for (const Line &line : BreakLines(ReadLetters(text, style, font), style.size, 0))
		width = std::max(width, line.width);
	return width;
}

float MeasureHeight(std::string_view text, const TextStyle &style, float width) {
	return LayOut(text, style, {width, 0}).size.y;
}
