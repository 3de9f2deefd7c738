/*
 * Reads, writes and repairs the device file FileSave.txt and settles which of two folders holds
 * the game of each slot. The state is shared through Me: FileList has the labels of the slots,
 * useFileList their folders, and isDamaged bars SaveFile from writing over a file that could not
 * be read. LoadOrFindSlots falls back from the file to its twin and then to the slot folders;
 * MendSlots then chooses between a slot's folders by the tokens in their files. CheckFile ties
 * saves made offline to the player who has logged in.
 */
#include "game/save/FileSaveData.h"

#include "engine/base/DateTime.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/scene/Clock.h"
#include "game/app/Log.h"
#include "game/app/MainApp.h"
#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/death/Inheritance.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/net/requests/Unsettled.h"
#include "game/net/updates/Restoring.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/save/files/DeviceTwin.h"
#include "game/save/files/FileEncryption.h"
#include "game/save/files/GameFilePath.h"
#include "game/save/files/SlotFile.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/world/WorldBaseInfo.h"

Global<FileSaveData> FileSaveData::Me;

static constexpr int Slots = 5; ///< on the screen; the lists carry a sixth entry along

FileSaveData::FileSaveData() = default;

bool FileSaveData::IsUsed(int slot) const {
	return slot >= 0 && slot < int(FileList.size()) && !FileList[slot].empty() && FileList[slot] != "0";
}

// The world's time is cut to whole days: 200000 seconds give "Keldmoor-2," and the date. MendSlots
// knows a game of day 0 by this beginning.
static std::string LabelOf(int64_t worldTime, const std::string &date) {
	return Format("Keldmoor-{0},{1}", worldTime / 86400, date);
}

std::string FileSaveData::Label() {
	return LabelOf(PlayerData::GetWorldInfo(0)->TheWorldTimeLong, DateTime::From(Clock::LocalDate()).Text());
}

// Only the twin's number counts as an entry; a missing, unreadable or foreign one means the slot's
// own folder.
int FileSaveData::FolderOf(int slot) const {
	auto folders = Split(useFileList, "|");
	bool isTwin = slot >= 0 && slot < int(folders.size()) && ReadInt(folders[slot]) == TwinOf(slot);
	return isTwin ? TwinOf(slot) : slot;
}

// Missing entries are filled with the slots' own numbers first: "0|1" with slot 3 set to folder 3
// becomes "0|1|2|3".
void FileSaveData::SetFolderOf(int slot, int folder) {
	auto folders = Split(useFileList, "|");
	while (int(folders.size()) <= slot) folders.push_back(AsText(int(folders.size())));
	folders[slot] = AsText(folder);
	useFileList = Join(folders, "|");
}

std::string FileSaveData::Text() {
	JsonWriter to;
	to.BeginObject();
	Me->FileSave().Write(&*Me, to);
	to.Key("userID");
	to.Value(Owner());
	to.Key("hasUserID");
	to.Value(Me->hasUserID);
	to.Key("systemInfo");
	to.Value(Util::GetSystemInfo());
	to.EndObject();
	return std::move(to.text);
}

// Gives false without writing while isDamaged is set, since Me does not then hold what the file
// held. The twin is renewed only after a successful write.
bool FileSaveData::SaveFile() {
	SlotSave::End();
	Unsettled::Kept unsaved;
	// A later version, which the player is asked to return to, keeps more in it than would be written now.
	bool isOfLaterVersion = ToInt(Me->GSystem.IntoMaxVersion) > ToInt(MainApp::Version);
	if (Me->isDamaged || isOfLaterVersion ||
	    !Files::Write(GameFilePath::GetfilePath("FileSave.txt"), FileEncryption::ToFile(Text())))
		return false;
	DeviceTwin::Renew();
	return true;
}

