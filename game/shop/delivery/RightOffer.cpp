#include "game/shop/delivery/RightOffer.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/ui/LoadPanel.h"
#include "tables/system_mall_function_def.h"

COMPONENT_NAME(RightOffer)

namespace {
enum Texts { PriceIs = 422, ToTheShop = 464, GotIt = 482 };
}

bool RightOffer::IsBought(int right) { return PurchaseDropModule::GetBuyNum(ShopType::Function, right) >= 1; }

void RightOffer::OpenMall(int shelf) {
	if (auto mall = Open<ShopPanel>()) mall->Init(ShopPanel::Functions, shelf, 0);
}

void RightOffer::OpenCardPage() {
	if (auto mall = Open<ShopPanel>()) mall->Init(ShopPanel::Offers, ShopPanel::Card, 0);
}

void RightOffer::Created() {
	for (const char *button : {"True", "Ret", "GoShop"}) OnClick(button, [this] { node->Show(false); });
	OnClick("GoShop", [this] { OpenMall(shownShelf); });
}

void RightOffer::Offer(int title, int right, int shelf) {
	auto *row = CSV::system_mall_function_def::Get(right);
	if (!row) return;
	shownShelf = shelf;
	node->Show(true);
	SetText("Title", Word(title));
	SetText("Name", DescFormat::GetDesc(row->name()));
	SetText("Desc", DescFormat::GetDesc(row->desc()));
	SetText("Prices", Word(PriceIs) + AsText(row->price()));
	SetText("True/Text", Word(IsBought(right) ? int(GotIt) : Words::Cancel));
	SetText("GoShop/Text", Word(ToTheShop));
	At("GoShop")->Show(!IsBought(right));
}
