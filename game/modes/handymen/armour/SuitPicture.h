#pragma once

#include "engine/draw/Sprite.h"

#include <string>

/// The suit as it is put together now. `view` is "Armor_", or "MainArmor_" for the city.
const Sprite *SuitPicture(const std::string &view);
