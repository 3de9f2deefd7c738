/*
 * Sells one recommended pack in the layout that its table row picks. Init looks up the row,
 * gathers its goods in recommendPackList, and hands over either to the card view of OfferPanel or
 * to a node under Content/Special; a row that cannot be shown closes the panel. Buying runs
 * through OfferPanel, and the overrides at the end decide what happens before and after the
 * payment. Frame keeps the remaining time current and closes the panel when the mall is open and
 * the pack is no longer for sale.
 */
#include "game/shop/offers/NewRecommendPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/save/FileSaveData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/ShopTypes.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/offers/RecommendModule.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/shop/offers/selling/OfferCard.h"
#include "game/shop/offers/selling/Privileges.h"
#include "game/shop/offers/selling/Selling.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "tables/sales_package_def.h"
#include "tables/system_mall_function_def.h"

Global<Ref<NewRecommendPanel>> NewRecommendPanel::Me;

COMPONENT_NAME(NewRecommendPanel)

namespace {

enum { TimeLeft = 2318 };
// Values of the row's ui(), which also name the nodes under Content/Special. They are compared by
// range, so their order counts: OfCard is 1001, Named 1002 and LastWithPack 1003.
enum Layout { Cards, Painted = 16, FirstCharge = 21, Pair = 1000, OfCard, Named, LastWithPack };
enum MallPage { Packages = 1, Functions, Looks = 4 };
constexpr int CardTab = 2;

void Note(std::string_view key, std::string_view value = "*") {
	TalkingDataMoudle::GameMonitorByKeyValuePair("商品推送", key, value);
}

bool IsInMall() { return LoadPanel::PanelIsActive("ShopPanel"); }

/// Page -1 for a right that the mall does not show.
MallPlace PlaceOfGoods(int type, int id) {
	auto *right = type == ShopType::Function ? CSV::system_mall_function_def::Find(id) : nullptr;
	if (right && right->is_disp() == 0) return {-1};
	auto place = ShopTypeRow::Of(type).place;
	return place && type != ShopType::Diamond ? place(id) : MallPlace();
}

MallPlace PlaceOfItem(int type) {
	// Indexed by the distance from PropType::Right, so there has to be one entry for each type up
	// to HomeDecoration, in the order of the enum.
	static constexpr MallPlace Places[] = {{Functions, 1}, {Functions, 5}, {Functions, 2}, {Looks, 1},
	                                       {Looks, 2},     {Looks, 3},     {Looks, 4}};
	return type >= PropType::Right && type <= PropType::HomeDecoration ? Places[type - PropType::Right] : MallPlace{};
}

bool HasPriceOnButton(int layout) { return layout == Painted || (layout >= Pair && layout != OfCard); }

void SetIfThere(NodeRef place, std::string_view path, std::string text) {
	if (place->Child(path)) place->Find<Text>(path)->text = std::move(text);
}

void Paint(NodeRef place, const std::string &picture) {
	auto image = place->Get<Image>();
	image->sprite = LoadSprite::GetRecommendImage(picture);
	// A picture that is not found hides its node, and the size is taken only from one that was.
	place->Show(image->sprite != nullptr);
	if (image->sprite) image->NativeSize();
}

} // namespace

void NewRecommendPanel::Created() {
	Me = this;
	givesWay = false;
	flies = openMode != 1;
	OfferPanel::Created();
}

void NewRecommendPanel::Init(std::shared_ptr<NewRecommendPack> pack, NodeRef icon) {
	Note("打开推送界面");
	newRecommendPack = pack;
	row = CSV::sales_package_def::Get(pack->ID);
	// TakePacks reads the row, so the test for null has to come first.
	if (!row || !TakePacks()) return Close();
	FlyIn(icon);
	if (row->ui() == Cards) return ShowCards(recommendPackList.size() == 1);
	if (NodeRef layout = node->Child(Format("Content/Special/{0}", row->ui()))) return ShowSpecial(layout);
	Log::Error("sales pack {0} has no layout {1}", row->id(), row->ui());
	Close();
}

/// False when its layout would have nothing to show.
bool NewRecommendPanel::TakePacks() {
	int ui = row->ui(), count = row->mall_type().size();
	// Layouts above 1003 take no goods from the row, so an empty list is no reason to close them.
	if (ui > LastWithPack) return true;
	// Only Cards, Pair and OfCard can cope with several goods. A row with ui 16 and two mall types
	// is logged and refused, and Init then closes the panel.
	if (count > 1 && ui != Cards && ui != Pair && ui != OfCard) {
		Log::Error("数据错误, ui 为{0}的 mall_type 只能填一个", ui < Pair ? "1-999" : "1002");
		return false;
	}
	recommendPackList = RecommendModule::PacksOf(row->mall_type(), row->mall_id());
	if (ui == OfCard && recommendPackList.size() > 1) recommendPackList.resize(1);
	return !recommendPackList.empty();
}

void NewRecommendPanel::Frame() {
	// Until Init has set the pack there is no time to show, and the frame of the base class is
	// left out as well.
	if (!newRecommendPack) return;
	SetText("Content/SurplusTime", Word(TimeLeft) + newRecommendPack->GetTimeRemainingString());
	OfferPanel::Frame();
	// The player has found in the mall what this was for.
	if (newRecommendPack->purchaseState != NewRecommendPack::NotBought && IsInMall()) Close();
}

// Special layouts. Each has those of the parts that it wants.