Json FileSaveData::LoadFile() {
	SlotSave::End();
	std::string path = GameFilePath::GetfilePath("FileSave.txt");
	if (!Files::Exists(path)) return {};
	// Set before reading, so that it stays set when the reading throws. Only the finished copy,
	// which has it cleared, takes the place of Me; a failure halfway leaves the other members as
	// they were.
	Me->isDamaged = true;
	Json file = PlayerData::ReadData(path);
	FileSaveData next = *Me;
	next.FileSave().Read(&next, file);
	next.hasUserID = file.Has("hasUserID") ? file["hasUserID"].AsText() : "false";
	next.isDamaged = false;
	Me = std::move(next);
	return file;
}

// A damaged file is renamed, not deleted, under the first free number. Only then may isDamaged be
// cleared and a new file be written; if the renaming fails, the error goes on to the caller and
// the bar stays.
void FileSaveData::LoadOrFindSlots() {
	std::string path = GameFilePath::GetfilePath("FileSave.txt");
	try {
		if (!LoadFile().IsNull()) return DeviceTwin::Renew();
	} catch (const SaveError &error) {
		std::string aside;
		for (int number = 1; aside.empty() || Files::Exists(aside); number++)
			aside = GameFilePath::GetfilePath(Format("FileSave-damaged-{0}.txt", number));
		if (!Files::Rename(path, aside)) throw;
		Log::Error("kept as {0}: {1}", aside, error.what());
		Me->isDamaged = false;
	}
	if (DeviceTwin::StepIn()) return;
	if (!FindSlots()) return;
	Log::Error("the slots were found by their folders");
	GameHintPanel::InitSuspension(
	    DescFormat::GetDesc("存档都在，设置丢失了，请重新选择#存檔都在，設定遺失了，請重新選擇#"
	                        "Your games are safe. The settings are lost"));
}

/// The label that a folder's save had; "0" when it does not hold a hero and his world.
static std::string FindLabel(int folder) {
	auto read = [&](const char *file, const char *key) {
		return FileSaveData::CheckFileIsField(AsText(folder) + "/" + file, key);
	};
	Json world = read("GameInfo.txt", "WorldInfo");
	if (!world.IsObject() || !read("HeroFile.txt", "hero").IsObject()) return "0";
	return LabelOf(ReadInt64(world["WorldTime"].AsText()).value_or(0),
	               read("GameInfo.txt", "gameInfoFileToken")["dateTime"].AsText());
}

// The twin is tried only if the first folder gave "0", for a label found makes the slot used.
// Which folder has the newer save is not noted here; MendSlots compares them.
bool FileSaveData::FindSlots() {
	bool isFound = false;
	for (int slot = 0; slot < Slots; slot++)
		for (int folder : {Me->FolderOf(slot), TwinOf(Me->FolderOf(slot))}) {
			if (Me->IsUsed(slot)) continue;
			Me->FileList[slot] = FindLabel(folder);
			isFound |= Me->IsUsed(slot);
		}
	return isFound;
}

// What belongs to the running session outlives the reload: the login, the recharge total and the
// diamonds in memory win over those in the file. They are copied beforehand because LoadFile
// replaces the whole of Me.
Json FileSaveData::ReLoadFile() {
	GameSystem system = Me->GSystem;
	int diamonds = Me->GProperty.Diamond;
	Json file = LoadFile();
	GameSystem &now = Me->GSystem;
	now.userInformation = system.userInformation;
	now.LoginCallBack = system.LoginCallBack;
	now.IsStartFromGameCenter = system.IsStartFromGameCenter;
	now.LoginID = system.LoginID;
	now.accumulatedRecharge = system.accumulatedRecharge;
	now.accumulatedRechargeDay = -1;
	if (system.LoginCallBack.savedDiamonds >= 0) now.SaveDiamondNum = system.SaveDiamondNum;
	Me->GProperty.Diamond = diamonds;
	return file;
}

std::string FileSaveData::ResultText() {
	JsonWriter to;
	to.BeginObject();
	Me->SaveResult().Write(&*Me, to);
	to.Key("userID");
	to.Value(Owner());
	to.EndObject();
	return std::move(to.text);
}

