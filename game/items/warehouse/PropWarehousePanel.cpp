/*
 * Lists stored items a page at a time and moves the chosen entry back into the bag or sells it for
 * gold. Refresh counts the pages anew, and InitList settles which entry is chosen, fills the cells
 * and ends with SetPage for the buttons. Taking out and selling each start at a button, ask for a
 * number when more than one is possible, and end in a method that removes the items from
 * WarehouseSystem and refreshes. Entries are shared with the warehouse, so they are compared by
 * identity and their Num changes in place.
 */
#include "game/items/warehouse/PropWarehousePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/NumFormat.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/ItemLimits.h"
#include "game/items/ItemProtection.h"
#include "game/items/PieceNames.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/QuantityControlPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/Hero.h"

#include <algorithm>

namespace Warehouse {

COMPONENT_NAME(PropWarehousePanel)

void PropWarehousePanel::Created() {
	SetText("Title", Word(3042));
	SetText("PageUp/Text", Word(3043));
	SetText("PageDown/Text", Word(Words::NextPage));
	SetText("TakeOutBtn/Text", Word(3045));
	SetText("Sale/Text", Word(104));
	OnClick("Ret", &PropWarehousePanel::OnClickClose);
	OnClick("PageUp", &PropWarehousePanel::OnClickPageUp);
	OnClick("PageDown", &PropWarehousePanel::OnClickDown);
	OnClick("TakeOutBtn", &PropWarehousePanel::OnClickTakeOut);
	OnClick("Sale", &PropWarehousePanel::OnClickSale);
}

// OpenWarehouse sorts the entries and lifts the filter, so the pages run over all that is stored.
void PropWarehousePanel::FirstFrame() {
	WarehouseSystem::Instance->OpenWarehouse(1);
	Refresh();
}

void PropWarehousePanel::Refresh() {
	pageCount = WarehouseSystem::Instance->GetPropPageCount();
	// Page 0 means there is nothing to show. Otherwise the page is pulled back into range when the
	// last one has disappeared.
	currentPage = pageCount < 1 ? 0 : std::clamp(currentPage, 1, pageCount);
	InitList();
}

void PropWarehousePanel::InitList() {
	Records<WarehouseSystem::WarehouseProp> page;
	if (pageCount > 0) page = WarehouseSystem::Instance->GetPropByPage(currentPage);
	// An entry still on the page stays chosen and its place is noted. If it has gone, the entry
	// now at that place follows: with place 5 and five entries left, min(5, 4) chooses the last.
	if (auto chosen = std::ranges::find(page, currentClickProp); chosen != page.end())
		place = chosen - page.begin();
	else
		currentClickProp = page.empty() ? nullptr : page[std::min(place, page.size() - 1)];
	NodeRef list = At("Scroll View/Viewport/Content");
	for (int i = 0; i < int(page.size()); i++) {
		// Cells are used again and cloned only when there are too few; those beyond the page are
		// hidden below.
		NodeRef cell = i < list->Count() ? list->Child(i) : PanelUtil::CloneObj(At("Item"), list);
		cell->name = AsText(i);
		ShowEntry(cell, page[i]);
	}
	for (int i = 0; i < list->Count(); i++) list->Child(i)->Show(i < int(page.size()));
	SetPage();
}

void PropWarehousePanel::ShowEntry(const NodeRef &cell, const Entry &entry) {
	// The handler holds the entry itself, not its index, so it still means the same item after the
	// page has changed.
	cell->Find<Button>("")->click.Set([this, entry] { OnClickItem(entry); });
	cell->Find<Image>("")->sprite = LoadSprite::GetCommen(entry == currentClickProp ? "ShopClick_2" : "ShopClick_1");
	cell->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(entry->Type, entry->ID, -1);
	cell->Find<Text>("Name")->text = PieceNames::OfItem(entry->Type, entry->ID);
	cell->Find<Text>("Num")->text = Word(Words::Count) + Word(Words::Colon) + AsText(entry->Num);
	cell->Find<Text>("Icon/Text")->text = entry->Type == PropType::Equipment ? AsText(entry->Durable) : "";
}

// Runs after InitList has settled the chosen entry, since the sale button depends on it.
void PropWarehousePanel::SetPage() {
	bool any = pageCount > 0;
	At("Null")->Show(!any);
	for (auto *part : {"Gear", "TakeOutBtn"}) At(part)->Show(any);
	At("PageUp")->Show(currentPage > 1);
	At("PageDown")->Show(currentPage < pageCount);
	At("Sale")->Show(IsForSale());
	SetText("Page", any ? Format("{0} / {1}", currentPage, pageCount) : "");
	SetText("Size", any ? AsText(WarehouseSystem::Instance->GetEquipCount()) : "");
}

void PropWarehousePanel::Turn(int pages) {
	int page = std::clamp(currentPage + pages, std::min(1, pageCount), pageCount);
	if (page == currentPage) return;
	currentPage = page;
	// The chosen entry is not on the new page, so InitList takes the one at this place: the first.
	place = 0;
	InitList();
	Find<Scroll>("Scroll View")->SetPosition({0, 1});
}

void PropWarehousePanel::OnClickItem(const Entry &entry) {
	currentClickProp = entry;
	// The whole page is redrawn to move the highlight; InitList also notes the new place.
	InitList();
}

bool PropWarehousePanel::IsForSale() const {
	return currentClickProp && ItemProtection::IsForSale(currentClickProp->Type, currentClickProp->ID);
}

// Asks for a number up to most and passes it to the given method, unless this panel has gone in
// the meantime. Both callers make sure that most is at least 1.
void PropWarehousePanel::AskCount(int title, int most, void (PropWarehousePanel::*act)(int count)) {
	auto panel = Open<QuantityControlPanel>();
	if (!panel) return;
	panel->Init(Word(title), 1, 1, most, [self = Ref(this), act](int count) {
		if (self) ((*self).*act)(count);
	});
}

// Back into the bag

static std::string AtMostTheSame() { return Format(Word(3046), BackpackModule::MaxSameEquips); }

void PropWarehousePanel::OnClickTakeOut() {
	if (!currentClickProp) return;
	if (currentClickProp->Num == 1) return OnTakeOut(1);
	// Counts records in the bag, not their Num.
	int held = int(std::ranges::count_if(PlayerData::GetbackpackInfo()->PropList, [&](const auto &prop) {
		return prop->Type == currentClickProp->Type && prop->ID == currentClickProp->ID;
	}));
	int room = BackpackModule::MaxSameEquips - held;
	if (room < 1) return OnTakeOut(1); // which says why that cannot be
	if (room < currentClickProp->Num) Toast(AtMostTheSame());
	// Were the limit 5, with three in the bag and four stored, room would be 2: the limit is
	// announced and at most 2 can be asked for.
	AskCount(3045, std::min(room, currentClickProp->Num), &PropWarehousePanel::OnTakeOut);
}

void PropWarehousePanel::OnTakeOut(int count) {
	if (!currentClickProp) return;
	// Counted again here because OnClickTakeOut may call this without having checked. Both limits,
	// on all equipment and on the same piece, are tested before anything leaves the warehouse, so
	// a refusal changes nothing.
	if (currentClickProp->Type == PropType::Equipment) {
		int all = 0, same = 0;
		for (const auto &prop : PlayerData::GetbackpackInfo()->PropList) {
			if (prop->Type != PropType::Equipment) continue;
			all++;
			same += prop->ID == currentClickProp->ID;
		}
		if (count + all > BackpackModule::MaxEquips) return Toast(3029);
		if (count + same > BackpackModule::MaxSameEquips) return Toast(AtMostTheSame());
	}
	auto items = WarehouseSystem::Instance->RemoveWarehouse(currentClickProp, count);
	if (items.empty()) return;
	Toast(3047);
	// Stackable items come as one record with the full count, others as one record for each piece.
	for (const auto &item : items) BackpackModule::PutInBackpack(item);
	Refresh();
}

// For gold

void PropWarehousePanel::OnClickSale() {
	if (!IsForSale()) return;
	// No more is offered than the purse has room for, so the limit can be lower than the number
	// stored.
	int most = std::min(currentClickProp->Num, ItemLimits::RoomForGoldOf(currentClickProp->Type, currentClickProp->ID));
	if (most < 1) return Toast(ItemLimits::PurseIsFull);
	if (most == 1) return OnSale(1);
	AskCount(104, most, &PropWarehousePanel::OnSale);
}

// The count is 64 bits wide so that the product is too: 100,000 pieces at 50,000 each make
// 5,000,000,000, more than an int holds.
static int64_t Price(int type, int id, int64_t count) { return count * PropModule::GetPropSellValue(type, id); }

void PropWarehousePanel::OnSale(int count) {
	if (count < 1 || !currentClickProp) return;
	int type = currentClickProp->Type, id = currentClickProp->ID;
	auto panel = Open<SmallHintPanel>();
	if (!panel) return;
	// The entry is captured with the question, so choosing another one later does not change what
	// is sold.
	panel->Init_2(Word(Words::Note), Format(Word(3050), PieceNames::OfItem(type, id), count, Price(type, id, count)),
	              Word(Words::Confirm), Word(Words::Cancel), [self = Ref(this), entry = currentClickProp, count] {
		              if (self) self->Sell(entry, count);
	              });
}

void PropWarehousePanel::Sell(const Entry &entry, int count) {
	int64_t sold = 0; // what was taken out is paid, however many were asked for
	for (const auto &item : WarehouseSystem::Instance->RemoveWarehouse(entry, count)) sold += item->Num;
	if (sold < 1) return;
	// The sum is cut to the largest number the game handles before it is narrowed to int. The
	// tasks and the message get this same amount.
	int gold = int(std::min<int64_t>(Price(entry->Type, entry->ID, sold), NumFormat::Largest));
	Hero::ChangeGold(gold);
	TaskbarModule::UpdateTaskbarState_Type222();
	TaskbarModule::UpdateTaskbarState_Type223(PropType::Gold, gold);
	Toast(Word(Words::GoldEarned) + "*" + AsText(gold));
	Refresh();
}

} // namespace Warehouse
