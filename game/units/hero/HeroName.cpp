/*
 * Finds the name to show for a hero, and translates a given name when it consists of a known word
 * and a number.
 */
#include "game/units/hero/HeroName.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/units/HeroInfo.h"
#include "tables/role_def.h"
#include "tables/word_stock.h"

#include <algorithm>

std::string HeroName(const HeroInfo &hero) {
	if (!hero.nickName.empty()) return NameInLanguage(hero.nickName);
	auto *role = CSV::role_def::Find(hero.ID);
	return role ? DescFormat::GetDesc(role->role_name()) : "";
}

/// The service has made it of a word and a number.
std::string NameInLanguage(std::string_view name) {
	constexpr int Castaway = 18640; // a text
	auto *row = CSV::word_stock::Find(Castaway);
	// Where the final digits begin: 4 for "Word12", the full length without digits, and 0 for
	// digits alone, because npos + 1 wraps around.
	size_t word = name.find_last_not_of("0123456789") + 1;
	bool isGiven = row && word < name.size() && std::ranges::count(Split(row->desc(), "#"), name.substr(0, word));
	return isGiven ? Word(Castaway) + std::string(name.substr(word)) : std::string(name);
}
