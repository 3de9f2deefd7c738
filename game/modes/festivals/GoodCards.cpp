/*
 * Fills the card of a holiday good and carries out its button. ShowGood and Buy both look the good
 * up as a Purchase and do nothing if there is none. The page passes in how many are left, and that
 * number decides between price, button and sold-out label. Buy then takes one of three ways: a
 * question before paid goods, a request to the service for free diamonds, or taking other free
 * goods at once.
 */
#include "game/modes/festivals/GoodCards.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/modes/festivals/BuyGoodPanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "tables/holiday_mall.h"

#include <algorithm>

static std::string LimitText(const CSV::holiday_mall &row, int left) {
	enum { Unlimited = 2375, Limited, ForTheAccount };
	if (left < 0) return Word(Unlimited);
	// The kinds of limit have texts of their own in the order of LimitType, beginning at 2377:
	// kind 1 has 2378. Kinds outside that range get the general text, 2376.
	bool hasOwnText = row.limit_type() >= LimitType::ByAccount && row.limit_type() <= LimitType::ByDay;
	return Format(Word(hasOwnText ? ForTheAccount + row.limit_type() : int(Limited)), left);
}

void GoodCards::ShowGood(const NodeRef &entry, const CSV::holiday_mall &row, int left, std::function<void()> buy) {
	constexpr int Slots = 3;
	auto purchase = Purchase::Of(ShopType::HolidayMall, row.id());
	auto goods = Goods::Find(ShopType::HolidayMall, row.id());
	if (!purchase || !goods) return;
	// A sold-out good shows neither its old price nor a discount. A left of -1 is not 0, so goods
	// without a limit keep theirs.
	bool isCheaper = row.price_before() > row.price() && left != 0;
	Put(entry, "Name", purchase->name);
	Put(entry, "Icon", LoadSprite::GetHolidyMallPicRes(row.res()));
	Put(entry, "Limit", left == 0 ? "" : LimitText(row, left));
	bool isFree = purchase->Total() == 0;
	PutPrice(entry, *purchase);
	entry->At("Price")->Show(!isFree || left != 0);
	PutBefore(entry, purchase->priceType, isCheaper ? row.price_before() : 0);
	PutLabel(entry, "Discount", isCheaper && goods->hasDiscount ? goods->discount : "");
	PutLabel(entry, "SoldOut", left == 0 ? Word(isFree ? Words::Claimed : Words::SoldOut) : "");
	entry->At("Buy")->Show(left != 0);
	Put(entry, "Buy/Text", Word(isFree ? Words::Claim : Words::Buy));
	entry->At("Buy/RedPoint")->Show(isFree);
	entry->Find<Button>("Buy")->click.Set(std::move(buy));
	// Hidden for every card; a page with a gift to choose has to show it after this call.
	entry->At("Items/Gift")->Show(false);
	for (int i = 0; i < Slots; i++) {
		NodeRef slot = entry->At("Items")->At(AsText(i + 1));
		// A card has three places. Blank types and places beyond the list are hidden, and items
		// after the third are not shown.
		bool isThere = i < row.item_type().size() && row.item_type()[i] != 0;
		slot->Show(isThere);
		if (isThere) PutItem(slot, row.item_type()[i], row.item_id()[i], row.item_quantity()[i]);
	}
}

static Records<PropInfo> ContentsOf(const CSV::holiday_mall &row) {
	Records<PropInfo> contents;
	for (auto [type, id, count] : Costs::Of(row.item_type(), row.item_id(), row.item_quantity()))
		if (auto item = type ? PropModule::CreatProp(type, id, count) : nullptr) contents.push_back(item);
	return contents;
}

void GoodCards::Buy(const CSV::holiday_mall &row, int left, const std::shared_ptr<PropInfo> &gift) {
	auto purchase = Purchase::Of(ShopType::HolidayMall, row.id());
	if (!purchase) return;
	// Only 0 is sold out; -1 stands for no limit and goes on.
	if (left == 0) return Toast(Words::BoughtAll);
	if (row.price() != 0) {
		Records<PropInfo> contents = ContentsOf(row);
		if (gift) contents.insert(contents.begin(), gift);
		// The question opens only if the funds suffice; otherwise the empty Ref ends it here.
		if (auto question = purchase->CheckFunds() ? Open<BuyGoodPanel>() : Ref<BuyGoodPanel>())
			question->Init(*purchase, contents);
	} else if (std::ranges::any_of(row.item_type(), [](int type) { return type == PropType::Diamond; })) {
		// Free diamonds are requested from the service under a loading panel, and do not go
		// through Pay as other free goods do.
		Open<LoadingPanel>();
		ServicesDataMethod::GetFreeProductIDiamonds(ShopType::HolidayMall, row.id());
	} else {
		purchase->Pay();
	}
}
