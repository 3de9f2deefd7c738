#include "game/save/screens/ReadSavePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/BuildSettings.h"
#include "game/app/Log.h"
#include "game/app/MainApp.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/login/title/SelectPeoplePanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/SecondaryConfirmationPanel.h"
#include "game/ui/overlays/LoadingPanel_2.h"
#include "game/world/entry/EnterGameModule.h"

#include <algorithm>

COMPONENT_NAME(ReadSavePanel)

enum : int { NotLoaded = 9602, FilesOfTwoGames = 9603, InGroup = 9810 };
static constexpr int Slots = 5;

void ReadSavePanel::Created() {
	OnClick("Into", &ReadSavePanel::OnClickIntoBtn);
	OnClick("Delete", &ReadSavePanel::OnClickDeletBtn);
	OnClick("Ret", &ReadSavePanel::OnClickRet);
	for (int slot = 0; slot < Slots; slot++) OnClick(Format("SaveFile/{0}", slot + 1), &ReadSavePanel::OnClickFileUnit);
	SetText("Title", DescFormat::GetWorldStockDesc(187));
	SetText("Delete/Text", DescFormat::GetWorldStockDesc(186));

	auto &device = *FileSaveData::Me;
	for (int slot = 0; slot < Slots; slot++)
		if (device.IsUsed(slot)) ownedIndexList.push_back(slot);
	if (ownedIndexList.empty())
		device.ReadSaveID = 0;
	else if (!device.IsUsed(device.ReadSaveID))
		device.ReadSaveID = ownedIndexList.front();
	ShowSlots();
	if (ownedIndexList.size() < 2) OnClickIntoBtn();
}

void ReadSavePanel::ShowSlots() {
	auto &device = *FileSaveData::Me;
	if (device.FileList.size() < Slots) device.FileList.resize(Slots, "0");
	for (int slot = 0; slot < Slots; slot++) {
		std::string path = Format("SaveFile/{0}", slot + 1);
		bool isOwned = std::count(ownedIndexList.begin(), ownedIndexList.end(), slot) > 0;
		At(path)->Show(isOwned);
		SetText(path + "/Text", device.IsUsed(slot) ? device.FileList[slot] : DescFormat::GetWorldStockDesc(184));
		Find<Image>(path)->sprite = LoadSprite::GetCommen(slot == device.ReadSaveID ? "Save_2" : "Save_1");
	}
	// In a slot that has been emptied a new game begins.
	bool isUsed = device.IsUsed(device.ReadSaveID);
	SetText("Into/Text", DescFormat::GetWorldStockDesc(isUsed ? 185 : 183));
	At("Delete")->Show(isUsed);
}

void ReadSavePanel::OnClickFileUnit(NodeRef slot) {
	FileSaveData::Me->ReadSaveID = ToInt(slot->name) - 1;
	ShowSlots();
}

/// The program ends with that message, which names the player group if there is one.
static void EndWith(int code, int text) {
	std::string group = BuildSettings::Get("ServiceGroup");
	if (!group.empty()) group = Format(DescFormat::GetWorldStockDesc(InGroup), group);
	MainApp::DataException(code, Format(DescFormat::GetWorldStockDesc(text), group));
}

void ReadSavePanel::OnClickIntoBtn() {
	auto &device = *FileSaveData::Me;
	if (!device.IsUsed(device.ReadSaveID)) {
		Open<SelectPeoplePanel>();
		LoadPanel::ClosePanel("StartUIPanel");
		LoadPanel::ClosePanel(node);
		return;
	}
	bool isLoaded = false;
	PlayerData::Clear();
	try {
		isLoaded = PlayerData::Load(device.FolderOf(device.ReadSaveID));
	} catch (const SaveError &error) {
		Log::Error("both folders of slot {0} are damaged: {1}", device.ReadSaveID, error.what());
	}
	if (!isLoaded) {
		LoadPanel::ClosePanel(node);
		return EndWith(1000041, NotLoaded);
	}
	if (!FileToken::VerifyToken()) return EndWith(1000036, FilesOfTwoGames);
	MainApp::Me->Run(ContinueGame());
	Open<LoadingPanel_2>();
	if (ownedIndexList.size() < 2) LoadPanel::ClosePanel(node);
}

Task ReadSavePanel::ContinueGame() {
	co_await NextFrame();
	EnterGameModule::ContinueGame(true);
	for (const char *panel : {"StartUIPanel", "ReadSavePanel", "LoadingPanel_2"}) LoadPanel::ClosePanel(panel);
}

void ReadSavePanel::OnClickDeletBtn() {
	if (!FileSaveData::Me->IsUsed(FileSaveData::Me->ReadSaveID)) return;
	if (auto panel = Open<SecondaryConfirmationPanel>())
		panel->Init(DescFormat::GetWorldStockDesc(188), [self = Ref(this)](bool IsTrue) {
			if (self) self->DeleteCallBack(IsTrue);
		});
}

void ReadSavePanel::DeleteCallBack(bool IsTrue) {
	if (!IsTrue) return;
	FileSaveData::DeleteSlot(FileSaveData::Me->ReadSaveID);
	ShowSlots();
}

void ReadSavePanel::OnClickRet() { LoadPanel::ClosePanel(node); }
