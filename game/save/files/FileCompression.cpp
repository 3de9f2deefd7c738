/*
 * Packs the player's data folder into a ZIP archive and brings such an archive back. PackSaves
 * lets AddFolder walk the folder tree and takes games that no longer load from the last archive,
 * as DamagedGames finds them. RestoreSaves goes the other way: UnZip into a folder beside the
 * saves, IsUsable on what came out, then MoveFolder over the present files. The class keeps no
 * state in memory, so each step finds on disk what the step before has left there.
 */
#include "game/save/files/FileCompression.h"

#include "engine/base/Json.h"
#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "engine/crypto/Zip.h"
#include "engine/files/Files.h"
#include "game/app/Log.h"
#include "game/net/updates/HotUpdateVerify.h"
#include "game/net/updates/Notice.h"
#include "game/save/files/FileEncryption.h"
#include "game/save/files/GameFilePath.h"
#include "game/save/files/KeptSaves.h"

#include <algorithm>

namespace {

/// What the folder of the save files is called in archives from phones with Android or iOS, and in ours.
constexpr const char *SaveFolders[] = {"Documents", "files", "StreamingAssets"};
constexpr const char *OwnName = SaveFolders[2];

// Each game has a slot from 0 to 4 and a twin ten higher, a pairing that DamagedGames relies on
// when it adds 10.
constexpr const char *Slots[] = {"0", "1", "2", "3", "4", "10", "11", "12", "13", "14"};
constexpr const char *OtherFolders[] = {"FileSave", "NFileSave", "SaveResult"};

// The parts match anywhere in a name, so "HeroFile.txt.new" stays out because of ".new". An empty
// part would be found in every name and leave out everything, hence the test for it.
bool IsLeftOut(const std::string &file) {
	const std::string parts[] = {
	    "qx.log", ".meta", ".new", ".twin", "keywords", HotUpdateVerify::VerifyFileName(), Notice::NoticeFileName()};
	return std::ranges::any_of(parts, [&](auto &part) { return !part.empty() && file.find(part) != file.npos; });
}

// The string_view makes this compare the characters; two const char pointers would be compared by
// address.
template<class List> bool Contains(const List &list, std::string_view name) {
	return std::find(std::begin(list), std::end(list), name) != std::end(list);
}

/// Archives with a password hold the complement of the files.
ZipChange Complement(std::string_view password) {
	// An empty ZipChange tests as false, and AddFolder then leaves the bytes as they are.
	if (password.empty()) return {};
	// Turning the bits twice gives the byte back (0x41, 0xBE, 0x41), so one function serves both
	// Zip and UnZip.
	return [](char *bytes, size_t count) { std::transform(bytes, bytes + count, bytes, std::bit_not<char>()); };
}

// A password of nothing but blanks counts as none. Zip and UnZip trim it for Complement too, so
// that both uses agree on whether there is one.
std::string Password(std::string_view password) {
	password = Trim(password);
	return password.empty() ? "" : FileCompression::encrypt(password);
}

/// The device file without what opens the account: any copy of the game could read it. Nothing when it cannot be read.
std::optional<std::string> WithoutLogin(const std::string &path) {
	auto document = FileEncryption::FromFile(Files::Read(path).value_or(""));
	if (!document || !document->IsObject()) return {};
	// Each part is put back into the one around it: userInformation into GSystem, GSystem into the
	// document. The tests for objects keep a file that lacks these parts from gaining them.
	Json system = (*document)["GSystem"], user = system["userInformation"];
	if (user.IsObject()) system.Set("userInformation", user.Set("OldPassWorld", "").Set("OldLoginID", ""));
	if (system.IsObject()) document->Set("GSystem", system.Set("OPPOLoginID", ""));
	return FileEncryption::ToFile(document->Write());
}

bool AddFolder(ZipWriter &archive, const std::string &folder, const std::string &parent, const ZipChange &change,
               const std::vector<std::string> &leftOut = {}) {
	bool isBase = folder == GameFilePath::GetFileParPath(), isPacked = true;
	std::string name = isBase ? OwnName : Files::NameOf(folder), inside = parent + name + "/";
	// A folder with any other name gives none of its own files, but the folders in it are still
	// searched.
	if (isBase || Contains(Slots, name) || Contains(OtherFolders, name)) {
		isPacked = archive.AddFolder(inside);
		for (const std::string &file : Files::FilesIn(folder)) {
			std::string path = folder + "/" + file;
			if (IsLeftOut(file)) continue;
			std::optional<std::string> bytes;
			if (isBase && file == "FileSave.txt") bytes = WithoutLogin(path);
			// Add gets finished bytes, so the change is made here; AddFile is handed the change
			// along with the path.
			if (bytes && change) change(bytes->data(), bytes->size());
			// A file that fails does not stop the others in this folder, but the result stays
			// false.
			isPacked &=
			    bytes ? archive.Add(inside + file, std::move(*bytes)) : archive.AddFile(inside + file, path, change);
		}
	}
	for (const std::string &below : Files::FoldersIn(folder)) {
		// These exceptions hold directly below the base folder alone, and leftOut is not handed
		// down to the inner calls.
		if (isBase && (below == KeptSaves::Folder || Contains(leftOut, below))) continue;
		if (!AddFolder(archive, folder + "/" + below, inside, change)) return false;
	}
	return isPacked;
}

/// Whether it holds a hero, and only files that can be read.
bool IsSound(const std::string &slotFolder) {
	// Files without the ending .txt are not examined. One .txt whose text FromFile cannot make out
	// is enough to spoil the slot.
	auto isWhole = [&](const std::string &file) {
		return !file.ends_with(".txt") || FileEncryption::FromFile(Files::Read(slotFolder + "/" + file).value_or("?"));
	};
	return Files::Exists(slotFolder + "/HeroFile.txt") && std::ranges::all_of(Files::FilesIn(slotFolder), isWhole);
}

/// The folders of games that cannot be loaded any more, if these are still the player of the last archive.
std::vector<std::string> DamagedGames(const ZipReader &last) {
	const std::string device = "FileSave.txt";
	auto read = [](const auto &bytes) { return FileEncryption::FromFile(bytes.value_or("")).value_or(Json()); };
	Json now = read(Files::Read(GameFilePath::GetfilePath(device))),
	     before = read(last.Read(Format("{0}/{1}", OwnName, device)));
	std::vector<std::string> damaged;
	// With another userID the loop never starts and the list stays empty, so games of one player
	// do not get into the archive of another.
	for (int slot = 0; slot < 5 && now["userID"] == before["userID"]; slot++) {
		std::string label = now["FileList"][slot].AsText(), twin = AsText(slot + 10);
		if (label.empty() || label == "0" || IsSound(GameFilePath::GetfilePath(AsText(slot)))) continue;
		// A sound twin is enough to keep the game off the list. If slot 3 and its twin 13 both
		// fail, both names go in, since PackSaves has to replace the two folders together.
		if (!IsSound(GameFilePath::GetfilePath(twin))) damaged.insert(damaged.end(), {AsText(slot), twin});
	}
	return damaged;
}

} // namespace

