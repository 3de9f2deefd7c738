#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "engine/scene/Task.h"
#include "game/save/GameProperty.h"
#include "game/save/GameSystem.h"

struct BossOfWorld;
namespace Dead {
struct InheritanceData;
}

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
	Records<Dead::InheritanceData> Keepsakes; ///< of a game that was given up, until the next one is entered
	int KeepsakePlaces = 0;                   ///< and how many places it had for them
	std::string hasUserID = "false";          ///< "true" once all slot files name their owner

	bool isSaveEnd = false;                  ///< no save is being written
	std::string useFileList = "0|1|2|3|4|5"; ///< the folder of each slot's last complete save

	SAVED_FORM(FileSave, ReadSaveID, Platform, FileList, GSystem, GAchievement, GProperty, ThisBossOfWorld,
	           (Keepsakes, UnlessEmpty), (KeepsakePlaces, UnlessEmpty))
	SAVED_FORM(SaveResult, isSaveEnd, useFileList)

	FileSaveData();

	/// The id of the logged-in account; empty offline.
	static const std::string &UserID() { return Me->GSystem.LoginCallBack.userID; }
	/// Whose the saves are: that account's, and offline the last one's. Empty before the first login.
	static const std::string &Owner() { return UserID().empty() ? Me->GSystem.userInformation.userID : UserID(); }
	bool IsUsed(int slot) const;
	/// What a slot is called that is saved now: the world day and the device's time.
	static std::string Label();
	/// A slot has two folders, n and n + 10, that are written in turn. This is the one with its last complete save.
	int FolderOf(int slot) const;
	void SetFolderOf(int slot, int folder);
	static int TwinOf(int folder) { return folder < 10 ? folder + 10 : folder - 10; }

	/// FileSave.txt. A file that could not be read is never written over: SaveFile then does nothing.
	static std::string Text();
	static bool SaveFile();
	/// Gives the document, or null when there is no file. Throws a SaveError, and changes nothing, when it is damaged.
	static Json LoadFile();
	/// At the start. A damaged file is kept under another name, and settings begin anew; so they do when the file is
	/// gone. The slots are then found by their folders.
	static void LoadOrFindSlots();
	/// Reads the file again, but keeps who is logged in and what the game service knows better.
	static Json ReLoadFile();

	/// SaveResult.txt. Writing it is what makes a slot's new save valid.
	static std::string ResultText();
	static void loadFileSaveResult();
	/// After both were read: what a crash or a damaged file has left of the slots. A used slot goes on with the newest
	/// complete save that it has; one whose first save was never finished is empty.
	static void MendSlots();

	/// Whether a folder holds all files of one save, and when that save was made.
	static bool IsComplete(int folder, std::string *time = nullptr);

	/// Begins anew for another account or store channel: settings stay, slots and possessions move to
	/// KeptSaves. When that fails the game stops, and nothing is written any more.
	static bool GetNullFile();
	/// Empties a slot and removes its folders.
	static bool DeleteSlot(int slot);
	/// Deletes the save files of one folder and its twin.
	static bool DeleteFile(int folder);

	/// What a save file holds under a name; null when there is no such file or name, or the file is damaged.
	static Json CheckFileIsField(const std::string &fileName, const std::string &fieldName);
	/// Writes the logged-in player's id into all files of the used slots, once for a device, and removes their older
	/// saves. From then on it is checked.
	static Task CheckFile();
	/// Whether a device file belongs to the logged-in player. `result` gets both sides of the comparison for a report.
	static bool CheckFile(const Json &document, bool userIDCanNull,
	                      OrderedMap<std::string, std::string> *result = nullptr);

private:
	static bool FindSlots();
	static bool Bind(int folder);

	bool isDamaged = false;    ///< FileSave.txt could not be read
	bool knowsFolders = false; ///< SaveResult.txt was read or written
};

/// What the device keeps for all saves, and what the service told at the last login.
inline GameSystem &System() { return FileSaveData::Me->GSystem; }
inline LoginCallBack &Login() { return System().LoginCallBack; }
