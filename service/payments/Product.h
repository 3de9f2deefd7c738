#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Service {

/// Goods that are sold for money, as their tables tell them.
struct Product {
	int shopType = 0, shopID = 0;
	int price = 0;             ///< in whole units of money
	bool isLasting = false;    ///< the account owns it for good, and every login says so
	int64_t diamonds = 0;      ///< that lie in it
	int64_t firstDiamonds = 0; ///< in their place, when it is bought for the first time

	/// Other goods in it.
	struct Inner {
		std::string productID;
		int count = 0; ///< 0 for those that only count as bought with it
	};
	std::vector<Inner> inside;

	std::string ID() const;
	/// Whatever they cost, for goods inside others.
	static std::optional<Product> Read(std::string_view productID);
	/// By its id, "Keldmoor_6_1_Game". Nothing for goods that do not exist or cost no money.
	static std::optional<Product> Find(std::string_view productID);
};

} // namespace Service
