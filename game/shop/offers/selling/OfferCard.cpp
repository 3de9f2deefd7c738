/*
 * Puts the data of a recommended pack onto card and cover nodes that the offer screens hand over;
 * it keeps no state of its own. ShowDetail fills a whole card by way of ShowPrices and ShowItems,
 * and ShowItems passes each cell on to ShowGoods. Covers take their pictures and positions from a
 * table row, which CoverOf finds and ShowCover applies through Put.
 */
#include "game/shop/offers/selling/OfferCard.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/offers/RecommendModule.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/shop/offers/selling/Selling.h"
#include "game/ui/LoadPanel.h"
#include "tables/recommend_config_def.h"

namespace {

enum { SoldOut = 2547, Bought = 6508 };
constexpr const char *ItemPattern = "Viewport/Content/Item";

// The picture's name is made of type, id and part, such as "3_12_BG" for type 3 and id 12. If
// there is no such picture, the node keeps the sprite it has, and it is hidden only when it has
// none.
void Put(NodeRef place, const recommendPack &pack, std::string_view part, float x, float y, float scale) {
	auto image = place->Get<Image>();
	if (auto *sprite = LoadSprite::GetRecommendImage(Format("{0}_{1}_{2}", pack.type, pack.id, part))) {
		image->sprite = sprite;
		image->NativeSize();
	}
	place->Show(image->sprite != nullptr);
	place->SetLocalPos({x, y});
	place->scale = {scale, scale, 1};
}

} // namespace

bool OfferCard::IsAtLimit(const recommendPack &pack) {
	// IsPurchaseLimit wants a variable for the number bought, which is not used here.
	int bought = 0;
	return RecommendModule::IsPurchaseLimit(pack, bought);
}

void OfferCard::ShowPrices(NodeRef card, const recommendPack &pack) {
	// The former price appears only when it is higher, as with 6 now and 30 before. Equal prices
	// hide it.
	card->At("OriginPrice")->Show(pack.price < pack.beforPrice);
	card->Find<Text>("OriginPrice")->text = Selling::PriceTag(pack.priceType, pack.beforPrice);
	Selling::ShowPrice(card->Find<Text>("Price"), Selling::PriceTag(pack.priceType, pack.price), pack.priceType,
	                   pack.price);
}

void OfferCard::ShowBuyButton(NodeRef button, const recommendPack &pack, bool isBought) {
	// Having bought this pack goes before its limit in the caption; either of them disables the
	// button.
	button->Find<Text>("Text")->text = Word(isBought ? Bought : IsAtLimit(pack) ? SoldOut : Words::Buy);
	button->Get<Button>()->usable = !isBought && !IsAtLimit(pack);
}

void OfferCard::ShowItems(NodeRef card, const recommendPack &pack) {
	NodeRef pattern = card->At(ItemPattern);
	ItemCells::Clear(pattern);
	for (auto &item : pack.recommendPackUnitList)
		ShowGoods(ItemCells::Add(pattern, item->type, item->id, item->count), *item);
}

void OfferCard::ShowGoods(NodeRef cell, const recommendPackUnit &part) {
	// Plain items keep the cell as ItemCells::Fill made it.
	if (part.mallType < 1) return;
	cell->Find<Text>("Count")->text.clear();
	if (auto *own = RecommendModule::GetSpriteOrNull(part.mallType, part.mallID))
		cell->Find<Image>("Icon")->sprite = own;
	// Takes the place of the item information that Fill has set. Type and id are copied, so the
	// click does not depend on the unit.
	cell->Get<Button>()->click.Set([type = part.mallType, id = part.mallID] {
		if (auto list = Open<ShowRewardPanel>())
			list->Init(ShopModule::GetShopName(type, id), ShopModule::GetShopDrop(type, id), 0, "", nullptr);
	});
}

void OfferCard::ShowDetail(NodeRef card, const recommendPack &pack, int leastCells) {
	card->Find<Text>("Title")->text = ShopModule::GetShopName(pack.type, pack.id);
	card->Find<Text>("Desc")->text = pack.desc;
	card->At("Vip")->Show(pack.type == ShopType::VIP);
	card->At("First")->Show(pack.isFirst);
	auto picture = card->Find<Image>("Image");
	picture->sprite = pack.type == ShopType::VIP ? nullptr : RecommendModule::GetSprite(pack.type, pack.id);
	picture->node->Show(picture->sprite != nullptr);
	ShowPrices(card, pack);
	ShowItems(card, pack);
	// Three items with leastCells at 4 get one empty cell. This must follow ShowItems, which
	// clears the list first. The filler cells are copies of the same template, so the next
	// ShowItems removes them too.
	for (int cell = int(pack.recommendPackUnitList.size()); cell < leastCells; cell++)
		ItemCells::Add(card->At(ItemPattern), "Null")->At("Icon")->Show(false);
}

const CSV::recommend_config_def *OfferCard::CoverOf(const recommendPack &pack) {
	auto *row = CSV::recommend_config_def::Find(pack.id);
	// The search goes by id alone, so a row of another type with the same id has to be turned
	// down.
	return row && row->type() == pack.type ? row : nullptr;
}

void OfferCard::ShowCover(NodeRef cover, const recommendPack &pack, const CSV::recommend_config_def &row) {
	cover->Find<Text>("Title")->text = ShopModule::GetShopName(pack.type, pack.id);
	cover->Find<Text>("Price")->text = Selling::PriceTag(pack.priceType, pack.price);
	Put(cover->At("Image"), pack, "BG", row.bg_x(), row.bg_y(), row.bg_scale());
	Put(cover->At("Into"), pack, "Into", row.into_x(), row.into_y(), row.into_scale());
	Put(cover->At("Ret"), pack, "Ret", row.ret_x(), row.ret_y(), row.ret_scale());
	// A cover can be filled again for another pack. Put would keep the old sprite when a picture
	// is missing, so both extras are emptied and hidden first.
	for (const char *extra : {"Add_1", "Add_2"}) {
		cover->Find<Image>(extra)->sprite = nullptr;
		cover->At(extra)->Show(false);
	}
	// The names of nodes and pictures differ here: node Add_1 shows picture Add_1 for a first
	// purchase and Add_2 otherwise, node Add_2 shows Add_3 or Add_4.
	if (row.is_add_1() == 1)
		Put(cover->At("Add_1"), pack, pack.isFirst ? "Add_1" : "Add_2", row.add_1_x(), row.add_1_y(), 1);
	if (row.is_add_2() == 1)
		Put(cover->At("Add_2"), pack, pack.isFirst ? "Add_3" : "Add_4", row.add_2_x(), row.add_2_y(), 1);
}
