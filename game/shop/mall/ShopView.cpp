/*
 * Gives the pages and dialogs of the mall their common ways to fill a layout. Nodes are found by
 * path, and lists follow a fixed pattern: entries are cloned from a template named after the list
 * and placed in its scrolled content. The small Put and Tap methods write single parts, and
 * AddGoods and ShowContents build whole entries from them. Purse stands apart and reads its amount
 * anew in every frame.
 */
#include "game/shop/mall/ShopView.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/currency/DiamondCount.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/rewards/ItemTint.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/ShopIntroductionPanel.h"
#include "game/shop/mall/Stock.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/PanelUtil.h"

COMPONENT_NAME(Purse)

static std::string ContentOf(const std::string &list) { return list + "/Viewport/Content"; }

void ShopView::Empty(const std::string &list) const { Util::RemoveChildren(At(ContentOf(list))); }

// For a list "Goods" the template is "GoodsItem" and the entries go to "Goods/Viewport/Content".
// Mark finds an entry again by the number that becomes its name here.
NodeRef ShopView::AddEntry(const std::string &list, int name) const {
	NodeRef entry = PanelUtil::CloneObj(At(list + "Item"), At(ContentOf(list)));
	entry->name = AsText(name);
	return entry;
}

void ShopView::Mark(const std::string &list, int name) const {
	// Each entry needs a "Click" child. Marking one clears the others, and a number that no entry
	// has clears them all.
	for (const NodeRef &entry : At(ContentOf(list))->Children()) entry->At("Click")->Show(entry->name == AsText(name));
}

void ShopView::ScrollTo(const std::string &list, float height) const { Find<Scroll>(list)->SetPosition({0, height}); }

void ShopView::Put(const NodeRef &in, std::string_view path, std::string text) {
	in->Find<Text>(path)->text = std::move(text);
}

void ShopView::Put(const NodeRef &in, std::string_view path, const Sprite *picture) {
	in->Find<Image>(path)->sprite = picture;
	// A null picture hides the node, so no empty frame is left, and a later picture brings it
	// back.
	in->At(path)->Show(picture);
}

void ShopView::PutLabel(const NodeRef &in, std::string_view path, std::string text) {
	// Hides the node itself, while Put with an empty text leaves it standing.
	in->At(path)->Show(!text.empty());
	Put(in, path, std::move(text));
}

void ShopView::Tap(const NodeRef &in, std::string_view path, Action action) {
	// Set rather than Add: the new action takes the place of the old one. ShowContents relies on
	// this when it gives an entry another action after PutItem.
	in->Find<Button>(path)->click.Set(std::move(action));
}

void ShopView::PutIcon(const NodeRef &in, int type, int id, int count) {
	Put(in, "Icon", LoadSprite::GetMaterialSprite(type, id, -1));
	in->Find<Image>("Icon")->color = ItemTint(type, id);
	// A single item shows no number.
	Put(in, "Num", count > 1 ? AsText(count) : "");
}

void ShopView::PutItem(const NodeRef &in, int type, int id, int count) {
	PutIcon(in, type, id, count);
	Tap(in, "", [=] { PropInfoPanel::Show(type, id, count); });
}

void ShopView::PutPrice(const NodeRef &in, const Purchase &purchase) {
	// A purchase that is free, or is not paid with an item, has no icon and shows its own price
	// text instead.
	bool hasIcon = purchase.item.type && purchase.Total() > 0;
	Put(in, "Price/Icon", hasIcon ? LoadSprite::GetMaterialSprite(purchase.item.type, purchase.item.id, -1) : nullptr);
	std::string sum = hasIcon ? AsText(purchase.Total()) : purchase.PriceText();
	// The text is handed over as a function and not as a finished string, because whether the
	// player can afford it may change while the price is on view.
	Uncovered::Keep(in->Find<Text>("Price/Num"), [=] { return purchase.IsAffordable() ? sum : InRed(sum); });
}

void ShopView::PutBefore(const NodeRef &in, int priceType, int before) {
	// For money a Purchase with nothing but the price is made, to borrow its way of writing sums.
	std::string sum = priceType == PriceType::Money ? Purchase{.price = before}.PriceText() : AsText(before);
	Put(in, "Before", before > 0 ? Format(Word(Words::WasBefore), sum) : "");
}

