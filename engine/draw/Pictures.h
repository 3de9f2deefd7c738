#pragma once

#include "engine/draw/Sprite.h"

#include <string_view>
#include <vector>

/// All pictures that the game is shipped with, by resource path without ending.
namespace Pictures {

/// None when there is no such picture.
const Sprite *Find(std::string_view path);
/// The same for one that has a file or a line of its own. Names that stand for many, such as "Weather_*", do not count.
const Sprite *FindOwn(std::string_view path);
/// The same, with a readable placeholder in place of a missing one, which is logged once.
const Sprite *Get(std::string_view path);
/// What stands for a missing picture: a coloured tile with the last part of its name.
const Sprite *Placeholder(std::string_view path);
/// All pictures whose path begins with the folder's, in the order of their names.
std::vector<const Sprite *> Folder(std::string_view folder);
/// A sprite over pixels made by the program.
std::shared_ptr<const Sprite> Make(std::shared_ptr<Texture> texture, std::string name = {});
/// Gives back the memory of pictures that were not drawn in the last so many frames; they are loaded again when
/// needed. The window does it by itself.
void Trim(int frames = 60);

} // namespace Pictures
