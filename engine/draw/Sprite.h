#pragma once

#include "engine/draw/Texture.h"

/// Widths along the four edges of a picture.
struct Edges {
	float left = 0, right = 0, top = 0, bottom = 0;
	bool operator==(const Edges &) const = default;
	bool Any() const { return left != 0 || right != 0 || top != 0 || bottom != 0; }
};

/// A picture to show: a texture, with the borders that keep their size when it is stretched. Sprites live as
/// long as the program; compare them by address.
struct Sprite {
	std::string name; ///< the path it was asked for by, such as "ImagePref/Commen/Save_1"
	std::shared_ptr<Texture> texture;
	Edges border;            ///< kept when the picture is stretched, in units
	Edges outside;           ///< what reaches over the box it is drawn in, such as a shadow, in units
	float pixelsPerUnit = 1; ///< pictures are packed finer than the canvas shows them

	/// The last part of the path. Screens that show a row of frames find the next one by it.
	std::string_view OwnName() const { return std::string_view(name).substr(name.rfind('/') + 1); }
	/// In canvas units, without what reaches outside.
	Vec2 Size() const {
		return {texture->Width() / pixelsPerUnit - outside.left - outside.right,
		        texture->Height() / pixelsPerUnit - outside.top - outside.bottom};
	}
};
