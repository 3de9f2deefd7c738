#include "game/shop/offers/gifts/CompensationHintPanel.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(CompensationHintPanel)

void CompensationHintPanel::FirstFrame() {
	for (const char *button : {"Ret", "True"}) OnClick(button, [] { LoadPanel::ClosePanel("CompensationHintPanel"); });

	std::string told;
	Records<PropInfo> items;
	for (auto &message : std::exchange(FileSaveData::Me->GSystem.LoginCallBack.reissueList, {})) {
		told += DescFormat::GetDesc(message->info) + "\n";
		if (message->id) FileSaveData::Me->GSystem.receivedCompensations.push_back(message->id);
		for (auto &item : message->itemsJson)
			if (item->num > 0) DropModule::Merge(items, {.ID = item->id, .Type = item->type, .Num = item->num});
	}
	SetText("Message/Viewport/Content/Text", told);
	if (!items.empty()) GrantToAllGames(items);
	FileSaveData::SaveFile();
	ItemCells::Show(At("Viewport/Content/Item"), items);
	for (auto &item : items) DropModule::ShowHint(item->Type, item->ID, item->Num);
}

/// A game that cannot be read is passed over. None may keep anything of the one before.
void CompensationHintPanel::GrantToAllGames(const Records<PropInfo> &items) {
	auto folders = Split(FileSaveData::Me->useFileList, "|");
	for (size_t slot = 0; slot < FileSaveData::Me->FileList.size() && slot < folders.size(); slot++) {
		if (FileSaveData::Me->FileList[slot] == "0") continue;
		int folder = ToInt(folders[slot]);
		PlayerData::Clear();
		Guarded("a compensation", [&] {
			if (!PlayerData::Load(folder)) return;
			for (auto &item : items) DropModule::AddDropProp(item->Type, item->ID, item->Num, DropPropWay::服务端补发);
			PlayerData::Save(folder);
		});
	}
	PlayerData::Clear();
	LoadPanel::ClosePanel("TaskProgressHintPanel"); // it tells of a game that is not being played
}
