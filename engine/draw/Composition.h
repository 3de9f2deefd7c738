#pragma once

#include "engine/draw/Bitmap.h"

#include <string>
#include <string_view>
#include <vector>

/// A picture put together from other pictures and words, as a line of text says it:
/// "Theme/Portrait + Person/1 78% 0,1". docs/pictures.md tells the whole language.
struct Composition {
	struct Layer {
		std::string what; ///< an emoji, a word in quotes or the path of a picture
		Vec2 size{1, 1};  ///< share of the picture's width and height
		Vec2 offset;      ///< from the middle, as a share of width and height, y up
		float turn = 0;   ///< degrees to the left
		float hue = 0;    ///< degrees by which colours move on from red to yellow, green and blue
		Color tint;
		bool flip = false; ///< left and right
		bool flat = false; ///< only the outline, filled with the tint
		bool grey = false;
		bool shadow = false; ///< throws one downwards

		/// Whether it shows another picture or a word over the whole and without any change.
		bool IsPlain() const {
			return size == Vec2{1, 1} && offset == Vec2{} && turn == 0 && hue == 0 && tint == Color() && !flip &&
			       !flat && !grey && !shadow;
		}
	};
	Vec2 size{64, 64}; ///< in units
	float pixelsPerUnit = 2;
	std::string same;          ///< instead of all that: the path of another picture, taken as it is
	std::vector<Layer> layers; ///< back to front

	/// Reads layers parted by " + ". False when there is something it doesn't know; `error` then says what.
	bool Read(std::string_view text, std::string &error);
	/// Puts these layers into the place of the layer "*", as one group with its size, place and colour.
	Composition With(const std::vector<Layer> &layers) const;
	Bitmap Draw() const;
};
