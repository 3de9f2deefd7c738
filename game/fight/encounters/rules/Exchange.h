#pragma once

#include <string>
#include <string_view>

/// One blow of a fight on a map, or none.
struct Blow {
	bool lands = false, isCritical = false;
	int damage = 0;

	bool operator==(const Blow &) const = default;
	/// As a strike back is reported.
	std::string Text() const;
};

/// All that comes of one action: the attack, perhaps a second blow, and an answer to each.
struct Exchange {
	int attacker = 0, defender = 0; ///< see EventUnit
	Blow hit, back, second, secondBack;

	bool operator==(const Exchange &) const = default;
	/// Fourteen fields such as "攻击伤害=37" between bars. They are read by their places, not by their names.
	std::string Text() const;
	static Exchange Read(std::string_view text);
};
