#pragma once

#include "game/shop/Goods.h"

/// A place in the mall, as ShopPanel::Init takes it. Page 0 means that it is not sold there.
struct MallPlace {
	int page = 0, tab = 0;
};

/// What a shop type means for its goods: one row for each type, in ShopTypes.cpp. Whatever asks has no list of types.
struct ShopTypeRow {
	/// A question about one of the goods. A row that does not name a rule says no.
	struct Rule {
		using Function = bool (*)(int type, int id);
		constexpr Rule(Function says = nullptr) : says(says) {}
		bool operator()(int type, int id) const { return says && says(type, id); }
		Function says;
	};

	int type = 0;
	std::optional<Goods> (*find)(int id) = nullptr;
	std::string_view answers; ///< the requests of ShopModule::GetShopInfo that it knows
	const Sprite *(*picture)(const Goods &) = nullptr;
	MallPlace (*place)(int id) = nullptr;
	bool (*holds)(int id, int innerType, int innerID) = nullptr; ///< whether other goods come with them

	// How often they are bought
	Rule lasts;                              ///< bought once, for good
	Rule isSoldOut;                          ///< the account or the game can have no more of them
	Rule countsPerGame;                      ///< the present game counts its purchases, not the account
	Rule isRepeated;                         ///< the player has them already, when a pack brings them again
	int (*offered)(const Goods &) = nullptr; ///< how many an offer sells, -1 for any number; one if not named

	// How they are delivered
	void (*grant)(const Goods &, int count) = nullptr;
	Rule reachesEveryGame; ///< entering a game brings their items, once the account has them
	Rule isTakenBack;      ///< after a refund, when the game service does not list them any more

	/// An empty row for a type that does not exist.
	static const ShopTypeRow &Of(int type);
};
