/*
 * Draws the bag as grouped grids and sells, uses or stores what the player taps. InitRight_3
 * builds the list and notes the stacks in `listed`; Frame compares that with the bag and rebuilds
 * when they differ. A tap goes to OnClickBagProp, which opens the pop-up for `clickProp` or, in
 * batch mode, toggles the item in LotSizePropList. The pop-up calls back into SellPropNum,
 * UsePropNum or PutInWarehouse, which first check that the bag still has the item. Redraw then
 * refreshes the sheet.
 */
#include "game/items/sheet/BagPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/ItemProtection.h"
#include "game/items/PieceNames.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/boxes/OptionalChestPanel.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/readers/Riddles.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/items/using/HeartFood.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/OpenMap.h"
#include "game/world/escape/EscapeInfoPanel.h"
#include "tables/island_left_auxiliary_def.h"

#include <algorithm>
#include <cmath>
#include <ranges>

static constexpr int CannotBeSold = 2468; // a text

/// Several at once are sold, or equipment put into the warehouse.
static bool MayChoose(const PropInfo &prop) {
	// Equipment passes even if it cannot be sold, because it can be stored; OnClickLotSizeSale
	// sorts such pieces out again.
	return prop.Type == PropType::Equipment || ItemProtection::IsForSale(prop.Type, prop.ID);
}

// A reference to the player's own list: what is erased through it is gone from his data.
static Records<PropInfo> &Bag() { return PlayerData::GetbackpackInfo()->PropList; }

void BagPage::Created() {
	SetText("Content/BG/1/Right/3/LotSize/Text", Word(2465));
	SetText("Content/BG/1/Right/3/Sale/Text", Word(2466));
	SetText("Content/BG/1/Right/3/PutInWarehouse/Text", Word(3048));
	OnClick("Content/BG/1/Right/3/LotSize", &BagPage::OnClickLotSize);
	OnClick("Content/BG/1/Right/3/Sale", &BagPage::OnClickLotSizeSale);
	// PutInWarehouse is overloaded; the lambda picks the one for the batch.
	OnClick("Content/BG/1/Right/3/PutInWarehouse", [this] { PutInWarehouse(); });
	SetText("LotSizeSaleUI/TrueBtn/Text", Word(Words::Confirm));
	SetText("LotSizeSaleUI/FalseBtn/Text", Word(Words::Cancel));
	OnClick("LotSizeSaleUI/TrueBtn", &BagPage::OnClickLotSizeSaleTrueBtn);
	OnClick("LotSizeSaleUI/FalseBtn", &BagPage::OnClickLotSizeSaleFalseBtn);
	OnClick("LotSizeSaleUI/Ret", &BagPage::OnClickLotSizeSaleFalseBtn);
	SetBatchButtons();
}

// The list

NodeRef BagPage::List() const { return At("Content/BG/1/Right/3/Scroll View/Viewport/Content"); }

void BagPage::Clear() {
	DeleteNoUsePanel::DeleteChild(List(), "");
	EquipGuildTrans = {}; // it goes with the others, though only at the end of the frame
	// Without a snapshot Frame does nothing, so a page that was left is not rebuilt until
	// InitRight_3 is called.
	listed.reset();
}

std::vector<BagPage::Stack> BagPage::Count(const Records<PropInfo> &props) {
	std::vector<Stack> stacks;
	// The number is copied beside the pointer because records change in place: after 2 of 5 are
	// sold, the pointer is the same, but 5 against 3 shows the change. Holding the pointer also
	// keeps the address from being used for another item.
	for (const auto &prop : props) stacks.push_back({prop, prop->Num});
	return stacks;
}

/// Goods also come and go while the player looks on: a purchase that arrives late, or what somebody at home uses up.
void BagPage::Frame() {
	if (listed && *listed != Count(Bag())) InitRight_3();
}