bool FileCompression::Zip(const std::string &path, std::string archive, std::string_view password) {
	if (!Files::Exists(path)) {
		Log::Error("指定要压缩的文件: {0} 不存在!", path);
		return false;
	}
	if (archive.empty()) archive = path + ".zip";
	ZipWriter writer(archive, Password(password));
	bool isPacked = Files::IsFolder(path) ? AddFolder(writer, path, "", Complement(Trim(password)))
	                                      : writer.AddFile(Files::NameOf(path), path);
	// Close is reached only when packing succeeded, and its own failure makes the result false
	// too.
	return isPacked && writer.Close();
}

bool FileCompression::UnZip(const std::string &archive, std::string folder, std::string_view password) {
	if (archive.empty() || !Files::Exists(archive)) {
		Log::Error("{0}", archive.empty() ? "压缩文件不不能为空！" : "压缩文件: " + archive + " 不存在!");
		return false;
	}
	if (folder.empty()) folder = Files::FolderOf(archive);
	ZipReader reader(archive, Password(password));
	// The archive is opened before the folder is made, so a file that is no archive leaves no new
	// folder behind.
	return reader.IsOpen() && Files::MakeFolder(folder) &&
	       reader.Extract(folder, uint64_t(1) << 30, Complement(Trim(password)));
}

bool FileCompression::MoveFolder(std::string source, const std::string &target, std::string_view fileType) {
	if (fileType == "存档" && !Files::Exists(source)) source = UnpackedSaves();
	if (!Files::IsFolder(source) || !Files::MakeFolder(target)) return false;

	// Folders first, and everything flushed: the files of the base folder say which of the slots count.
	bool isMoved = true;
	auto folders = Files::FoldersIn(source);
	// The inner calls get no fileType, so the search for another folder name happens just once, at
	// the top. A failed folder does not keep its neighbours from being moved.
	for (const std::string &folder : folders) isMoved &= MoveFolder(source + "/" + folder, target + "/" + folder);
	// Archives packed on Windows can have the separator in the name.
	if (folders.empty() && target == GameFilePath::GetFileParPath())
		for (const char *slot : Slots)
			if (std::string folder = source + "\\" + slot; Files::Exists(folder))
				isMoved &= MoveFolder(folder, target + "/" + slot);
	// After any failure no further file of this folder is moved, so the base files do not come to
	// name slots that never arrived. Flush goes before Rename so that the new name cannot point to
	// content that is not yet on the disk.
	for (const std::string &file : Files::FilesIn(source))
		isMoved =
		    isMoved && Files::Flush(source + "/" + file) && Files::Rename(source + "/" + file, target + "/" + file);
	return isMoved;
}

