/*
 * Lists the packs on sale as rows, and builds the whole list anew at the first frame, when the
 * date changes and after a delivery. A tap on a row's button asks through NoviceBenefitPushPanel,
 * and the answer notes the pack in BuyShopinfo. When goods of that type and id are delivered,
 * PurchaseSuccess reports them as bought here before the rows are rebuilt.
 */
#include "game/shop/offers/NoviceBenefitShopPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/save/GameInfoData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/NoviceBenefitPushPanel.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/shop/offers/selling/Selling.h"
#include "game/ui/LoadPanel.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/novice_benefits_def.h"

#include <set>
#include <utility>

COMPONENT_NAME(NoviceBenefitShopPanel)

namespace {

enum { PriceIs = 422, InStock = 1249, Yours = 6304 };
constexpr const char *PackRow = "Viewport/Content/Pack";

} // namespace

void NoviceBenefitShopPanel::FirstFrame() {
	InitProps();
	GameInfoData::Me->noviceBenefit->IsShowRedPoint = false;
	OnClick("Ret", [] { LoadPanel::ClosePanel("NoviceBenefitShopPanel"); });
	PurchaseDropModule::delivered->Add(*this, [this](int type, int id) { PurchaseSuccess(type, id); });
	UpdateChains::dateChanged->Add(*this, [this] { InitProps(); }); // some are sold a few times a day
	TalkingDataMoudle::GameMonitorByKeyValuePair("新手礼包", "新手福利点击次数", "*");
}

void NoviceBenefitShopPanel::InitProps() {
	ItemCells::Clear(At(PackRow));
	std::set<std::pair<int, int>> listed; // several occasions can have come to the same goods
	for (auto &pack : GameInfoData::Me->noviceBenefit->NoviceBenefitShops) {
		auto *row = CSV::novice_benefits_def::Find(pack->NoviceBenefitTabID);
		if (!pack->IsShowAtShop || !row || row->display_or_not() != 0) continue;
		auto shown = pack->OnShow();
		// emplace refuses a type and id that the set holds already, so the first pack with those
		// goods gets the row and later ones are passed over.
		if (listed.emplace(shown->ShopType, shown->ShopID).second) AddRow(shown);
	}
}

void NoviceBenefitShopPanel::AddRow(NoviceBenefit::Pack pack) {
	auto goods = Goods::Find(pack->ShopType, pack->ShopID);
	if (!goods) return;
	NodeRef row = ItemCells::Add(At(PackRow), AsText(pack->NoviceBenefitTabID));
	int stock = pack->Inventory();
	auto contents = ShopModule::GetShopDrop(goods->type, goods->id);
	row->Find<Text>("Name")->text = ShopModule::GetShopName(goods->type, goods->id);
	// A stock of 0 swaps button and price for the sold-out sign below. A negative stock prints no
	// limit but leaves the goods on sale.
	row->Find<Text>("Limit")->text = stock > 0 ? Format(Word(InStock), stock) : "";
	Selling::ShowPrice(row->Find<Text>("Price"), Word(PriceIs) + Selling::PriceWithUnit(goods->priceType, goods->price),
	                   goods->priceType, goods->price);
	// Goods without a drop list fill no cells, so the table's description tells what they are.
	if (contents.empty())
		row->Find<Text>("Desc")->text =
		    DescFormat::GetDesc(CSV::novice_benefits_def::Get(pack->NoviceBenefitTabID)->desc());
	for (const char *part : {"Buy", "Price"}) row->At(part)->Show(stock != 0);
	row->At("SoldOut")->Show(stock == 0);
	if (goods->type == ShopType::MonthCard) row->Find<Text>("SoldOut")->text = Word(Yours); // until it has run out
	ItemCells::Show(row->At("Viewport/Content/Item"), contents);
	row->Find<Button>("Buy")->click.Set([pack] {
		NoviceBenefitPushPanel::AskToBuy(pack, [pack] {
			// The panel can be closed before the player answers.
			if (Me) Me->BuyShopinfo = pack;
		});
	});
}

void NoviceBenefitShopPanel::PurchaseSuccess(int type, int id) {
	// Deliveries bought elsewhere arrive here too, hence the comparison with the pack noted by the
	// row.
	if (BuyShopinfo && BuyShopinfo->ShopType == type && BuyShopinfo->ShopID == id)
		NoviceBenefitPushPanel::TellBought(*BuyShopinfo, "新手福利礼包购买");
	InitProps();
}
