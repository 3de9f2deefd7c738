#pragma once

#include "engine/base/Geometry.h"

#include <string>
#include <string_view>
#include <vector>

struct Font;

enum class Align {
	UpperLeft,
	UpperCenter,
	UpperRight,
	MiddleLeft,
	MiddleCenter,
	MiddleRight,
	LowerLeft,
	LowerCenter,
	LowerRight
};

/// How a text is set.
struct TextStyle {
	const Font *font = nullptr; ///< none: the standard font
	float size = 24;            ///< height of a Chinese character in canvas units
	Color color;
	Align align = Align::MiddleCenter;
	float lineGap = 1;      ///< factor on the distance between lines
	bool wrap = true;       ///< break lines at the width of the box
	bool cutBottom = false; ///< leave out lines that pass the bottom of the box
	bool justify = false;   ///< spread the characters of a line over the whole width
	bool underline = false;
	float outline = 0; ///< width of a dark edge around the letters, for texts over pictures
	Color outlineColor{0, 0, 0, 0.8f};
	float letterGap = 0;

	bool operator==(const TextStyle &) const = default;
};

/// A text broken into lines and placed letters. Tags colour it or change its size:
/// "<color=#ab0e0e>12</color>", "<Color=#FFFFFF00>", "<size=5> </size>".
struct TextLayout {
	struct Letter {
		char32_t code;  ///< the first code of the character
		uint32_t shape; ///< what the font draws for it
		Vec2 place;     ///< pen on the baseline, from the box's upper left corner, y up
		float size, width;
		Color color;
		bool emoji; ///< brings its own colours
	};
	std::vector<Letter> letters;
	std::vector<Rect> underlines; ///< from the box's upper left corner, y up
	Vec2 size;                    ///< of the whole text
	int visible = 0;              ///< characters that found a place, tags not counted
	int lines = 0;
};

/// Sets a text into a box of that size (a width of 0 never wraps).
TextLayout LayOut(std::string_view text, const TextStyle &style, Vec2 box);
/// The beginning of a text with so many visible characters, and the tags between them.
std::string FirstCharacters(std::string_view text, int count);
/// The width it would take without wrapping.
float MeasureWidth(std::string_view text, const TextStyle &style);
/// The height it would take when wrapped at that width.
float MeasureHeight(std::string_view text, const TextStyle &style, float width);
