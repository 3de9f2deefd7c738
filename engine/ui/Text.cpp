#include "engine/ui/Text.h"

#include "engine/base/Texts.h"
#include "engine/draw/Font.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Node.h"
#include "engine/ui/InputField.h"

#include <algorithm>
#include <cctype>

static bool IsTyped(const Text &widget) {
	for (NodeRef around = widget.node->Parent(); around; around = around->Parent())
		if (around->Get<InputField>()) return true;
	return false;
}

/// Whether there is a Chinese character between two places of a text.
static bool IsChinese(std::string_view text) {
	return std::ranges::any_of(text, [](unsigned char byte) { return byte >= 0xE4 && byte <= 0xE9; });
}

/// A count in brackets stands right behind a name, which suits Chinese. After Latin letters comes a blank, and brackets
/// around Chinese words are as wide as these.
static void SetBrackets(std::string &text) {
	constexpr std::string_view Open = "（", Close = "）";
	for (size_t open = text.find('('); open != text.npos; open = text.find('(', open + 1)) {
		size_t end = open; // of what is read before the bracket, without tags
		while (end > 0 && text[end - 1] == '>' && text.rfind('<', end - 1) != text.npos) end = text.rfind('<', end - 1);
		if (end > 0 && (std::isalpha(static_cast<unsigned char>(text[end - 1])) || text[end - 1] == '.')) {
			text.insert(open++, 1, ' ');
			continue;
		}
		size_t close = text.find(')', open);
		if (close == text.npos || !IsChinese(std::string_view(text).substr(open, close - open))) continue;
		text.replace(close, 1, Close);
		text.replace(open, 1, Open);
		if (open > 0 && text[open - 1] == ' ') text.erase(open - 1, 1);
	}
}

/// A sum of fractions may end in "72.60001". Nobody wants to read that: a number with more than three decimals is shown
/// with two, and a small one with two digits that count. What somebody types stays as it is.
static std::string ToRead(const Text &widget) {
	constexpr size_t Most = 3;
	constexpr char Digits[] = "0123456789";
	std::string text = widget.text;
	for (size_t point = text.find('.'); point != text.npos; point = text.find('.', point + 1)) {
		size_t begin = text.find_last_not_of(Digits, point - (point > 0)) + 1;
		size_t end = std::min(text.find_first_not_of(Digits, point + 1), text.size());
		char before = begin > 0 ? text[begin - 1] : ' '; // a letter in a name such as "Pi3.14159"
		bool isNumber = begin < point && before != '.' && !std::isalpha(static_cast<unsigned char>(before)) &&
		                (end == text.size() || text[end] != '.');
		if (!isNumber || end - point - 1 <= Most) continue;
		if (IsTyped(widget)) return text;
		double value = ReadDouble(text.substr(begin, end - begin)).value_or(0);
		int decimals = 2;
		for (double small = value; small > 0 && small < 0.1; small *= 10) decimals++;
		std::string shown = Fixed(value, decimals);
		shown.erase(shown.find_last_not_of('0') + 1);
		if (shown.ends_with('.')) shown.pop_back();
		text.replace(begin, end - begin, shown);
		point = begin + shown.size() - 1;
	}
	if (text.find('(') != text.npos && !IsTyped(widget)) SetBrackets(text);
	return text;
}

/// Half a unit more does not show.
static bool Inside(const TextLayout &text, Vec2 box) {
	return text.size.x <= box.x + 0.5f && text.size.y <= box.y + 0.5f;
}

TextStyle Text::Style() const {
	TextStyle style;
	style.font = font;
	style.size = size;
	style.color = color;
	style.align = align;
	style.lineGap = lineGap;
	style.wrap = wrap;
	style.cutBottom = cutBottom;
	style.justify = justify;
	style.underline = underline;
	style.outline = outline;
	style.letterGap = letterGap;
	return style;
}

bool Text::Measured::Fits(const Text &now, const TextStyle &nowStyle, float width) const {
	return forWidth == width && style == nowStyle && text == now.text;
}

float Text::PreferredWidth() const {
	TextStyle style = Style();
	// Rounded up, so that a box of that width never breaks the line.
	if (!width.Fits(*this, style, 0)) width = {text, style, 0, std::ceil(MeasureWidth(ToRead(*this), style) + 0.01f)};
	return width.size;
}

float Text::NaturalHeight(float boxWidth) {
	TextStyle style = Style();
	if (!height.Fits(*this, style, boxWidth))
		height = {text, style, boxWidth, MeasureHeight(ToRead(*this), style, boxWidth)};
	return height.size;
}

float Text::PreferredHeight() const { return const_cast<Text *>(this)->NaturalHeight(node->Size().x); }


const TextLayout &Text::Laid() const {
	Vec2 box = node->Size();
	TextStyle style = Style();
	if (box != laidBox || least != laidLeast || !laidFor.Fits(*this, style, box.x)) {
		laidFor = {text, style, box.x, 0};
		laidBox = box;
		laidLeast = least;
		std::string shown = ToRead(*this);
		laid = LayOut(shown, style, box);
		while (least > 0 && style.size > least && !Inside(laid, box)) {
			style.size = std::max(least, style.size - 1);
			laid = LayOut(shown, style, box);
		}
	}
	return laid;
}

bool Text::Fits() const { return Inside(Laid(), node->Size()); }

bool Text::Covers(Vec2 point) { return hit && node->Box().Contains(point); }

void Text::Draw(Painter &painter, const Matrix &place) {
	if (!text.empty()) painter.Text(Laid(), place, node->Box(), {}, Style());
}

bool FromText(std::string_view text, const Font *&value) {
	value = Fonts::Get(text);
	return true;
}

bool FromText(std::string_view text, Align &value) {
	int across = 1, down = 1; // columns and rows of the nine places
	for (const std::string &word : Split(text, " ")) {
		if (word == "left")
			across = 0;
		else if (word == "right")
			across = 2;
		else if (word == "top")
			down = 0;
		else if (word == "bottom")
			down = 2;
		else if (word != "center")
			return false;
	}
	value = Align(down * 3 + across);
	return true;
}

Vec2 ToFactors(Align align) { return {int(align) % 3 / 2.0f, 1 - int(align) / 3 / 2.0f}; }