void FileSaveData::loadFileSaveResult() {
	std::string path = GameFilePath::GetfilePath("SaveResult.txt");
	if (!Files::Exists(path)) return;
	// The next save writes over the folder that is not named here. After a power cut the file must still say so.
	Files::Flush(GameFilePath::GetFileParPath());
	try {
		// Read into a copy, so that a damaged file changes nothing. knowsFolders then stays as it
		// was, and unless it was already set, MendSlots compares the folders itself.
		FileSaveData next = *Me;
		next.SaveResult().Read(&next, PlayerData::ReadData(path));
		next.knowsFolders = true;
		Me = std::move(next);
	} catch (const SaveError &error) {
		// The slots themselves tell what it held.
		Log::Error("{0}", error.what());
	}
}

// A save counts as complete when all its files carry matching tokens; files from two different
// saves, as an interrupted one leaves them, do not match. The time is given only on success.
bool FileSaveData::IsComplete(int folder, std::string *time) {
	FileToken first;
	for (const SlotFile &file : SlotFile::All()) {
		FileToken token;
		try {
			ReadSaved(token, CheckFileIsField(file.In(folder), file.tokenKey));
		} catch (const SaveError &) {
		}
		if (token.token.empty()) return false;
		if (first.token.empty()) first = token;
		if (!token.Compare(first)) return false;
	}
	if (time) *time = first.time;
	return true;
}

// Needs the device file and SaveResult.txt to be loaded first, since it starts from FileList,
// useFileList and knowsFolders.
void FileSaveData::MendSlots() {
	for (int slot = 0; slot < Slots; slot++) {
		if (!Me->IsUsed(slot)) continue;
		int folder = Me->FolderOf(slot), twin = TwinOf(folder);
		const auto &files = SlotFile::All();
		bool isEmpty = std::all_of(files.begin(), files.end(), [&](const SlotFile &file) {
			return !Files::Exists(GameFilePath::GetfilePath(file.In(folder)));
		});
		// With files present and the folders known from SaveResult.txt there is nothing to decide.
		// Otherwise both folders are compared.
		if (!isEmpty && Me->knowsFolders) continue;

		std::string time, twinTime;
		bool isComplete = IsComplete(folder, &time), isTwinComplete = IsComplete(twin, &twinTime);
		// The twin wins if it alone is complete or if its time is later; at equal times the slot
		// keeps its folder. Times are compared as numbers, since as text "99" would come after
		// "100".
		if (isTwinComplete && (!isComplete || ToInt(twinTime) > ToInt(time))) {
			Log::Error("the save in slot {0} goes on from folder {1}", slot, twin);
			Me->SetFolderOf(slot, twin);
		} else if (isEmpty && Me->FileList[slot].starts_with(LabelOf(0, ""))) {
			Log::Error("the save in slot {0} was never finished", slot);
			// A label of day 0 without any files or a complete twin holds nothing to recover, so
			// the slot becomes free.
			Me->FileList[slot] = "0";
		} else if (isEmpty) {
			// Who wants to go on with it is told, and can have the backup.
			Log::Error("the game in slot {0} is gone", slot);
		}
	}
}

/// The old saves move out and a device file with that text moves in, as one change that the next start would finish.
static bool ReplaceSaves(const std::string &deviceFile) {
	std::string folder = GameFilePath::GetfilePath("restore.new");
	// Each step runs only if the one before succeeded, so Replace is not reached with a folder
	// that lacks its device file. Removing the folder first clears what an earlier try left.
	return Files::Remove(folder) && Files::MakeFolder(folder) &&
	       Files::Write(folder + "/FileSave.txt", FileEncryption::ToFile(deviceFile)) && Restoring::Replace(folder);
}

