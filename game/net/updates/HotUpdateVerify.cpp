/*
 * Installs downloaded tables by way of a folder whose name marks it as complete, and keeps a
 * record of their SHA-1 digests. Install writes the extended record into the new folder, renames
 * the folder and lets FinishInstalling move everything into place. At the start VerifyAssets
 * repeats that last step if it was cut short, and then compares the tables with the record.
 */
#include "game/net/updates/HotUpdateVerify.h"

#include "engine/files/Files.h"
#include "game/app/MainApp.h"
#include "game/net/updates/EncryptHelper.h"
#include "game/save/files/FileCompression.h"
#include "game/save/files/GameFilePath.h"

Global<std::string> HotUpdateVerify::TabVersion{PackagedVersion};

namespace {

/// Once a folder has this name, its tables and the record in it count as installed.
std::string Arriving() { return GameFilePath::GetfilePath("tab.arriving"); }

bool IsOfThisClient(const Json &record) { return record["GameVersion"].Text() == MainApp::Version; }

/// The present record, with these tables of a folder added. Null when one of them cannot be read.
Json Extended(const std::string &folder, const std::string &tabVersion, const std::vector<std::string> &tabList) {
	Json record = HotUpdateVerify::GetVerifyConfig();
	// Tables recorded for another version of the client are forgotten, so the new record begins
	// with the named ones alone.
	if (!IsOfThisClient(record)) record = {};
	// Earlier entries stay and named ones get a new digest: a record of A and B, extended by B and
	// C, keeps A, renews B and gains C.
	Json tables = record["TabInfo"].IsObject() ? record["TabInfo"] : Json::Object();
	for (const std::string &name : tabList) {
		std::string file = folder + name + ".dat";
		if (!Files::Exists(file)) continue;
		auto digest = EncryptHelper::GetSHA1(file);
		if (!digest) return {};
		tables.Set(name, *digest);
	}
	return record.Set("GameVersion", MainApp::Version).Set("TabVersion", tabVersion).Set("TabInfo", tables);
}

// Can be repeated after an interruption at any step. The record moves first, and a second run that
// no longer finds it in the folder goes on with the tables. The folder is removed last, because
// its presence is what says that work remains.
bool FinishInstalling() {
	if (!Files::Exists(Arriving())) return true;
	std::string record = Arriving() + "/" + HotUpdateVerify::VerifyFileName();
	return (!Files::Exists(record) || Files::Rename(record, HotUpdateVerify::VerifyFilePath())) &&
	       FileCompression::MoveFolder(Arriving(), GameFilePath::GetfilePath("tab"), "表格") &&
	       Files::Remove(Arriving());
}

bool Vouches(const Json &record) {
	if (!IsOfThisClient(record) || !record.Has("TabVersion") || !record["TabInfo"].IsObject()) return false;
	return std::ranges::all_of(record["TabInfo"].Members(), [](const Json::Member &table) {
		std::string file = GameFilePath::GetTabPath() + table.first + ".dat";
		if (!table.second.IsText() || !Files::Exists(file)) return false;
		auto digest = EncryptHelper::GetSHA1(file);
		return !digest || *digest == table.second.Text();
	});
}

} // namespace

std::string HotUpdateVerify::VerifyFileName() { return EncryptHelper::RecordName("VerifyData"); }
std::string HotUpdateVerify::VerifyFilePath() { return GameFilePath::GetBasePath() + "/" + VerifyFileName(); }

Json HotUpdateVerify::GetVerifyConfig() { return EncryptHelper::ReadRecord(VerifyFilePath()); }

bool HotUpdateVerify::VerifyAssets() {
	FinishInstalling();
	return VerifyTab();
}

bool HotUpdateVerify::VerifyTab() {
	Json record = GetVerifyConfig();
	bool isValid = Vouches(record);
	std::string folder = GameFilePath::GetTabPath();
	// Even beside a valid record, a file that it does not list is removed. The key is the name up
	// to the first dot, so "pet_def.dat" is looked up as "pet_def".
	for (const std::string &file : Files::FilesIn(folder))
		if (!isValid || !record["TabInfo"].Has(file.substr(0, file.find('.')))) Files::Remove(folder + file);
	// With an empty name the path would be that of the base folder itself, which must not be
	// removed.
	if (!isValid && !VerifyFileName().empty()) Files::Remove(VerifyFilePath());
	TabVersion = isValid ? record["TabVersion"].AsText() : PackagedVersion;
	return isValid;
}

bool HotUpdateVerify::AddTabVerifyRecord(const std::string &tabVersion, const std::vector<std::string> &tabList) {
	Json record = Extended(GameFilePath::GetTabPath(), tabVersion, tabList);
	if (record.IsNull() || !EncryptHelper::WriteRecord(VerifyFilePath(), record)) return false;
	TabVersion = tabVersion;
	return true;
}

bool HotUpdateVerify::Install(const std::string &folder, const std::string &tabVersion,
                              const std::vector<std::string> &tabList) {
	// An earlier installation has to be complete first: its folder holds the name that this one
	// needs, and Extended must start from its record.
	if (!FinishInstalling()) return false;
	Json record = Extended(folder + "/", tabVersion, tabList);
	// The record and the tables must be on the disk before the rename, since from then on the
	// folder counts as whole. TabVersion is not touched here; VerifyTab or AddTabVerifyRecord sets
	// it.
	return !record.IsNull() && EncryptHelper::WriteRecord(folder + "/" + VerifyFileName(), record) &&
	       FileCompression::FlushAll(folder) && Files::Rename(folder, Arriving()) && FinishInstalling();
}
