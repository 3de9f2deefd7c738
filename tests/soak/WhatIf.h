#pragma once

#include "engine/base/Geometry.h"

#include <functional>
#include <string>
#include <vector>

/// What would come of some taps: it is tried in a copy of the whole program, and the game itself goes on as if nothing
/// had been. Only for a program with a single thread, as it is without a service after WorkAtOnce().
namespace WhatIf {

bool CanTry();
/// What the copy answers; "?" when it broke off.
std::string InCopy(const std::function<std::string()> &question);
/// Somebody taps there twice in a moment. What he owns must then have changed as by one tap or by two patient ones.
std::vector<std::string> TappedTwice(Vec2 spot);
/// Two fingers tap in the same moment. That must be as good as one after the other.
std::vector<std::string> TappedTogether(Vec2 one, Vec2 other);

} // namespace WhatIf