// Starts the device afresh: the members are reset in memory, written as the new device file, and
// read back. The resets must come before Text(), which writes what Me holds at that moment.
bool FileSaveData::GetNullFile() {
	constexpr int NotPutAside = 1000001; // a data exception
	SlotSave::End();
	Me->useFileList = FileSaveData().useFileList;
	Me->hasUserID = "false";
	Me->ReadSaveID = 0;
	for (std::string &label : Me->FileList) label = "0";
	GameSystem &system = Me->GSystem;
	system.LoginCallBack.IsNowGame = true;
	system.IsChooseUserProtocol = system.IsChoosePrivacy = system.IsHaveEvaluate = system.IsFirstGame =
	    system.IsCanPassStory = system.IsCanPassGuild = false;
	system.GetDiamondDay = system.SaveDiamondNum = system.RechargeAmount = 0;
	system.GetStartRewardTime = system.ShowEquipNumHintDay = system.ShowActivityAnnouncementDay = 0;
	for (auto *list :
	     {&system.receivedAccumulatedRechargeList_6, &system.receiveLocalMailList, &system.receiveMuseumNormalReward,
	      &system.receiveMuseumSeniorReward, &system.receiveMuseumRankListReward, &system.receivedCompensations})
		list->clear();
	system.receivedTeamRewardList.clear();
	system.logoutState = {};
	Me->GAchievement = {};
	Me->GProperty = {};
	Me->ThisBossOfWorld = {};
	Me->Keepsakes.clear();
	Me->KeepsakePlaces = 0;
	UserInformation &user = system.userInformation;
	user.userID = user.LastRaceTime = user.OldFileID = user.OrderString = "";
	// If the exchange fails, memory is already reset while the old saves may still be there. The
	// mark keeps SaveFile from writing this empty state over them.
	Me->isDamaged = !ReplaceSaves(Text());
	if (Me->isDamaged) {
		MainApp::DataException(NotPutAside);
		return false;
	}
	DeviceTwin::Renew();
	ReLoadFile();
	return true;
}

// The slot is marked free on disk before its folders go. If that cannot be written, the folders
// are left alone.
bool FileSaveData::DeleteSlot(int slot) {
	SlotSave::End();
	Me->FileList[slot] = "0";
	Me->SetFolderOf(slot, slot);
	// A used slot without files would be taken for a damaged one.
	if (!SaveFile()) return false;
	bool isRemoved = Files::Remove(GameFilePath::GetfilePath(AsText(slot)));
	// The twin is removed even if the first removal failed; the result is true only if both
	// succeeded.
	return Files::Remove(GameFilePath::GetfilePath(AsText(TwinOf(slot)))) && isRemoved;
}

// Clears a folder and its twin, and goes on past a file that cannot be removed. Labels and
// useFileList are left to the caller.
bool FileSaveData::DeleteFile(int folder) {
	SlotSave::End();
	bool isDeleted = true;
	for (int one : {folder, TwinOf(folder)})
		for (const SlotFile &file : SlotFile::All())
			isDeleted &= Files::Remove(GameFilePath::GetfilePath(file.In(one)));
	return isDeleted;
}

// Gives null for a missing or unreadable file and logs the latter, so callers need not catch. Bind
// reads its files directly instead, because there an unreadable one must stop the work.
Json FileSaveData::CheckFileIsField(const std::string &fileName, const std::string &fieldName) {
	std::string path = GameFilePath::GetfilePath(fileName);
	if (!Files::Exists(path)) return {};
	try {
		return PlayerData::ReadData(path)[fieldName];
	} catch (const SaveError &error) {
		Log::Error("{0}", error.what());
		return {};
	}
}

