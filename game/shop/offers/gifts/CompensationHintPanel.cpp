#include "game/shop/offers/gifts/CompensationHintPanel.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/ui/LoadPanel.h"
#include "game/units/PetData.h"
#include "game/units/hero/EquipManager.h"

#include <algorithm>

COMPONENT_NAME(CompensationHintPanel)

void CompensationHintPanel::FirstFrame() {
	for (const char *button : {"Ret", "True"}) OnClick(button, [] { LoadPanel::ClosePanel("CompensationHintPanel"); });

	std::string told;
	Records<PropInfo> items;
	auto messages = std::exchange(FileSaveData::Me->GSystem.LoginCallBack.reissueList, {});
	for (auto &message : messages) {
		told += DescFormat::GetDesc(message->info) + "\n";
		for (auto &item : message->itemsJson)
			if (item->num > 0) DropModule::Merge(items, {.ID = item->id, .Type = item->type, .Num = item->num});
	}
	SetText("Message/Viewport/Content/Text", told);
	bool areSaved = items.empty() || GrantToAllGames(messages);
	for (auto &message : messages) // else the next login brings it to those who lack it
		if (message->id && areSaved) FileSaveData::Me->GSystem.receivedCompensations.push_back(message->id);
	FileSaveData::SaveFile();
	ItemCells::Show(At("Viewport/Content/Item"), items);
	for (auto &item : items) DropModule::ShowHint(item->Type, item->ID, item->Num);
}

/// To the present game, unless it had it before a kill.
static void Grant(const reissueMsg &message) {
	auto &had = PlayerData::Me->ThisFileShopInfo->compensations;
	if (message.id && std::ranges::count(had, message.id)) return;
	if (message.id) had.push_back(message.id);
	for (auto &item : message.itemsJson)
		if (item->num > 0) DropModule::AddDropProp(item->type, item->id, item->num, DropPropWay::服务端补发);
}

/// A game that cannot be read is passed over. None may keep anything of the one before.
bool CompensationHintPanel::GrantToAllGames(const Records<reissueMsg> &messages) {
	FileSaveData &device = *FileSaveData::Me;
	bool areSaved = true;
	for (int slot = 0; slot < int(device.FileList.size()); slot++) {
		if (!device.IsUsed(slot)) continue;
		PlayerData::Clear();
		Guarded("a compensation", [&] {
			if (!PlayerData::Load(device.FolderOf(slot))) return;
			// An older game holds some of them in places that are not written any more.
			PetData::RecyclingPet();
			EquipManager::Me().CheckEquip();
			for (auto &message : messages) Grant(*message);
			std::string label = device.FileList[slot]; // nobody has played
			SlotSave::Begin(slot);
			SlotSave::End();
			device.FileList[slot] = label;
			areSaved &= device.isSaveEnd;
		});
	}
	PlayerData::Clear();
	LoadPanel::ClosePanel("TaskProgressHintPanel"); // it tells of a game that is not being played
	return areSaved;
}