void BagPage::InitRight_3() {
	for (int page = 1; page <= 4; page++) At("Content/BG/1/Right/" + AsText(page))->Show(page == 3);
	Clear();
	SetText("Content/BG/1/Right/Null", Bag().empty() ? Word(89) : "");
	// Used-up stacks go before the snapshot and the sort, so that the indices in the groups fit
	// the bag as it is then.
	std::erase_if(Bag(), [](const auto &prop) { return prop->Num == 0; });
	listed = Count(Bag());
	for (const auto &group : BagGroups::Sort(Bag(), ShowPropType)) AddGroup(group);

	constexpr int ChooseEquipment = 33, Equipment = 6;
	// While the guide is open its step alone decides, otherwise the tag that the opener has set.
	bool isGuided = LoadPanel::PanelIsActive("GuidePanel")
	                    ? PlayerData::Me->explorationSchedule->GuideID == ChooseEquipment
	                    : BagShowTag == Equipment;
	if (isGuided) Run(SetBagScrollRect());
}

void BagPage::AddGroup(const BagGroups::Group &group) {
	constexpr int Pitch = 74, Columns = 6, First = -174, maxEquipCount = 300, hintEquipCount = 250;
	bool isEquipment = group.type == BagGroups::Equipment;
	NodeRef templates = At("Content/BG/1/Right/3"), list = List();

	NodeRef title = PanelUtil::CloneObj(templates->At("Title"), list);
	title->Find<Text>("Text")->text = BagGroups::GetBagTypeName(group.type);
	title->At("Text2")->Show(isEquipment);
	int count = int(group.members.size());
	std::string share = Format("{0}/{1}", count, maxEquipCount);
	if (isEquipment)
		title->Find<Text>("Text2")->text = count >= hintEquipCount ? ColorUtil::GetHDRedString(share) : share;

	std::vector<int> places;
	int next = 0;
	for (int i = 0; i < count; i++) {
		// A new kind of equipment moves on to the start of a row: place 4 becomes (4 + 5) / 6 * 6
		// = 6, while 6 stays 6.
		if (isEquipment && i > 0 && group.members[i].kind != group.members[i - 1].kind)
			next = (next + Columns - 1) / Columns * Columns;
		places.push_back(next++);
	}
	// Rounded up to whole rows: 13 places take 3 rows and a height of 3 * 74 + 10 = 232.
	int rows = (next + Columns - 1) / Columns, height = rows * Pitch + 10;
	NodeRef grid = PanelUtil::CloneObj(templates->At("PropList"), list);
	grid->SetSize({grid->Size().x, float(height)});

	// The tutorial has had an axe made, and points at it: the last of the finest.
	constexpr int Axe = 5;
	int finest = 0;
	// Needs a pass of its own, since the loop that makes the cells must already know the highest
	// star.
	for (const auto &member : group.members)
		if (member.place == Axe) finest = std::max(finest, member.star);

	NodeRef cellTemplate = templates->At("PropItem");
	for (int i = 0; i < count; i++) {
		const auto &member = group.members[i];
		NodeRef cell = PanelUtil::CloneObj(cellTemplate, grid);
		cell->name = AsText(member.index);
		// Places run from left to right and downwards. In a grid of height 232, place 7 is in
		// column 1 of row 1: x = -174 + 74 = -100, y = 116 - 42 - 74 = 0.
		cell->SetLocalPos(
		    {float(First + places[i] % Columns * Pitch), float(height / 2 - 42 - places[i] / Columns * Pitch), 0});
		cell->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(member.prop->Type, member.prop->ID, -1);
		// Equipment shows its durability where other items show their count.
		cell->Find<Text>("Num")->text = AsText(isEquipment ? member.prop->Durable : member.prop->Num);
		cell->Find<Text>("Stars")->text = PieceNames::Grade(member.prop->Type, member.prop->ID);
		cell->At("NoCanSale")->Show(IsOpenLotSzie && !MayChoose(*member.prop));
		// Brings back the marks of a batch when the list is rebuilt in the middle of choosing.
		cell->At("Click")->Show(std::ranges::count(LotSizePropList, member.prop) > 0);
		// Captures the record instead of its index, which shifts when the bag changes.
		cell->Find<Button>("Button")->click.Add([this, prop = member.prop, cell] { OnClickBagProp(prop, cell); });
		bool isNewAxe = member.place == Axe && member.star == finest;
		// With the tag for equipment the first piece is marked, and it stays so if there is no
		// axe. A finest axe replaces whatever was marked before, hence the last of them wins.
		if (isEquipment && ((BagShowTag == BagGroups::Equipment && !EquipGuildTrans) || isNewAxe))
			EquipGuildTrans = cell;
	}
	PanelUtil::CloneObj(templates->At("Line"), list);
}

