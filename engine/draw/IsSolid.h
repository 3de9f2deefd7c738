#pragma once

#include "engine/draw/Bitmap.h"

/// Whether no pixel lets through what lies below.
bool IsSolid(const Bitmap &picture);
