/*
 * Lists the pieces of one equipment type from the bag that belongs to the place of operation, best
 * stars first. Init stores type and place, and InitEquipList builds the entries from them, also
 * each time the screen is uncovered. A tap looks the piece up in the bag afresh and hands it to
 * PropInfoPanel, with callbacks that lead back to the panel owning that bag.
 */
#include "game/units/hero/BagEquipListPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/Backpack.h"
#include "game/items/PieceNames.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/equipment_def.h"

COMPONENT_NAME(BagEquipListPanel)
SCREEN(BagEquipListPanel, .taps = Screen::Guided)

using PropType::Equipment;

// Returns the live list, not a copy, so positions found in it hold only until the bag changes.
static Records<PropInfo> &Bag(OperationPlace place) {
	return place == OperationPlace::NewMap ? OutMapSystem::Instance->outBackpack.propList
	                                       : PlayerData::GetbackpackInfo()->PropList;
}

void BagEquipListPanel::Created() {
	OnClick("Ret", &BagEquipListPanel::OnClose);
	OnClick("TrueBtn", &BagEquipListPanel::OnClose);
	// A piece may have been sold or put on from the panel above, so the list is made anew.
	Uncovered::screens->Add(*this, [this] { InitEquipList(); });
}

void BagEquipListPanel::Init(int EquipType, OperationPlace operationPlace) {
	ThisEquipType = EquipType;
	this->operationPlace = operationPlace;
	SetText("Title", Word(119));
	SetText("TrueBtn/Text", Word(Words::Confirm));
	InitEquipList();
}

void BagEquipListPanel::InitEquipList() {
	struct Entry {
		int star, name;
		std::shared_ptr<PropInfo> piece;
	};
	std::vector<Entry> entries;
	for (const auto &piece : Bag(operationPlace)) {
		auto *row = piece->Type == Equipment ? CSV::equipment_def::Find(piece->ID) : nullptr;
		// Besides the type, a piece needs a map_attack of 0 and one to five stars to be listed.
		if (row && row->equip_type() == ThisEquipType && row->map_attack() == 0 && row->equip_star() >= 1 &&
		    row->equip_star() <= 5)
			entries.push_back({row->equip_star(), row->name_id(), piece});
	}
	// More stars come first, then the lower name ID: stars 3, 5, 3 with names 20, 40, 10 become
	// 5/40, 3/10, 3/20. Equal pieces keep their order in the bag.
	std::stable_sort(entries.begin(), entries.end(), [](const Entry &a, const Entry &b) {
		return a.star != b.star ? a.star > b.star : a.name < b.name;
	});

	NodeRef content = At("Scroll View/Viewport/Content");
	// Without this, each rebuild would add the same pieces a second time.
	DeleteNoUsePanel::DeleteChild(content, "");
	for (const auto &[star, name, piece] : entries) {
		NodeRef entry = PanelUtil::CloneObj(At("Item"), content);
		// Named by the position in the bag, not in the sorted list: the third piece of the bag is
		// "2" even when it is shown first.
		entry->name = AsText(int(std::ranges::find(Bag(operationPlace), piece) - Bag(operationPlace).begin()));
		entry->Find<Image>("Icon")->sprite = LoadSprite::Getequipment(piece->ID);
		entry->Find<Text>("Durability")->text = AsText(piece->Durable);
		entry->Find<Text>("Stars")->text = PieceNames::Stars(piece->ID);
		// Holds the piece itself, because its index may shift while the list is open.
		entry->Find<Button>("")->click.Add([this, piece] { OnClickEquipItem(piece); });
	}
	enum : int { TapToSee = 2237, NoneHere = 2229, NoneInBag = 12284, OnlyStored = 13881 };
	// Outside the normal place the warehouse is not asked. In the normal place the text depends on
	// whether the warehouse holds a piece of this type.
	int lacking = operationPlace != OperationPlace::Normal                        ? NoneHere
	              : Warehouse::WarehouseSystem::Instance->HasEquip(ThisEquipType) ? OnlyStored
	                                                                              : NoneInBag;
	SetText("Null", entries.empty() ? Word(lacking) : "");
	SetText("Hint", entries.empty() ? "" : Word(TapToSee));
}

void BagEquipListPanel::OnClickEquipItem(const std::shared_ptr<PropInfo> &piece) {
	auto &bag = Bag(operationPlace);
	// Compares pointers, so two pieces of the same kind are told apart.
	auto found = std::find(bag.begin(), bag.end(), piece);
	if (found == bag.end()) return InitEquipList(); // it has left the bag meanwhile
	int index = int(found - bag.begin());

	PropSubject item{.type = piece->Type, .id = piece->ID, .num = piece->Num, .inBag = true, .place = operationPlace};
	if (operationPlace == OperationPlace::Normal) {
		// The callbacks below pass on only a count, so the owning panel is told beforehand which
		// position is meant.
		if (PlayerInfoPanel::Me) PlayerInfoPanel::Me->SetClickBagPropIndex(index);
		item.sell = [](int count) { PlayerInfoPanel::Me->SellPropNum(count); };
		item.use = [](int count) { PlayerInfoPanel::Me->UsePropNum(count); };
	} else {
		if (OutMapBagPanel::Me) OutMapBagPanel::Me->SetClickBagPropIndex(index);
		item.sell = [](int count) { OutMapBagPanel::Me->SellProp(count); };
		item.use = [](int count) { OutMapBagPanel::Me->UseProp(count); };
	}
	if (auto panel = Open<PropInfoPanel>()) panel->Init(std::move(item));
}

void BagEquipListPanel::OnClose() { LoadPanel::ClosePanel(node); }
