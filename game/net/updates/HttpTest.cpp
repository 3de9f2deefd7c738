/*
 * Turns downloaded Base64 text back into zip archives, unpacks them and hands the contents on:
 * tables to HotUpdateVerify::Install, saves to Restoring::TakeIn. HttpDownload picks the way by
 * the type of file and reports the result to its callback. Each stage runs only if the one before
 * it succeeded. Tables and saves share one folder for unpacking, so they must not be unpacked at
 * the same time.
 */
#include "game/net/updates/HttpTest.h"

#include "engine/crypto/Ciphers.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/net/Traffic.h"
#include "game/app/Log.h"
#include "game/app/MainApp.h"
#include "game/config/CSVTable.h"
#include "game/net/updates/HotUpdateVerify.h"
#include "game/net/updates/Restoring.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/FileCompression.h"
#include "game/save/files/GameFilePath.h"

#include <filesystem>

namespace {

constexpr int NoSlotList = 1000015, ForeignSaves = 1000016; ///< data exceptions
constexpr int FirstNamedOwner = 1545156;                    ///< files of earlier users may lack their owner's id

std::string InZipFolder(const char *name) { return GameFilePath::GetZipFloderPath() + "/" + name; }

bool Decode(const std::string &text, const std::string &archive) {
	auto bytes = Files::Read(text);
	if (bytes) bytes = Ciphers::FromBase64(*bytes);
	return bytes && Files::Write(archive, *bytes);
}

// Remains of an earlier archive are cleared away first, or their files would be taken for part of
// this one.
bool UnpackAfresh(const std::string &archive) {
	return Files::Remove(GameFilePath::GetUnZipPath()) && FileCompression::UnZip(archive, GameFilePath::GetUnZipPath());
}

/// A table that this version does not know does no harm.
bool CanBeRead(const std::string &name, const std::string &file) {
	CSV::CSVTable *table = CSV::FindTable(name);
	return !table || CSV::TableRows::Load(table->Shape(), file).fault == CSV::TableRows::Fault::None;
}

bool RestoreUnpacked() {
	std::string folder = FileCompression::UnpackedSaves();
	Json deviceFile = Restoring::DeviceFileIn(folder);
	const LoginCallBack &login = FileSaveData::Me->GSystem.LoginCallBack;
	if (deviceFile.IsNull()) {
		Log::Error("data");
		MainApp::DataException(NoSlotList);
		return false;
	}
	// Logins with taobaoIntoGame skip the check of the owner. For the others the second argument
	// is true up to the id 1545155 and false from 1545156 on.
	if (!login.taobaoIntoGame && !FileSaveData::CheckFile(deviceFile, ToInt(login.userID) < FirstNamedOwner)) {
		MainApp::DataException(ForeignSaves);
		return false;
	}
	return Restoring::TakeIn(folder);
}

} // namespace

// The arguments are taken by value because the coroutine goes on after the caller's own strings
// may be gone.
Task HttpTest::HttpDownload(std::string url, std::string path, std::string FileType,
                            std::function<void(bool)> callback) {
	// The decoding below reads fixed names in the zip folder, so the path must be the one that
	// belongs to the type.
	HttpReply reply = co_await Http::Get(url, path);
	bool isDone = reply.error.empty();
	// Restoring replaces the running game's FileSaveData, so it stays in this coroutine. Decoding
	// tables only touches files and can go to the background. Whatever is not Saves is treated as
	// tables.
	if (isDone && FileType == Saves)
		isDone = analysisRec();
	else if (isDone)
		isDone = co_await Traffic::Expect(Background(analysisTabRec));
	callback(isDone);
}

int HttpTest::WhyFailed(int otherwise) {
	constexpr int DiskIsFull = 14200;
	constexpr uintmax_t Needed = 10'000'000; // bytes, with room to unpack it
	std::error_code error;
	auto space = std::filesystem::space(GameFilePath::GetFileParPath(), error);
	// With 9,999,999 bytes left the answer is 14200, with 10,000,000 it is `otherwise`. The same
	// goes for a disk whose space cannot be asked.
	return !error && space.available < Needed ? DiskIsFull : otherwise;
}

bool HttpTest::analysisTabRec() { return Decode(InZipFolder("TabData.rec"), InZipFolder("TabData.zip")); }

bool HttpTest::UnZipTab(std::vector<std::string> &fileNameList, const std::string &tabVersion) {
	constexpr std::string_view Ending = ".dat";
	std::string folder = GameFilePath::GetUnZipPath() + "/Tab";
	if (!UnpackAfresh(InZipFolder("TabData.zip")) || !Files::IsFolder(folder)) return false;
	std::vector<std::string> names;
	for (const std::string &file : Files::FilesIn(folder)) {
		if (!file.ends_with(Ending)) continue;
		// "pet_def.dat" has 11 characters, and without the 4 of the ending the table's name
		// "pet_def" remains.
		names.push_back(file.substr(0, file.size() - Ending.size()));
		// Every table is tried before anything is installed, so one bad file leaves the tables in
		// use as they were.
		if (!CanBeRead(names.back(), folder + "/" + file)) return false;
	}
	if (!HotUpdateVerify::Install(folder, tabVersion, names)) return false;
	// The list changes only after the installation, and without duplicates: A and B, followed by
	// an archive of B and C, give A, B and C.
	for (const std::string &name : names)
		if (!std::ranges::count(fileNameList, name)) fileNameList.push_back(name);
	return true;
}

bool HttpTest::ZipToRec() {
	auto archive = Files::Read(GameFilePath::GetZipPath());
	// Base64 makes four characters of three bytes, so the text is a third larger than the archive.
	// Its name differs from that of a downloaded backup, and neither overwrites the other.
	return archive && Files::Write(InZipFolder("RecPlayerFile.rec"), Ciphers::ToBase64(*archive));
}

bool HttpTest::analysisRec() {
	std::string archive = GameFilePath::GetZipPath();
	bool isRestored = Decode(InZipFolder("PlayerFile.rec"), archive) && UnpackAfresh(archive) && RestoreUnpacked();
	// Done after failures too, so that no unpacked saves are left lying about.
	Files::Remove(GameFilePath::GetUnZipPath());
	return isRestored;
}