bool FileCompression::PackSaves() {
	// The last archive is opened before the writer for the same path, and it has to stay readable
	// until the loop below has copied from it.
	ZipReader last(GameFilePath::GetZipPath());
	std::vector<std::string> damaged = DamagedGames(last);
	ZipWriter archive(GameFilePath::GetZipPath());
	bool isPacked = AddFolder(archive, GameFilePath::GetFileParPath(), "", {}, damaged);
	// StreamingAssets/3/HeroFile.txt has three parts, and the middle one is looked up among the
	// damaged slots. A name that ends in "/" stands for a folder and has an empty third part.
	for (const ZipReader::Entry &entry : last.Entries())
		if (auto parts = Split(entry.name, "/"); parts.size() == 3 && Contains(damaged, parts[1]) && !parts[2].empty())
			isPacked &= archive.Add(entry.name, last.Read(entry.name).value_or(""));
	return isPacked && archive.Close();
}

// When none of the names exists the usual path comes back all the same, and MoveFolder then fails
// because it is no folder.
std::string FileCompression::UnpackedSaves() {
	if (Files::Exists(GameFilePath::GetMoveFloderPath())) return GameFilePath::GetMoveFloderPath();
	for (const char *name : SaveFolders)
		if (std::string other = GameFilePath::GetUnZipPath() + "/" + name; Files::Exists(other)) return other;
	return GameFilePath::GetMoveFloderPath();
}

// The folder itself comes last, for its own flush is what secures the names of the entries in it.
// The first failure ends the walk.
bool FileCompression::FlushAll(const std::string &folder) {
	auto flushFile = [&](const std::string &file) { return Files::Flush(folder + "/" + file); };
	auto flushFolder = [&](const std::string &below) { return FlushAll(folder + "/" + below); };
	return std::ranges::all_of(Files::FilesIn(folder), flushFile) &&
	       std::ranges::all_of(Files::FoldersIn(folder), flushFolder) && Files::Flush(folder);
}

bool FileCompression::IsUsable(const std::string &folder) {
	for (const char *name : {"/FileSave.txt", "/SaveResult.txt"}) {
		std::string path = folder + name;
		// A missing file is no objection, as an archive need not hold both.
		if (Files::Exists(path) &&
		    (Files::IsFolder(path) || !FileEncryption::FromFile(Files::Read(path).value_or("?"))))
			return false;
	}
	for (const char *slot : Slots) {
		std::string path = folder + "/" + slot;
		// Slots hold files and no folders, so a folder inside one also rules the archive out.
		if (Files::Exists(path) && (!Files::IsFolder(path) || !Files::FoldersIn(path).empty())) return false;
	}
	return true;
}

bool FileCompression::RestoreSaves() {
	std::string unpacked = GameFilePath::GetUnZipPath();
	if (!UnZip(GameFilePath::GetZipPath(), unpacked)) return false;
	// Each unpacked folder is checked before the first file moves, so a refused archive leaves the
	// present saves untouched.
	for (const std::string &folder : Files::FoldersIn(unpacked))
		if (!IsUsable(unpacked + "/" + folder)) {
			Log::Error("the archive holds no usable saves");
			return false;
		}
	return MoveFolder(GameFilePath::GetMoveFloderPath(), GameFilePath::GetFileParPath(), "存档");
}

void FileCompression::CleanUp() {
	Files::Remove(GameFilePath::GetZipPath());
	Files::Remove(GameFilePath::GetUnZipPath());
}

std::string FileCompression::encrypt(std::string_view text) {
	std::string digits;
	// A byte below 16 loses its leading zero: 0x0A gives "A", 0x00 gives "0" and 0x3F gives "3F".
	// The 16 bytes of the digest thus make 16 to 32 characters.
	for (char byte : Ciphers::Md5(text)) {
		std::string two = ToUpper(Ciphers::ToHex({&byte, 1}));
		digits += two[0] == '0' ? two.substr(1) : two;
	}
	return digits;
}
