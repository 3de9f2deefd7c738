#pragma once

#include "engine/draw/Bitmap.h"

/// The memory of large pictures. To touch each of its thousands of pages for the first time can take longer than to
/// unpack the picture, so the system is asked for large pages there.
namespace LargePages {

/// For memory that has just been reserved and not been touched yet; little of it is left as it is.
void Ask(void *memory, size_t bytes);
/// A clear picture in such memory.
Bitmap Picture(int width, int height);

} // namespace LargePages