Task BagPage::SetBagScrollRect() {
	// Old cells still count until the end of the frame, so positions and heights are read in the
	// next.
	co_await NextFrame();
	BagShowTag = 0;
	NodeRef grid = EquipGuildTrans ? EquipGuildTrans->Parent() : NodeRef(), list = List();
	// Without equipment there is nothing to scroll to, and a list of no height would mean a
	// division by zero.
	if (grid && list->Size().y > 0)
		Find<Scroll>("Content/BG/1/Right/3/Scroll View")
		    ->SetPosition({0, 1 - std::abs(grid->LocalPos().y) / list->Size().y});
}

// One item

void BagPage::SetClickBagPropIndex(int index) {
	// An index outside the bag clears the choice, after which selling, using and storing do
	// nothing.
	clickProp = index >= 0 && index < int(Bag().size()) ? Bag()[index] : nullptr;
}

void BagPage::OnClickBagProp(const std::shared_ptr<PropInfo> &prop, const NodeRef &cell) {
	clickProp = prop;
	if (IsOpenLotSzie) return Choose(prop, cell);
	if (prop->Type == PropType::Clue) {
		for (const auto &clue : CSV::island_left_auxiliary_def::ms_table) {
			// The first row that names this clue decides which picture opens; without one the tap
			// has no effect.
			if (clue.active_auxiliary_id() != prop->ID) continue;
			if (auto panel = Open<EscapeInfoPanel>()) panel->Init(clue.bag_ui_id());
			break;
		}
		return;
	}
	// A riddle that opens takes the place of the pop-up; if Open returns false, the usual
	// information appears.
	if (prop->Type != PropType::Riddle || !Riddles::Open(prop->ID)) ShowInfo(*prop);
}

void BagPage::ShowInfo(const PropInfo &prop) {
	// Wraps a method for the pop-up, which may outlive this page: the Ref is tested before the
	// call. The parameter type also selects the overload of PutInWarehouse that takes a count.
	auto bound = [this](void (BagPage::*act)(int)) {
		return [self = Ref(this), act](int count) {
			if (self) ((*self).*act)(count);
		};
	};
	PropSubject item{.type = prop.Type, .id = prop.ID, .num = prop.Num, .inBag = true};
	item.sell = bound(&BagPage::SellPropNum);
	item.use = bound(&BagPage::UsePropNum);
	if (prop.Type == PropType::Equipment) item.store = bound(&BagPage::PutInWarehouse);
	// Somebody at home may eat of it meanwhile.
	item.left = [self = Ref(this)] { return self && self->HasClickProp(1) ? self->clickProp->Num : 0; };
	if (auto info = Open<PropInfoPanel>()) info->Init(std::move(item));
}

bool BagPage::HasClickProp(int Num) const {
	// Looks for the very record, so another stack of the same item does not count. Numbers below 1
	// are refused, as is more than the stack holds.
	return Num >= 1 && clickProp && clickProp->Num >= Num && std::ranges::count(Bag(), clickProp) > 0;
}

void BagPage::Redraw() {
	if (PlayerInfoPanel::Me) PlayerInfoPanel::Me->ResetInfo();
}

void BagPage::AfterTaking(int before, int taken) {
	// `before` has to be noted before the item is taken, because the record itself shrinks. Taking
	// 5 of 5 closes the pop-ups; taking 2 of 5 fills an open one anew, with 3.
	if (taken >= before) {
		LoadPanel::ClosePanel("PropInfoPanel");
		LoadPanel::ClosePanel("BagEquipListPanel");
	} else if (LoadPanel::PanelIsActive("PropInfoPanel"))
		ShowInfo(*clickProp);
	Redraw();
}

