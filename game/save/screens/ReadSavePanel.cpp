/*
 * Shows the used slots of this device, and continues, starts or deletes a game in the chosen one.
 * The choice lives in FileSaveData as ReadSaveID, counted from 0, while ownedIndexList keeps the
 * slots that were used when the screen opened. OnClickIntoBtn loads a slot in a fixed order:
 * clear, load, verify the tokens, then run ContinueGame under a loading panel. Damage in both
 * folders leads to TellDamage instead, which may offer the account's backup.
 */
#include "game/save/screens/ReadSavePanel.h"

#include "engine/base/DateTime.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/BuildSettings.h"
#include "game/app/Log.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/login/Asking.h"
#include "game/login/areas/DataSynchronizationPanel.h"
#include "game/login/title/SelectPeoplePanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/SecondaryConfirmationPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/overlays/LoadingPanel_2.h"
#include "game/world/entry/EnterGameModule.h"

#include <algorithm>

COMPONENT_NAME(ReadSavePanel)

enum : int { NotLoaded = 9602, FilesOfTwoGames = 9603, InGroup = 9810, HasBackup = 12040, Damaged = 12041 };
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
	// ReadSaveID may point to a slot that is no longer used. With slots 1 and 3 in use and
	// ReadSaveID 0, it moves to 1.
	if (ownedIndexList.empty())
		device.ReadSaveID = 0;
	else if (!device.IsUsed(device.ReadSaveID))
		device.ReadSaveID = ownedIndexList.front();
	ShowSlots();
}

/// Now this screen is in its place, and what it has to tell opens above it.
void ReadSavePanel::FirstFrame() {
	// Counts the slots used at the opening. After a deletion the list keeps its length, so the
	// screen still behaves as one with a choice.
	if (ownedIndexList.size() < 2) OnClickIntoBtn();
}

void ReadSavePanel::ShowSlots() {
	auto &device = *FileSaveData::Me;
	// The loop below reads FileList by slot number, so it must have an entry for each of the five.
	if (device.FileList.size() < Slots) device.FileList.resize(Slots, "0");
	for (int slot = 0; slot < Slots; slot++) {
		std::string path = Format("SaveFile/{0}", slot + 1);
		// Visibility follows the list from the opening, not the present use. A slot emptied here
		// therefore stays on screen and can be chosen for a new game.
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
	// The nodes are named from 1, the slots from 0: a click on "3" chooses slot 2.
	FileSaveData::Me->ReadSaveID = ToInt(slot->name) - 1;
	ShowSlots();
}

/// A text that names the player group, if there is one.
static std::string WithGroup(int text) {
	std::string group = BuildSettings::Get("ServiceGroup");
	if (!group.empty()) group = Format(DescFormat::GetWorldStockDesc(InGroup), group);
	return Format(DescFormat::GetWorldStockDesc(text), group);
}

/// The game is damaged or gone in both of its folders. The account's backup can take the place of all games here; else
/// the player can still choose another slot, or empty this one.
void ReadSavePanel::TellDamage() {
	auto backup = ReadInt64(System().userInformation.LastRaceTime); // milliseconds
	if (Login().FileID.empty() || !backup) return Asking::TellThen(WithGroup(Damaged), {});
	// The answer comes later, when this panel may be gone. The Ref tells whether there is still
	// something to close.
	auto bringBack = [self = Ref(this)] {
		if (auto panel = Open<DataSynchronizationPanel>()) panel->Begin();
		if (self) LoadPanel::ClosePanel(self->node);
	};
	// Whole seconds are enough for the date, so the division drops the rest: 5999 ms become 5 s
	// before the zone is added.
	std::string date = DateTime::From(double(*backup / 1000 + TimeSystem::ZoneAhead)).Text();
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Format(Word(HasBackup), date), bringBack);
}

void ReadSavePanel::OnClickIntoBtn() {
	auto &device = *FileSaveData::Me;
	if (!device.IsUsed(device.ReadSaveID)) {
		Open<SelectPeoplePanel>();
		LoadPanel::ClosePanel("StartUIPanel");
		LoadPanel::ClosePanel(node);
		return;
	}
	// SlotFile::Load leaves a root as it is when its file is missing, so remains of a game loaded
	// before could otherwise mix with this one.
	PlayerData::Clear();
	try {
		if (!PlayerData::Load(device.FolderOf(device.ReadSaveID))) {
			LoadPanel::ClosePanel(node);
			return MainApp::DataException(1000041, WithGroup(NotLoaded));
		}
	} catch (const SaveError &error) {
		Log::Error("both folders of slot {0} are damaged: {1}", device.ReadSaveID, error.what());
		// The error may have come after some files were already read; that half of a game must not
		// stay in memory.
		PlayerData::Clear();
		return TellDamage();
	}
	// Can only be asked after the load, because SlotFile::Load hands in the token of each file as
	// it reads it.
	if (!FileToken::VerifyToken()) return MainApp::DataException(1000036, WithGroup(FilesOfTwoGames));
	MainApp::Me->Run(ContinueGame());
	Open<LoadingPanel_2>();
	// With two or more slots the panel stays open beneath the loading panel until ContinueGame
	// closes both.
	if (ownedIndexList.size() < 2) LoadPanel::ClosePanel(node);
}

// Static, since OnClickIntoBtn may close the panel before this resumes. The frame it waits gives
// the loading panel time to open before the game is entered.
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
	// The slot is emptied before the upload, so that the deletion is part of what is sent.
	FileSaveData::DeleteSlot(FileSaveData::Me->ReadSaveID);
	ServicesDataMethod::ZipFileToUp(); // or it would go on on other devices
	ShowSlots();
}

void ReadSavePanel::OnClickRet() { LoadPanel::ClosePanel(node); }
