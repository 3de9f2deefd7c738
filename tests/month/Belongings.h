#pragma once

#include "game/items/Items.h"

#include <map>
#include <string>

/// What a player owns of everything that he can be given. Of two moments it tells what came in between.
class Belongings {
public:
	static Belongings Now();

	void operator+=(const Belongings &other);
	Belongings operator-(const Belongings &before) const;

	/// In gold, about: what it sells for, or what it would cost in diamonds.
	int Worth() const;
	/// The most valuable of it, such as "Bandage 12, Rope 3".
	std::string Best(size_t kinds) const;

private:
	void Add(ItemKind item, int count) { counts[{item.type, item.id}] += count; }

	std::map<std::pair<int, int>, int> counts; ///< by type and id
};
