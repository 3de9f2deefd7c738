#pragma once

#include "engine/draw/Bitmap.h"

/// How the game's pictures lie on the disk: ready to be drawn, and unpacked five times as fast as a PNG file.
namespace PackedPicture {

constexpr std::string_view Ending = ".picture";
constexpr size_t HeadLength = 12;

/// Nothing when it is too large.
std::string Pack(Bitmap picture);
/// Width and height that the first bytes of a file tell; nothing when it is none.
std::optional<std::pair<int, int>> SizeOf(std::string_view head);
/// Nothing when the bytes are no whole picture.
std::optional<Bitmap> Unpack(std::string_view bytes);

} // namespace PackedPicture
