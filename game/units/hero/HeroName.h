#pragma once

#include <string>

struct HeroInfo;

/// What the hero is called: as the player has named him, or as long as he has not, by his role's name.
std::string HeroName(const HeroInfo &hero);
