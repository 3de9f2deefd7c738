#include "game/save/files/SlotFile.h"

#include "engine/base/Json.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/app/Log.h"
#include "game/app/MainApp.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/save/files/FileEncryption.h"
#include "game/save/files/GameFilePath.h"

const std::vector<SlotFile> &SlotFile::All() {
	static const std::vector<SlotFile> all = [] {
		std::vector<SlotFile> files = PlayerData::SlotFiles();
		files.push_back(GameInfoData::File());
		files.push_back(PetRecords::File());
		return files;
	}();
	return all;
}

/// "5001_13": the owner and the folder.
static std::string StampOf(int folder) { return FileSaveData::Owner() + "_" + AsText(folder); }

/// Whether a stamp names this folder, and the owner of the device's saves. A game that was begun before any login has
/// none yet and belongs to whoever logs in first.
static bool Fits(std::string_view stamp, int folder) {
	auto parts = Split(stamp, "_");
	return (parts[0] == FileSaveData::Owner() || parts[0].empty()) && parts[1] == AsText(folder);
}

std::string SlotFile::In(int folder) const { return AsText(folder) + "/" + name; }

std::string SlotFile::Text(int folder, const FileToken *save) const {
	if (save) token = *save;
	if (owner.empty()) owner = FileSaveData::Owner();
	JsonWriter to;
	to.text.reserve(length + length / 8);
	to.BeginObject();
	to.Key(tokenKey);
	WriteSaved(token, to);
	members.Write(root, to);
	to.Key(ownerKey);
	to.Value(owner);
	to.Key("userID");
	to.Value(StampOf(folder));
	to.EndObject();
	length = to.text.size();
	return std::move(to.text);
}

bool SlotFile::Load(int folder) const {
	std::string path = GameFilePath::GetfilePath(In(folder));
	if (!Files::Exists(path)) return true;
	Json file = PlayerData::ReadData(path);
	if (file.IsNull()) return true;
	if (!file.IsObject()) throw SaveError(path + ": holds no save");

	struct {
		const char *fault;
		int code;
	} const faults[] = {
	    {}, {"_没有userID", noUserID}, {"_userID格式错误", badUserID}, {"_userID错误或存档编号错误", foreign}};
	Check check = CheckOwner(folder, file);
	if (check == Check::Foreign && foreign == 0) return true;
	if (check != Check::Fits) {
		const auto &[fault, code] = faults[int(check)];
		Log::Error(std::string(name) + fault);
		MainApp::DataException(code);
		return false;
	}
	try {
		if (file.Has(tokenKey)) {
			token = {};
			ReadSaved(token, file[tokenKey]);
		}
		FileToken::AddVerifyToken(token.token);
		if (file.Has(ownerKey)) owner = file[ownerKey].AsText();
		members.Read(root, file);
	} catch (const SaveError &error) {
		throw SaveError(In(folder) + ": " + error.what());
	}
	return true;
}

SlotFile::Check SlotFile::CheckOwner(int folder, const Json &file) const {
	if (!file.Has("userID")) return Check::NoUserID;
	std::string stamp = file["userID"].AsText();
	if (stamp.find('_') == std::string::npos) return Check::BadUserID;
	return Fits(stamp, folder) && TwinAgrees(folder) ? Check::Fits : Check::Foreign;
}

/// The same file in the slot's other folder must not be another player's. One that cannot be read is nobody's.
bool SlotFile::TwinAgrees(int folder) const {
	int twin = FileSaveData::TwinOf(folder);
	std::string path = GameFilePath::GetfilePath(In(twin));
	if (!Files::Exists(path)) return true;
	// The stamp is the last that stands in a file. When it is as it should be, the rest need not be read.
	std::string text = FileEncryption::EndOfFile(Files::Read(path).value_or(""));
	if (text.ends_with(Format("\"userID\":\"{0}\"}", StampOf(twin)))) return true;
	try {
		Json stamp = PlayerData::ReadData(path)["userID"];
		if (stamp.IsNull()) return true;
		text = stamp.AsText();
	} catch (const SaveError &error) {
		// No damage to the game: it was killed while it wrote the folder that does not count.
		Log::Warning("{0}", error.what());
		return true;
	}
	return text.find('_') != std::string::npos && Fits(text, twin);
}
