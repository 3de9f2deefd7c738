#include "game/net/updates/Restoring.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/app/text/SetLanguage.h"
#include "game/fight/death/Inheritance.h"
#include "game/login/areas/SelectAreaBase.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/save/FileSaveData.h"
#include "game/save/SlotSave.h"
#include "game/save/files/FileCompression.h"
#include "game/save/files/FileEncryption.h"
#include "game/save/files/GameFilePath.h"
#include "game/save/files/KeptSaves.h"

#include <algorithm>

// The name of the backup's folder says how far the exchange has come. While it is "waiting", the old files move aside;
// while it is "arriving", the new ones move in.

namespace {

std::string Stage(const char *name) { return GameFilePath::GetfilePath(std::string("restore.") + name); }

std::vector<std::string> SavesIn(const std::string &folder) {
	std::vector<std::string> names = Files::FoldersIn(folder);
	std::erase_if(names, [](const std::string &name) { return !ReadInt(name); });
	for (const std::string &file : Files::FilesIn(folder))
		if (file.starts_with("FileSave") || file.starts_with("SaveResult")) names.push_back(file);
	return names;
}

/// After a power cut, what was moved may have its old name as well.
bool MoveSaves(const std::string &from, const std::string &to) {
	for (const std::string &name : SavesIn(from)) {
		std::string source = from + "/" + name, target = to + "/" + name;
		if (!(Files::Exists(target) ? Files::Remove(source) : Files::Rename(source, target))) return false;
	}
	return Files::Flush(from);
}

/// What this device knows and the files cannot: who is logged in, and what has yet to be settled.
void ReadRestoredFiles() {
	GameSystem running = FileSaveData::Me->GSystem;
	bool hasPlayedHere = SelectAreaBase::IsHaveFile();
	FileSaveData::Me->useFileList = FileSaveData().useFileList;
	std::string platform = FileSaveData::Me->Platform;
	FileSaveData::ReLoadFile();
	FileSaveData::Me->Platform = platform; // the account may have played with another store's build
	FileSaveData::loadFileSaveResult();
	FileSaveData::MendSlots();
	GameSystem &system = FileSaveData::Me->GSystem;
	const LoginCallBack &login = running.LoginCallBack;
	UserInformation &user = system.userInformation;
	user.OldEmail = login.email;
	user.LastLoginTime = login.LastLoginTime;
	user.userID = login.userID;
	user.LastRaceTime = login.LastRecTime;
	system.IsLogin = running.IsLogin;
	system.AndroidOpenID = running.AndroidOpenID;
	system.OPPOLoginID = running.OPPOLoginID;
	system.accumulatedRechargeEndTime = running.accumulatedRechargeEndTime;
	system.IsChooseUserProtocol = system.IsChoosePrivacy = false;
	if (hasPlayedHere) { // each of his devices keeps its language, and is as loud as he has made it
		system.language = running.language;
		system.IsOpenMusic = running.IsOpenMusic;
		system.IsOpenSound = running.IsOpenSound;
		system.MusicVolume = running.MusicVolume;
		system.SoundVolume = running.SoundVolume;
	} else {
		SetLanguage::GrantWish();
	}
	for (const UnsettledRequest &request : running.UnsettledRequests)
		if (!std::ranges::count(system.UnsettledRequests, request)) system.UnsettledRequests.push_back(request);
	FileSaveData::SaveFile();
}

} // namespace

bool Restoring::TakeIn(const std::string &folder) {
	if (!Replace(folder)) return false;
	ReadRestoredFiles();
	return true;
}

bool Restoring::BringBack(const std::string &userID) {
	for (const std::string &kept : KeptSaves::All()) {
		const Json deviceFile = DeviceFileIn(kept);
		if (deviceFile["userID"].AsText() != userID) continue;
		Login().LastRecTime = deviceFile["GSystem"]["userInformation"]["LastRaceTime"].AsText();
		return TakeIn(kept);
	}
	return true;
}

Json Restoring::DeviceFileIn(const std::string &folder) {
	Json document = FileEncryption::FromFile(Files::Read(folder + "/FileSave.txt").value_or("")).value_or(Json());
	if (!document.IsObject() || !FileCompression::IsUsable(folder)) return {};
	try {
		FileSaveData trial;
		trial.FileSave().Read(&trial, document);
		return document;
	} catch (const SaveError &) {
		return {};
	}
}

bool Restoring::Replace(const std::string &folder) {
	SlotSave::End();
	return Finish() && FileCompression::FlushAll(folder) && Files::Rename(folder, Stage("waiting")) && Finish();
}

bool Restoring::Finish() {
	const std::string &base = GameFilePath::GetFileParPath();
	std::string waiting = Stage("waiting"), arriving = Stage("arriving"), replaced = Stage("replaced");
	if (Files::Exists(waiting) &&
	    !(Files::MakeFolder(replaced) && MoveSaves(base, replaced) && Files::Rename(waiting, arriving)))
		return false;
	if (Files::Exists(arriving) && !(MoveSaves(arriving, base) && Files::Remove(arriving))) return false;
	return KeptSaves::Keep(replaced);
}
