#include "engine/ui/Text.h"

#include "engine/base/Texts.h"
#include "engine/draw/Font.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Node.h"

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
	if (!width.Fits(*this, style, 0)) width = {text, style, 0, std::ceil(MeasureWidth(text, style) + 0.01f)};
	return width.size;
}

float Text::NaturalHeight(float boxWidth) {
	TextStyle style = Style();
	if (!height.Fits(*this, style, boxWidth)) height = {text, style, boxWidth, MeasureHeight(text, style, boxWidth)};
	return height.size;
}

float Text::PreferredHeight() const { return const_cast<Text *>(this)->NaturalHeight(node->Size().x); }

int Text::VisibleChars() const { return Laid().visible; }

const TextLayout &Text::Laid() const {
	Vec2 box = node->Size();
	TextStyle style = Style();
	if (box != laidBox || least != laidLeast || !laidFor.Fits(*this, style, box.x)) {
		laidFor = {text, style, box.x, 0};
		laidBox = box;
		laidLeast = least;
		laid = LayOut(text, style, box);
		while (least > 0 && style.size > least && !Inside(laid, box)) {
			style.size = std::max(least, style.size - 1);
			laid = LayOut(text, style, box);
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