void NewRecommendPanel::ShowSpecial(NodeRef layout) {
	layout->Show(true);
	// This layout is merely made visible. The parts below are not looked up in it, so it need not
	// have a "Ret" button.
	if (row->ui() == FirstCharge) return;
	layout->Find<Button>("Ret")->click.Set([this] { OnClose(); });
	SetIfThere(layout, "Text", DescFormat::GetDesc(row->ui() == Pair ? row->name() : row->desc()));
	if (row->ui() == Painted) {
		// Both pictures are named by the row, such as NewRecommonBG_7 for row 7; the lettering has
		// one for each language besides.
		Paint(layout->At("Image"), Format("NewRecommonBG_{0}", row->id()));
		Paint(layout->At("Lettering"),
		      Format("NewRecommonText_{0}_{1}", row->id(), FileSaveData::Me->GSystem.language));
	}
	if (row->ui() == OfCard) {
		layout->Find<Button>("Image")->click.Set([] { Selling::OpenMall(Packages, CardTab); });
		Privileges::Show(layout->At("Privileges"));
	}
	if (row->ui() == Pair) {
		// Pair has the places List/0 and List/1. A third pack would not be shown, and with a
		// single one the second place is left as it is.
		for (size_t i = 0; i < std::min<size_t>(2, recommendPackList.size()); i++)
			ShowPack(layout->At(Format("List/{0}", i)), recommendPackList[i]);
	} else if (!recommendPackList.empty()) {
		ShowPack(layout, recommendPackList[0]);
	}
	if (NodeRef help = layout->Child("Help")) {
		// A description of "0" counts as none, just like an empty one.
		help->Show(!row->description().empty() && row->description() != "0");
		help->Get<Button>()->click.Set([text = DescFormat::GetDesc(row->description())] {
			if (auto hint = Open<SmallHintPanel>()) hint->Init_2(Word(Words::Note), text, Word(Words::OK), "", nullptr);
		});
	}
}

// Title, Desc and Viewport may be missing from a layout, but "Buy" is used without a test and has
// to be there.
void NewRecommendPanel::ShowPack(NodeRef place, Pack pack) {
	place->Show(true);
	SetIfThere(place, "Title", ShopModule::GetShopName(pack->type, pack->id));
	SetIfThere(place, "Desc", pack->desc);
	OfferCard::ShowPrices(place, *pack);
	if (HasPriceOnButton(row->ui()))
		place->Find<Text>("Buy/Text")->text = Selling::PriceTag(pack->priceType, pack->price);
	place->Find<Button>("Buy")->click.Set([this, pack] { OnClickBuy(pack); });
	if (place->Child("Viewport")) ShowGoods(place, *pack);
}

void NewRecommendPanel::ShowGoods(NodeRef place, const recommendPack &pack) const {
	NodeRef pattern = place->At("Viewport/Content/Item"), first = place->Child("Main");
	ItemCells::Clear(pattern);
	for (auto &item : pack.recommendPackUnitList) {
		// The first item goes to "Main" where the layout has it; the exchange empties the
		// reference, so that the others get cells of their own. Three items make one "Main" and
		// two added cells.
		NodeRef cell = first ? std::exchange(first, {}) : ItemCells::Add(pattern, item->type, item->id, item->count);
		ItemCells::Fill(cell, item->type, item->id, item->count);
		bool isGoods = item->mallType > 0;
		if (row->ui() != Pair) OfferCard::ShowGoods(cell, *item);
		SetIfThere(cell, "Name",
		           isGoods ? ShopModule::GetShopName(item->mallType, item->mallID)
		                   : PropModule::GetPropName(item->type, item->id));
		// The item is captured by value, as the click comes long after the loop is done.
		cell->Get<Button>()->click.Set([item] {
			if (!GoToShop(*item)) PropInfoPanel::Show(item->type, item->id, item->count);
		});
	}
}

bool NewRecommendPanel::GoToShop(const recommendPackUnit &item) {
	MallPlace ofGoods = PlaceOfGoods(item.mallType, item.mallID);
	// The place of the goods goes before that of the item. A hidden right has page -1, which
	// counts as found here, so the item's place is not tried, and the test for a page above 0 then
	// gives false.
	MallPlace place = ofGoods.page ? ofGoods : PlaceOfItem(item.type);
	// The mall gets an ID to look for only when the place came from the goods; a place by item
	// type leads to the tab alone.
	if (place.page > 0) Selling::OpenMall(place.page, place.tab, ofGoods.page ? item.mallID : 0);
	return place.page > 0;
}

// Buying

void NewRecommendPanel::Confirm(const recommendPack &pack) {
	HideQuestion();
	Note("点击确认购买");
	if (pack.price > 0) OfferPanel::Confirm(pack);
}

void NewRecommendPanel::PurchaseSuccess(Pack pack) {
	// With several cards the panel stays open and the base class deals with the one that was sold.
	// FirstCharge does nothing here, and the other cases close.
	if (row->ui() == Cards && recommendPackList.size() > 1)
		OfferPanel::PurchaseSuccess(pack);
	else if (row->ui() != FirstCharge)
		Close();
}

void NewRecommendPanel::Report(Moment moment, const recommendPack &) const {
	if (moment == Moment::Tapped) Note("点击购买");
	// The name is cut at the first '#': "Gift#2" is noted as "Gift". Without one, find gives npos
	// and substr keeps the whole name.
	if (moment == Moment::Bought && !IsInMall()) Note("购买成功", row->name().substr(0, row->name().find('#')));
}