void BagPage::SellPropNum(int Num) {
	if (!HasClickProp(Num)) return;
	int before = clickProp->Num;
	int gold = BackpackModule::SellProp(clickProp, Num);
	Toast(Format(Word(550), gold));
	AfterTaking(before, Num);
}

void BagPage::UsePropNum(int Num) {
	if (!HasClickProp(Num)) return;
	// Holds the record through the whole use, even if `clickProp` changes or the bag lets go of
	// it.
	const std::shared_ptr<PropInfo> prop = clickProp;
	const int type = prop->Type, id = prop->ID;
	if (type == PropType::ChoiceChest) {
		// Nothing is taken from the bag here; the panel gets just the id of the chest.
		if (auto panel = Open<OptionalChestPanel>()) panel->Init(id);
		return LoadPanel::ClosePanel("PropInfoPanel");
	}
	if (type == 3) { // for catching
		if (!OpenMap::Me) return Toast(Words::NoneHere);
		// If the map has no use for it, the pop-up stays open. After a success both panels close
		// and give the view back to the map.
		if (!OpenMap::Me->UseSpecialProp(type, id)) return;
		LoadPanel::ClosePanel("PlayerInfoPanel");
		return LoadPanel::ClosePanel("PropInfoPanel");
	}
	if (HeartFood::Is(type, id)) {
		if (HeartFood::WasEatenToday(id)) return Toast(Words::EnoughForToday);
		// One piece is eaten, whatever number was picked; AfterTaking then reckons with 1 as well.
		Num = 1;
	}
	int before = prop->Num;
	bool isGear = type == PropType::Equipment;
	if (isGear) BackpackModule::DeleteProp(prop); // what he wore takes its place, however full the bag is
	// A failed use costs nothing: gear, taken out above, goes back into the bag, and other items
	// are deducted further down, after the success.
	if (!PropModule::UseProp(*prop, Num, OperationPlace::Normal)) {
		if (isGear) BackpackModule::PutInBackpack(prop);
		return;
	}
	if (!isGear) BackpackModule::DeleteProp(prop, Num);
	AfterTaking(before, Num);
	// This chest closes the pop-up even if some are left, which AfterTaking would have shown
	// again.
	if (type == PropType::Chest && id == 11035) LoadPanel::ClosePanel("PropInfoPanel");
}

void BagPage::PutInWarehouse(int Num) {
	if (!HasClickProp(Num)) return;
	LoadPanel::ClosePanel("PropInfoPanel");
	BackpackModule::StoreProp(clickProp, Num);
	Redraw();
}

// Several items

bool BagPage::AblePutInWarehouse() const {
	// all_of is true for an empty list, so that case is excluded first.
	return !LotSizePropList.empty() &&
	       std::ranges::all_of(LotSizePropList, [](const auto &prop) { return prop->Type == PropType::Equipment; });
}

void BagPage::SetBatchButtons() {
	ShowAsTab(At("Content/BG/1/Right/3/LotSize"), IsOpenLotSzie);
	ShowAsReady(At("Content/BG/1/Right/3/Sale"), !LotSizePropList.empty());
	ShowAsReady(At("Content/BG/1/Right/3/PutInWarehouse"), AblePutInWarehouse());
	At("Content/BG/1/Right/3/LotSizeBox")->Show(IsOpenLotSzie);
}

void BagPage::Choose(const std::shared_ptr<PropInfo> &prop, const NodeRef &cell) {
	if (!MayChoose(*prop)) return Toast(CannotBeSold);
	// erase returns how many it removed: 1 means that the item was chosen and no longer is, 0 that
	// it has to be added.
	bool isChosen = std::erase(LotSizePropList, prop) == 0;
	if (isChosen) LotSizePropList.push_back(prop);
	cell->At("Click")->Show(isChosen);
	SetBatchButtons();
}

