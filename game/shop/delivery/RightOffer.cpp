/*
 * Fills a small panel with the name, description and price of one right, and leads from there to
 * the mall. Offer notes the right in `shown`, from which the shop button later takes its target.
 * Whether the right is bought comes from the account's purchase records and decides the price
 * text, the button texts and whether the way to the shop is shown.
 */
#include "game/shop/delivery/RightOffer.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/offers/selling/Selling.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "tables/system_mall_function_def.h"

#include <algorithm>
#include <iterator>

COMPONENT_NAME(RightOffer)
SCREEN(RightOffer, .taps = Screen::Free)

namespace {
enum { PriceIs = 422, GotIt = 482, Bought = 6508 };
}

bool RightOffer::IsBought(int right) { return PurchaseDropModule::GetBuyNum(ShopType::Function, right) >= 1; }

std::string RightOffer::PriceOf(int right) {
	auto *row = CSV::system_mall_function_def::Find(right);
	return IsBought(right) ? Word(Bought) : row ? Selling::Money(row->price()) : "";
}

// mall_type counts from 1, so type 2 reads Shelves[1] and gives sub-tab 5. The range is checked
// before the array is read; a right that is missing, not on display or of another type gives 0.
int RightOffer::ShelfOf(int right) {
	static constexpr int Shelves[] = {1, 5, 2, 3, 4}; // by mall_type
	auto *row = CSV::system_mall_function_def::Find(right);
	bool isSold = row && row->is_disp() != 0 && row->mall_type() >= 1 && row->mall_type() <= int(std::size(Shelves));
	return isSold ? Shelves[row->mall_type() - 1] : 0;
}

void RightOffer::OpenMall(int right) {
	// A right without a shelf gives 0, which is raised to 1 so that the mall still opens on a
	// sub-tab.
	if (auto mall = Open<ShopPanel>()) mall->Init(ShopPanel::Functions, std::max(ShelfOf(right), 1), right);
}

void RightOffer::OpenCardPage() {
	if (auto mall = Open<ShopPanel>()) mall->Init(ShopPanel::Offers, ShopPanel::Card, 0);
}

void RightOffer::Created() {
	for (const char *button : {"True", "Ret"}) OnClick(button, [this] { node->Show(false); });
	OnClick("GoShop", [this] {
		node->Show(false);
		OpenMall(shown);
	});
}

void RightOffer::Offer(int title, int right) {
	auto *row = CSV::system_mall_function_def::Get(right);
	if (!row) return;
	shown = right;
	node->Show(true);
	SetText("Title", Word(title));
	SetText("Name", DescFormat::GetDesc(row->name()));
	SetText("Desc", DescFormat::GetDesc(row->desc()));
	// PriceOf gives the word for "bought" in place of a price, so the lead-in is left out then.
	SetText("Prices", (IsBought(right) ? "" : Word(PriceIs)) + PriceOf(right));
	SetText("True/Text", Word(IsBought(right) ? GotIt : Words::Cancel));
	SetText("GoShop/Text", Word(Words::ToTheShop));
	At("GoShop")->Show(!IsBought(right));
}
