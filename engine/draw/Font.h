#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// A typeface with the colour emoji as its fallback. Fonts live as long as the program.
struct Font;

namespace Fonts {
/// The font under a resource path ("Font/fzcy"); the standard one when there is none, which is logged once.
const Font *Get(std::string_view path);
const Font *Standard();
} // namespace Fonts

enum class Align { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight };

/// How a text is set.
struct TextStyle {
	const Font *font = nullptr; ///< none: the standard font
	float size = 24;            ///< height of a line's letters in canvas units
	Color color;
	Align align = Align::MiddleCenter;
	float lineGap = 1;          ///< factor on the distance between lines
	bool wrap = true;           ///< break lines at the width of the box
	bool cutBottom = false;     ///< leave out lines that pass the bottom of the box
	bool justify = false, underline = false;
	float outline = 0;          ///< width of a dark edge around the letters, for texts over pictures
	Color outlineColor{0, 0, 0, 0.8f};
	float letterGap = 0;

	bool operator==(const TextStyle &) const = default;
};

/// A text broken into lines and placed glyphs. Tags colour it or change its size:
/// "<color=#ab0e0e>12</color>", "<Color=#FFFFFF00>", "<size=5> </size>".
struct TextLayout {
	struct Glyph {
		char32_t code;      ///< the first code of the cluster
		uint32_t image;     ///< the font's own number for the drawn shape
		Vec2 place;         ///< lower left, from the box's upper left corner
		float size;
		Color color;
		bool colored;       ///< an emoji, which brings its own colours
	};
	std::vector<Glyph> glyphs;
	std::vector<Rect> underlines;
	Vec2 size;              ///< of what is visible
	int visible = 0;        ///< characters that found a place, tags not counted
	int lines = 0;
};

/// Sets a text into a box of that size (a width of 0 never wraps).
TextLayout LayOut(std::string_view text, const TextStyle &style, Vec2 box);
/// The width it would take in one line.
float MeasureWidth(std::string_view text, const TextStyle &style);
/// The height it would take when wrapped at that width.
float MeasureHeight(std::string_view text, const TextStyle &style, float width);