void BagPage::OnClickLotSize() {
	// Both entering and leaving batch mode start from an empty choice. The rebuild then sets or
	// removes the marks on cells that cannot be chosen.
	LotSizePropList.clear();
	IsOpenLotSzie = !IsOpenLotSzie;
	SetBatchButtons();
	InitRight_3();
}

void BagPage::EndBatch() {
	LotSizePropList.clear();
	IsOpenLotSzie = false;
	SetBatchButtons();
	At("LotSizeSaleUI")->Show(false);
	Redraw();
}

void BagPage::PutInWarehouse() {
	enum : int { BeginWithSeveral = 6603, OnlyGear = 6623, ChooseGear = 15460 };
	if (!IsOpenLotSzie) return Toast(BeginWithSeveral);
	// Tells apart that nothing was chosen and that something other than equipment is among it.
	if (!AblePutInWarehouse()) return Toast(LotSizePropList.empty() ? ChooseGear : OnlyGear);
	for (const auto &piece : LotSizePropList) BackpackModule::StoreProp(piece, 1);
	EndBatch();
}

void BagPage::OnClickLotSizeSale() {
	if (!IsOpenLotSzie) return Toast(2469);
	if (LotSizePropList.empty()) return Toast(2487);
	// Gear that nobody buys can be chosen too, for the warehouse.
	if (std::erase_if(LotSizePropList, [](auto &prop) { return !ItemProtection::IsForSale(prop->Type, prop->ID); })) {
		Toast(CannotBeSold);
		SetBatchButtons();
		// The rebuild takes the marks off the pieces that were dropped from the choice.
		InitRight_3();
	}
	// The rest still goes on to the question: of an unsaleable axe and two saleable stacks, the
	// two are offered.
	if (!LotSizePropList.empty()) InitLotSizeSaleUI();
}

void BagPage::InitLotSizeSaleUI() {
	// Notes what the player is shown, for comparison when he confirms.
	forSale = Count(LotSizePropList);
	At("LotSizeSaleUI")->Show(true);
	SetText("LotSizeSaleUI/Title", Word(Words::Note));
	NodeRef list = At("LotSizeSaleUI/Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(list, "");
	int64_t total = 0;
	for (const auto &prop : LotSizePropList) {
		int type = prop->Type, id = prop->ID, num = prop->Num;
		// Widened before multiplying: 50000 pieces at 50000 make 2500000000, more than an int
		// holds.
		total += int64_t(num) * PropModule::GetPropSellValue(type, id);
		NodeRef item = PanelUtil::CloneObj(At("LotSizeSaleUI/Item"), list);
		item->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(type, id, -1);
		item->Find<Text>("Num")->text = AsText(num);
		item->Find<Text>("Stars")->text = PieceNames::Grade(type, id);
		item->Find<Button>("")->click.Add([type, id, num] { PropModule::ShowPropInfo(type, id, num); });
	}
	SetText("LotSizeSaleUI/Desc", Word(2467) + AsText(total));
}

void BagPage::OnClickLotSizeSaleTrueBtn() {
	std::erase_if(LotSizePropList, [](const auto &prop) { return std::ranges::count(Bag(), prop) == 0; });
	if (LotSizePropList.empty()) return EndBatch();
	// If a stack has gone or its number has changed since, the question is put again with the new
	// total: asked about 5, with 4 left, nothing is sold yet.
	if (forSale != Count(LotSizePropList)) return InitLotSizeSaleUI(); // that is not what the player was asked
	int64_t total = 0;
	// Sells whole stacks and adds up what SellProp reports, so the message does not rest on the
	// earlier estimate.
	for (const auto &prop : LotSizePropList) total += BackpackModule::SellProp(prop, prop->Num);
	Toast(Word(Words::GoldEarned) + Punctuation::Colon() + AsText(total));
	EndBatch();
}

// Just hides the question; batch mode and the choice stay, so the player can go on choosing.
void BagPage::OnClickLotSizeSaleFalseBtn() { At("LotSizeSaleUI")->Show(false); }
