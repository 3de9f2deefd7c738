#pragma once

#include "engine/draw/Texture.h"

#include <string>

/// A picture to show: a part of a texture, with the borders that keep their size when it is stretched.
/// Sprites live as long as the program; compare them by address.
struct Sprite {
	std::string name; ///< the path it was asked for by, such as "ImagePref/Commen/Save_1"
	std::shared_ptr<Texture> texture;
	Rect part;                                    ///< in pixels of the texture
	float left = 0, right = 0, top = 0, bottom = 0; ///< borders, in pixels of the texture
	float pixelsPerUnit = 1;                      ///< pictures are packed finer than the canvas shows them

	Vec2 Size() const { return {part.w / pixelsPerUnit, part.h / pixelsPerUnit}; }
};

namespace Pictures {

/// The picture under a resource path without ending; none when there is none.
const Sprite *Find(std::string_view path);
/// The same, with a readable placeholder in place of a missing one, which is logged once.
const Sprite *Get(std::string_view path);
/// All pictures whose path begins with the folder's, in the order of their names.
std::vector<const Sprite *> Folder(std::string_view folder);
/// A sprite over pixels made by the program.
std::shared_ptr<const Sprite> Make(std::shared_ptr<Texture> texture, std::string name = {});
/// Gives back memory of pictures that nothing has drawn for a while; they are loaded again when needed.
void Trim();

} // namespace Pictures
