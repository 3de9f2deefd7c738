#pragma once

#include <string>
#include <string_view>

struct HeroInfo;

/// What the hero is called: as the player has named him, or as long as he has not, by his role's name.
std::string HeroName(const HeroInfo &hero);

/// The name of a player in the present language, as long as it is the one that everybody has before he chooses his own.
std::string NameInLanguage(std::string_view name);
