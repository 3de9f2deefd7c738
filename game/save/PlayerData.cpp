/*
 * Holds the game in play and moves it between memory and a slot's folder. The getters pick the
 * record of the world in which the player is. Load reads the files of a folder into the roots and
 * turns to the twin folder when a SaveError is thrown on the way; Clear empties the roots in
 * between. Save and Load both call SlotSave::End before they touch the files.
 */
#include "game/save/PlayerData.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/app/Log.h"
#include "game/app/text/DescFormat.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/strengthen/GameStrengthenInfo.h"
#include "game/items/Backpack.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameEnd.h"
#include "game/save/GameInfoData.h"
#include "game/save/PetRecords.h"
#include "game/save/SlotSave.h"
#include "game/save/files/FileEncryption.h"
#include "game/save/files/GameFilePath.h"
#include "game/save/files/SlotFile.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/offers/FirstChargeData.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarNature.h"
#include "game/ui/GameHintPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/MonsterInfo.h"
#include "game/units/RaceInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/places/ProgressInfo.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/worldmap/ResourceMapInfo.h"

Global<PlayerData> PlayerData::Me;

PlayerData::PlayerData() = default;

using namespace RemakeMap;

HeroInfo *PlayerData::GetHero() {
	if (!MapManager::OnMainIsland()) return &*HeroDataManager::GetHeroData();
	// ID 0 marks a hero that was never set; his place is then filled from the remade world before
	// it is handed out.
	if (Me->hero->ID == 0) Me->hero = HeroDataManager::GetHeroData();
	return &*Me->hero;
}
Backpack *PlayerData::GetbackpackInfo() {
	if (!MapManager::OnMainIsland()) return &*BackpackManager::GetBackpack();
	// Checked on each call, so a backpack that has become empty is replaced as well. A pointer
	// from an earlier call need not be the present one.
	if (Me->backpackInfo->PropList.empty()) Me->backpackInfo = BackpackManager::GetBackpack();
	return &*Me->backpackInfo;
}
Records<Pet> &PlayerData::GetPetHouse() {
	if (!MapManager::OnMainIsland()) return *PetHouseManager::GetPetHouse();
	if (Me->PetHouse->empty()) Me->PetHouse = PetHouseManager::GetPetHouse();
	return *Me->PetHouse;
}
WorldBaseInfo *PlayerData::GetWorldInfo() { return GetWorldInfo(int(MapManager::GetMapType())); }
WorldBaseInfo *PlayerData::GetWorldInfo(int mapType) {
	// Only 0 is answered from this class; other numbers are passed on as a MapType.
	return mapType == 0 ? &*Me->WorldInfo : &*EnvironmentDataManager::GetWorldBaseInfo(MapType(mapType));
}

void PlayerData::Clear() {
	// These two flags are all that is carried over. The rest, file tokens and user ids included,
	// goes back to its defaults.
	PlayerData next;
	next.isPaying = Me->isPaying;
	next.IsStartGame = Me->IsStartGame;
	Me = std::move(next);
	*GameInfoData::Me = {};
	*PetRecords::Me = {};
	GameEnd::ForgetAll();
}

Json PlayerData::ReadData(const std::string &path) {
	// Stands when the file cannot be read at all, as FromFile is not called then; otherwise
	// FromFile can put its own reason here.
	std::string fault = "cannot be read";
	auto content = Files::Read(path);
	auto document = content ? FileEncryption::FromFile(*content, &fault) : std::nullopt;
	if (!document) throw SaveError(path + ": " + fault);
	return std::move(*document);
}

bool PlayerData::WriteData(const Json &json, const std::string &path) {
	return Files::Write(path, FileEncryption::ToFile(json.Write()));
}

std::vector<SlotFile> PlayerData::SlotFiles() {
	PlayerData &me = *Me;
	// A member is found by its offset from the root, so the member list and the root in one entry
	// must belong to the same object.
	return {
	    {"HeroFile.txt", "heroFileFileToken", "heroFileUserID", 1000005, 1000004, 1000003, me.HeroFileMembers(), &me,
	     me.heroFileFileToken, me.heroFileUserID},
	    {"GameInfo.txt", "gameInfoFileToken", "gameInfoUserID", 1000008, 1000007, 1000006, me.GameInfoMembers(), &me,
	     me.gameInfoFileToken, me.gameInfoUserID},
	    {"MonsterRace.txt", "monsterRaceFileToken", "monsterRaceUserID", 1000011, 1000010, 1000009,
	     me.MonsterRaceMembers(), &me, me.monsterRaceFileToken, me.monsterRaceUserID},
	    {"MapWidget.txt", "mapWidgetFileToken", "mapWidgetUserID", 1000014, 1000013, 1000012, me.MapWidgetMembers(),
	     &me, me.mapWidgetFileToken, me.mapWidgetUserID},
	};
}

bool PlayerData::Save(int folder, const FileToken *save) {
	SlotSave::End();
	return SlotSave(folder, save).Write();
}

/// Whether a folder has that file; a cut or emptied one may be as good as none.
static bool Has(int folder, const SlotFile &file) {
	// A file of 0 or 1 bytes counts as missing.
	return Files::Size(GameFilePath::GetfilePath(file.In(folder))) > 1;
}

/// One pass over a folder's files. A folder without the hero and his world is damaged.
static bool LoadFolder(int folder) {
	// Load may run this twice. Tokens from the first folder must not be compared with those of its
	// twin.
	FileToken::ClearVerifyToken();
	const auto &files = SlotFile::All();
	if (!(Has(folder, files[0]) && Has(folder, files[1]))) throw SaveError(AsText(folder) + ": files are missing");
	// Stops at the first file that answers false and leaves the later ones unread. Load hands that
	// answer on without trying the twin; only a SaveError leads there.
	return std::all_of(files.begin(), files.end(), [&](auto &file) { return file.Load(folder); });
}

bool PlayerData::Load(int folder) {
	SlotSave::End();
	int twin = FileSaveData::TwinOf(folder);
	try {
		if (!LoadFolder(folder)) return false;
		const auto &files = SlotFile::All();
		bool hasAll = std::all_of(files.begin(), files.end(), [&](auto &file) { return Has(folder, file); });
		// Missing files or tokens that do not agree are reason enough to go back only if the twin
		// is complete. Otherwise the folder just read is kept, as the twin would be no better.
		if (!(hasAll && FileToken::VerifyToken()) && FileSaveData::IsComplete(twin))
			throw SaveError(AsText(folder) + ": no complete save");
	} catch (const SaveError &error) {
		Log::Error("{0}; taking folder {1} instead", error.what(), twin);
		// The failed pass may have filled part of the roots, and reading leaves members alone that
		// a file does not name. Without this, values of the damaged folder would mix with those of
		// the twin.
		Clear();
		// A SaveError from here is not caught again and leaves Load, with the slot's folder
		// unchanged.
		if (!LoadFolder(twin)) return false;
		// Comes after the twin was read, so that a failed attempt does not switch the slot over.
		// The last decimal digit of a folder is its slot: 12 belongs to slot 2.
		FileSaveData::Me->SetFolderOf(folder % 10, twin);
		GameHintPanel::InitSuspension(
		    DescFormat::GetDesc("最近的存档损坏了，已回到上一次存档#最近的存檔損壞了，已回到上一次存檔"
		                        "#The last save was damaged. This is the one before it."));
	}
	// Reached only with a loaded game, from either folder; the early returns skip both calls.
	RemakeMap::JoinWithPlayer();
	MailSystem::MailBoxSystem::Init();
	return true;
}
