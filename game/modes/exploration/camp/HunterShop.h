#pragma once

#include "game/items/costs/Costs.h"

#include <vector>

namespace CSV {
class part_respond_event_def;
class part_respond_exchange_normal;
} // namespace CSV

namespace NewMap_2 {

/// What a hunter on an exploration map exchanges. He has two shops: one takes and gives what the hero carries there,
/// and counts for the visit; the other takes from his backpack at home, and counts for good.
class HunterShop {
public:
	using Offer = CSV::part_respond_exchange_normal;

	/// The hunter is a widget.
	HunterShop(int mapID, int widgetID, OperationPlace place) : mapID(mapID), widgetID(widgetID), place(place) {}

	/// 0 when he has no such shop.
	int ShopID() const;
	std::vector<const Offer *> Offers() const;
	/// How often it can still be had.
	int Left(const Offer &offer) const;
	Costs Price(const Offer &offer, int count) const;
	/// Whether it goes home from the field; else that is only told of the other shop.
	bool GoesHome(const Offer &offer) const;
	/// Tells the player what came of it.
	void Exchange(const Offer &offer, int count) const;

private:
	int &Bought(const Offer &offer) const;

	int mapID, widgetID;
	OperationPlace place;
};

} // namespace NewMap_2