void ShopView::PutTab(const NodeRef &tab, std::string caption, bool isChosen) {
	tab->Find<Image>("")->Show(isChosen ? "Theme/TabSelected" : "Theme/Tab");
	Put(tab, "Text", std::move(caption));
}

const Sprite *ShopView::IconOf(const Goods &goods) {
	// Icons come from the ShopModule except for two cases: goods of the diamond shop have pictures
	// of their own, and the welcome pack borrows the icon of a right.
	constexpr int WelcomeRight = 53;
	if (goods.type == ShopType::Diamond) return LoadSprite::GetSystemMallDiamondDef(goods.id);
	if (goods.type == ShopType::Function && goods.id == Goods::WelcomePack)
		return LoadSprite::GetMaterialSprite(PropType::Right, WelcomeRight, -1);
	return ShopModule::GetShopIcon(goods.type, goods.id);
}

NodeRef ShopView::AddGoods(const std::string &list, const Goods &goods, Action chosen) const {
	NodeRef entry = AddEntry(list, goods.id);
	// The old price counts only if it is above the present one and the goods can still be bought:
	// 100 before and 60 now shows it, 60 and 60 does not. The discount label needs this as well as
	// its own flag.
	bool isSoldOut = Stock::Of(goods).IsOut(), isCheaper = ToInt(goods.before) > goods.price && !isSoldOut;
	Put(entry, "Icon", IconOf(goods));
	Put(entry, "Name", DescFormat::GetDesc(goods.name));
	// The goods must be known to Purchase::Of, since its result is used directly.
	PutPrice(entry, *Purchase::Of(goods.type, goods.id));
	PutBefore(entry, goods.priceType, isCheaper ? ToInt(goods.before) : 0);
	PutLabel(entry, "Discount", goods.hasDiscount && isCheaper ? goods.discount : "");
	PutLabel(entry, "SoldOut", isSoldOut ? Stock::GoneText(goods) : "");
	Tap(entry, "", std::move(chosen));
	return entry;
}

void ShopView::Paint(const NodeRef &entry, const std::string &ground) {
	entry->Find<Image>("")->Show("Shop/Entry_" + ground);
}

void ShopView::ShowContents(const std::string &list, const Goods &goods) const {
	constexpr int Previewed[] = {PropType::Role, PropType::RoleSkin, PropType::HomeSkin, PropType::HomeDecoration};
	Empty(list);
	int index = 0;
	for (const Goods::Part &part : goods.Contents()) {
		if (!part.type) continue;
		// Entries are named by their position and not by an item id, and parts without a type take
		// up no number.
		NodeRef entry = AddEntry(list, index++);
		PutItem(entry, part.type, part.id, part.count);
		// For these types a tap opens the preview instead of the item info that PutItem has just
		// set. Other items, head frames among them, keep the info.
		if (Util::ArrayContain(Previewed, part.type))
			Tap(entry, "", [part] {
				if (auto preview = Open<ShopIntroductionPanel>()) preview->Init(part.type, part.id);
			});
	}
}

void ShopView::Tell(std::string title, std::string text, Align align) {
	// No cancel text and no action, as there is nothing to decide.
	if (auto hint = Open<SmallHintPanel>()) hint->Init_2(title, text, Word(Words::Confirm), "", nullptr, align, true);
}

void ShopView::Ask(std::string title, std::string text, Action confirmed) {
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(title, text, Word(Words::Confirm), Word(Words::Cancel), confirmed, Align::MiddleCenter, true);
}

void ShopView::ClosesOn(std::string_view button) {
	OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}

void ShopView::HidesOn(const std::string &part, std::initializer_list<const char *> buttons) {
	// The handler keeps its own copy of `part`, for it runs long after this call has returned.
	for (const char *button : buttons) OnClick(part + "/" + button, [this, part] { At(part)->Show(false); });
}

void Purse::Frame() {
	Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(type, id, -1);
	// Read in each frame, so the purse needs no word of purchases or rewards. Diamonds come from
	// DiamondCount and not from the backpack like other items.
	SetText("Num", type == PropType::Diamond ? DiamondCount::Text() : AsText(BackpackModule::GetPropNum(type, id)));
}