/// Stamps the files of a slot's last complete save with the player's id. False when one has another owner, which the
/// player has been told.
bool FileSaveData::Bind(int folder) {
	for (const SlotFile &file : SlotFile::All()) {
		std::string path = GameFilePath::GetfilePath(file.In(folder));
		if (file.name == std::string_view("PetRecords.txt") || !Files::Exists(path)) continue;
		Json document = PlayerData::ReadData(path);
		if (document.IsNull()) continue;
		// For player "u7" and folder 2 this is "u7_2". A file with "_2" was saved offline and is
		// stamped; "u7_3" or another player's id is refused, and so is a stamp without a folder.
		std::string stamp = UserID() + "_" + AsText(folder);
		if (document.Has("userID")) {
			auto parts = Split(document["userID"].AsText(), "_");
			bool isMine = parts[0] == UserID() || parts[0].empty(); // offline nobody owned it
			if (parts.size() < 2 || !isMine || parts[1] != AsText(folder)) {
				MainApp::DataException(parts.size() < 2 ? 1000022 : 1000021);
				return false;
			}
			// Already stamped by this player, so binding can be repeated after an interruption.
			if (!parts[0].empty()) continue;
		}
		document.Set("userID", stamp);
		if (!PlayerData::WriteData(document, path)) throw SaveError(path + ": cannot be written");
	}
	return true;
}

// Does nothing without a login. Once bound, it only checks that the device file has no other
// owner; the slots are gone through only while hasUserID is "false".
Task FileSaveData::CheckFile() {
	if (UserID().empty()) co_return;
	Json owner = CheckFileIsField("FileSave.txt", "userID");
	bool isBound = Me->hasUserID == "true";
	if (owner.IsNull()) {
		MainApp::DataException(1000020);
		co_return;
	}
	if (isBound || Me->hasUserID != "false") {
		bool isMine = owner.AsText().empty() || owner.AsText() == UserID();
		if (!isBound || !isMine) MainApp::DataException(1000023);
		co_return;
	}

	Open<LoadingPanel>();
	for (int slot = 0; slot < Slots; slot++) {
		co_await NextFrame();
		// Other code may run during the wait for the next frame, so a save begun there is ended
		// before the slot's folder is looked up.
		SlotSave::End();
		int folder = Me->FolderOf(slot);
		if (!Me->IsUsed(slot)) {
			DeleteFile(slot);
			continue;
		}
		// The older save goes only when the newer one is known to be sound.
		try {
			// On a foreign owner hasUserID stays "false", so a later call starts the binding
			// again.
			if (!Bind(folder)) co_return;
		} catch (const SaveError &error) {
			Log::Error("{0}", error.what());
			continue;
		}
		for (const SlotFile &file : SlotFile::All()) Files::Remove(GameFilePath::GetfilePath(file.In(TwinOf(folder))));
	}
	// Set only after the loop has passed all slots; setting it earlier would make an interrupted
	// run look finished.
	Me->hasUserID = "true";
	SaveFile();
	LoadPanel::ClosePanel("LoadingPanel");
}

// Compares a device file with the login. An id that is empty on either side cannot conflict,
// except that an empty user id in the file fails unless userIDCanNull is set. The result is filled
// before any check, so it is there after a refusal too.
bool FileSaveData::CheckFile(const Json &document, bool userIDCanNull, OrderedMap<std::string, std::string> *result) {
	const LoginCallBack &login = Me->GSystem.LoginCallBack;
	std::string userID(Trim(login.userID)), loginID(Trim(login.LoginID));
	std::string fileUserID(Trim(document["userID"].AsText()));
	const Json &system = document["GSystem"];
	std::string fileLoginID = system["userInformation"]["OldLoginID"].AsText();
	if (result) {
		(*result)["userID"] = login.userID;
		(*result)["fileUserID"] = fileUserID;
		// The two login ids stand the wrong way round; that is how the game service reads them.
		if (system.IsObject()) (*result)["loginID"] = fileLoginID;
		(*result)["fileLoginID"] = login.LoginID;
	}
	if (!userIDCanNull && fileUserID.empty()) return false;
	fileLoginID = Trim(fileLoginID);
	const char *fault = nullptr;
	// The user id is judged first; if both ids differ, only that one is logged.
	if (!fileUserID.empty() && !userID.empty() && fileUserID != userID)
		fault = "UserID";
	else if (!loginID.empty() && !fileLoginID.empty() && loginID != fileLoginID)
		fault = "OldLoginID";
	if (fault) Log::Error("FileSave.txt  {0}错误", fault);
	return !fault;
}
