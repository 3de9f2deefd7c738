#pragma once

#include <string>

namespace ItemDetails {

/// All there is to know of something that is for sale: its description, and what it does in numbers.
std::string Of(int type, int id);

/// What it does, where its description does not tell; nothing for most things.
std::string EffectOf(int type, int id);

/// "Choose one: Axe, Pickaxe 2★", or what a chest may hold that can be sold or put together from fragments; nothing for
/// other things.
std::string InsideOf(int type, int id);

} // namespace ItemDetails
