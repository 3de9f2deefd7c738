/*
 * Shows the goods of one festival shop and lets the player pick an optional gift before buying.
 * Init gathers the shop's rows of holiday_mall and draws them as list entries or, in the OneByOne
 * layout, as the single good at ShowShopTage. Both ways go through ShowWithGift, whose buttons
 * lead to OnClickBuyBtn and to the chooser in InitOptionalUI. The choice is kept in the save under
 * the product's id, so that entry, chooser and purchase agree on it through ChoiceOf.
 */
#include "game/modes/festivals/holiday/FestivalShopPage.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Toast.h"
#include "game/ui/gestures/ListenClickEventType.h"
#include "game/ui/gestures/ScrollItem.h"
#include "tables/holiday_mall.h"
#include "tables/holiday_shop_layout_def.h"

#include <algorithm>
#include <utility>

COMPONENT_NAME(FestivalShopPage)

namespace {

enum { ChooseGiftFirst = 2370, AGiftForYou, ChooseGift };

Counts &Choices() { return GameInfoData::Me->festival->OptionalDic; }
// A list whose first type is 0 counts as having no gifts, just like an empty one.
bool HasGifts(const CSV::holiday_mall &row) {
	return !row.optional_items_type().empty() && row.optional_items_type()[0] != 0;
}

/// Which of the gifts the player has chosen; -1 for none.
int ChoiceOf(const CSV::holiday_mall &row) {
	const int *choice = HasGifts(row) ? Choices().Find(AsText(row.id())) : nullptr;
	// A saved index past the end of the row's list reads as no choice: 3 with three gifts gives
	// -1.
	return choice && *choice < row.optional_items_type().size() ? *choice : -1;
}

} // namespace

void FestivalShopPage::Created() {
	OnClick("Single/Left", [this] { Turn(-1); });
	OnClick("Single/Right", [this] { Turn(1); });
	Find<ScrollItem>("Single")->TurnPages([this](int by) { Turn(by); });
	SetText("Gifts/Title", Word(ChooseGift));
	SetText("Gifts/Hint", Word(AGiftForYou));
	for (const char *button : {"Gifts/Ret", "Gifts/True"}) OnClick(button, [this] { At("Gifts")->Show(false); });
}

void FestivalShopPage::Init(int shopID) {
	auto *page = CSV::holiday_shop_layout_def::Get(shopID);
	// Only another shop starts from the top. Turn and OnClickGift call Init with the same shop,
	// and must keep the good and the scroll position.
	if (std::exchange(shop, shopID) != shopID) ScrollTo("List", 1), ShowShopTage = 0;
	layout = page ? page->shop_type_page() : 0;
	ProductList.clear();
	for (auto &row : CSV::holiday_mall::ms_table)
		if (row.shop_id() == shop) ProductList.push_back(&row);
	// Those with a gift stand first.
	if (layout == WithGifts) std::ranges::stable_partition(ProductList, [](auto *row) { return HasGifts(*row); });

	bool isSingle = layout == OneByOne;
	At("Single")->Show(isSingle && !ProductList.empty());
	At("List")->Show(!isSingle);
	Empty("List");
	if (!isSingle)
		for (auto *row : ProductList) ShowWithGift(AddEntry("List", row->id()), *row);
	// An empty shop has to leave here, since the clamp below needs at least one good for a valid
	// range.
	if (!isSingle || ProductList.empty()) return;
	ShowShopTage = std::clamp(ShowShopTage, 0, int(ProductList.size()) - 1);
	ShowWithGift(At("Single"), *ProductList[ShowShopTage]);
	At("Single/Left")->Show(ShowShopTage > 0);
	At("Single/Right")->Show(ShowShopTage + 1 < int(ProductList.size()));
}

void FestivalShopPage::Turn(int by) {
	int next = ShowShopTage + by;
	// Turning stops at both ends and does not wrap; swipes come here too, even where an arrow is
	// hidden.
	if (next < 0 || next >= int(ProductList.size())) return;
	ShowShopTage = next;
	Init(shop);
}

