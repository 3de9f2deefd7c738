#pragma once

#include "engine/draw/Bitmap.h"

#include <string_view>

/// A typeface with the colour emoji as its fallback. Fonts live as long as the program.
struct Font;

namespace Fonts {
/// The font under a resource path ("Font/fzcy"); the standard one when there is none, which is logged once.
const Font *Get(std::string_view path);
const Font *Standard();
} // namespace Fonts

/// One visible character of a text: mostly a single code, for emoji often several that make one picture.
struct Character {
	char32_t code = 0;  ///< the first code; 0 at the end of the text
	uint32_t shape = 0; ///< what the font draws for it
	bool emoji = false; ///< brings its own colours
	size_t end = 0;     ///< where the next one begins, in bytes
};
/// The character that begins at that byte.
Character ReadCharacter(const Font &font, std::string_view text, size_t at);

/// How far a shape moves the pen, for letters of size 1.
float Advance(const Font &font, uint32_t shape);

/// A shape's pixels at one size: white, or in its own colours, with the distance of its upper left corner
/// from the pen on the baseline (y up).
struct Glyph {
	Bitmap bitmap;
	int left = 0, top = 0;
};
/// `outline` widens the shape by so many pixels on all sides.
Glyph DrawGlyph(const Font &font, uint32_t shape, int pixels, int outline);
