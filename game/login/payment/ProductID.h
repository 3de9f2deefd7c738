#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Goods that cost money, as the stores and the game service name them: "Keldmoor_6_1_Game".
struct ProductID {
	int type = 0, id = 0;

	static std::optional<ProductID> Read(std::string_view text);
	std::string Text() const;

	std::string Name() const;
	std::string Description() const; ///< the name where there is none
	int Price() const;               ///< in whole units of money
	/// 1 for goods that last, 0 for those that are used up.
	int Kind() const;
	/// What a first top-up holds beyond the others.
	int ExtraDiamonds() const;
	/// False for goods that last and are the player's already.
	bool CountsAsNewMoney() const;

	bool operator==(const ProductID &) const = default;
};
