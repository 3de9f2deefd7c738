#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct Sprite;

/// Every good is known by two numbers: the shop type, which selects the table, and its row there.
namespace ShopType {
enum : int {
	FirstPay = 1,
	Function, ///< rights, roles and the like
	VIP,      ///< the card; its name and price are those of row 1300
	Diamond,  ///< the diamond shop
	Appearance,
	Recharge, ///< diamonds for money
	LimitTime,
	GiftPack,
	Package,
	Holiday,
	SmallMall,
	HolidayMall,
	Recommended,
	MonthCard,
	Chest, ///< of the limited store
	BlindBox,
};
}

/// Against what the purchases of goods with a limit are counted.
namespace LimitType {
enum : int { None = -1, ByAccount, ByGame, ByDay, ByWeek };
}

/// One good, as its table tells it, whichever table that is. Texts hold all languages.
struct Goods {
	/// An item inside, or another good that comes with it.
	struct Part {
		int type = 0, id = 0, count = 0;
		int mallType = 0, mallID = 0;
	};

	static constexpr int WelcomePack = 1009; ///< function goods that every game gets anew
	static constexpr int SoldOnce = 1;       ///< a kind of the offers for a limited time

	int type = 0, id = 0;
	std::string_view name, desc;
	int price = 0;
	int priceType = 0;        ///< 0 money, 1 diamonds, 2 gold, 3 an item, 4 an advert; -1 free
	std::string before;       ///< the price that it had
	std::string discount;     ///< a label, in the player's language
	bool hasDiscount = false; ///< the label is shown
	int limit = 0;            ///< how many can be bought
	int limitType = 0;        ///< a LimitType
	int kind = 0;             ///< a division of its table
	int art = 0;              ///< number of its picture; 0 for none
	int drop = 0;             ///< row of drop_def with what is inside, or
	std::vector<Part> parts;  ///< just that

	/// Nothing for a good that does not exist, which is logged.
	static std::optional<Goods> Find(int type, int id);
	/// What the stores and the game service call it.
	static std::string ProductKey(int type, int id);
	/// All that may be inside, at most as much of it as there can be.
	std::vector<Part> Contents() const;
	/// The picture that was drawn for it; null when there is none.
	const Sprite *Picture() const;
};
