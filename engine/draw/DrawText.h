#pragma once

#include "engine/draw/Bitmap.h"
#include "engine/draw/TextLayout.h"

/// Sets a text into a box of a bitmap (pixels, y down).
void DrawText(Bitmap &bitmap, std::string_view text, const TextStyle &style, Rect box);
