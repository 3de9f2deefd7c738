#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "engine/scene/Task.h"
#include "game/save/GameProperty.h"
#include "game/save/GameSystem.h"

struct BossOfWorld;

/// What belongs to the device and the account and not to one save slot: the slots, the settings, the login, purchases.
/// Two files hold it: FileSave.txt, and SaveResult.txt with the folders of the slots' last complete saves.
class FileSaveData {
public:
	static Global<FileSaveData> Me;

	int ReadSaveID = 0;   ///< the chosen slot, 0 to 4
	std::string Platform; ///< store channel of the build that last ran here
	std::vector<std::string> FileList = std::vector<std::string>(6, "0"); ///< labels of the slots; "0" is an empty one
	GameSystem GSystem;
	GameAchievement GAchievement;
	GameProperty GProperty;
	Shared<BossOfWorld> ThisBossOfWorld;
	std::string hasUserID = "false"; ///< "true" once all slot files name their owner

	bool isSaveEnd = false;                  ///< no save is being written
	std::string useFileList = "0|1|2|3|4|5"; ///< the folder of each slot's last complete save

	SAVED_FORM(FileSave, ReadSaveID, Platform, FileList, GSystem, GAchievement, GProperty, ThisBossOfWorld)
	SAVED_FORM(SaveResult, isSaveEnd, useFileList)

	FileSaveData();

	/// The id of the logged-in account; empty offline.
	static const std::string &UserID() { return Me->GSystem.LoginCallBack.userID; }

	/// A slot has two folders, n and n + 10, that are written in turn.
	static int TwinOf(int folder) { return folder < 10 ? folder + 10 : folder - 10; }
	int FolderOf(int slot) const;
	void SetFolderOf(int slot, int folder);
	bool IsUsed(int slot) const;
};