int FestivalShopPage::Left(const CSV::holiday_mall &row) const {
	// A package that cannot be bought has none left, even without a limit. Otherwise a limit of 3
	// with 2 bought leaves 1, and a limit of 0 gives -1.
	if (layout == Packages && !FestivalModule::ShopIsCanBuy(row.id())) return 0;
	return row.limit_num() < 1 ? -1
	                           : std::max(row.limit_num() - FestivalModule::GetProductBeBuyTimes(shop, row.id()), 0);
}

void FestivalShopPage::ShowWithGift(const NodeRef &entry, const CSV::holiday_mall &row) {
	// The buttons keep the id alone and look up the row and the choice when clicked.
	ShowGood(entry, row, Left(row), [this, id = row.id()] { OnClickBuyBtn(id); });
	int choice = ChoiceOf(row);
	NodeRef gift = entry->At("Items/Gift");
	gift->Show(HasGifts(row));
	if (choice >= 0)
		PutIcon(gift, row.optional_items_type()[choice], row.optional_items_id()[choice],
		        row.optional_items_num()[choice]);
	else
		Put(gift, "Icon", LoadSprite::GetCommen("Null")), Put(gift, "Num", "");
	gift->Find<Button>("")->click.Set([this, id = row.id()] { InitOptionalUI(id); });
}

void FestivalShopPage::OnClickBuyBtn(int product) {
	auto *row = CSV::holiday_mall::Get(product);
	if (!row) return;
	int choice = ChoiceOf(*row);
	// A good without gifts is bought as it is; one with gifts goes on only with a choice, which is
	// passed along as an extra prop.
	if (!HasGifts(*row)) return Buy(*row, Left(*row));
	if (choice >= 0)
		return Buy(*row, Left(*row),
		           PropModule::CreatProp(row->optional_items_type()[choice], row->optional_items_id()[choice],
		                                 row->optional_items_num()[choice]));
	Toast(ChooseGiftFirst);
	InitOptionalUI(product);
}

// Gifts to choose

void FestivalShopPage::InitOptionalUI(int product) {
	auto *row = CSV::holiday_mall::Get(product);
	if (!row) return;
	// OnClickGift receives only the index of the gift, so the product is remembered here.
	OptionalProductID = product;
	At("Gifts")->Show(true);
	Empty("Gifts/List");
	int choice = ChoiceOf(*row);
	for (int i = 0; i < row->optional_items_type().size(); i++) {
		int type = row->optional_items_type()[i], id = row->optional_items_id()[i],
		    count = row->optional_items_num()[i];
		NodeRef entry = AddEntry("Gifts/List", i);
		PutIcon(entry, type, id, count);
		entry->At("Click")->Show(i == choice);
		auto gestures = entry->Add<ListenClickEventType>();
		gestures->ClickOBJEvent.Add([this, i](NodeRef) { OnClickGift(i); });
		gestures->LongClickOBJEvent.Add([=](NodeRef) { PropInfoPanel::Show(type, id, count); });
	}
	if (choice >= 0)
		PutItem(At("Gifts/Chosen"), row->optional_items_type()[choice], row->optional_items_id()[choice],
		        row->optional_items_num()[choice]);
	At("Gifts/Chosen")->Show(choice >= 0);
}

void FestivalShopPage::OnClickGift(int index) {
	auto *row = CSV::holiday_mall::Get(OptionalProductID);
	int before = row ? ChoiceOf(*row) : -1;
	// Tapping the chosen gift again takes the choice back: with 2 chosen, a tap on 2 stores -1 and
	// a tap on 0 stores 0.
	Choices()[AsText(OptionalProductID)] = before == index ? -1 : index;
	// The chooser is redrawn for its mark, and the page behind it for the gift icon on the good.
	InitOptionalUI(OptionalProductID);
	Init(shop);
}
