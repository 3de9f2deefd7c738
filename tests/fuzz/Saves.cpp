/*
 * Damages old saves in one of four ways and loads them. Each run first copies the same good saves
 * into a temporary folder, then a stream of numbers drawn from the input chooses the file and the
 * way. Raw bytes, archives and edited JSON go through the disk and Play, while the last way reads
 * documents straight into the records. SaveError is a proper answer to damage, but the records
 * must still write JSON that can be parsed.
 */
#include "engine/Engine.h"
#include "engine/base/Json.h"
#include "engine/base/Report.h"
#include "engine/crypto/Zip.h"
#include "engine/files/Disk.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/save/files/FileCompression.h"
#include "game/save/files/GameFilePath.h"
#include "game/save/files/SlotFile.h"
#include "tests/TempFolder.h"
#include "tests/fuzz/OddJson.h"

#include <filesystem>
#include <fstream>
#include <map>

namespace {

/// Nobody pulls a plug here.
struct QuickDisk : Disk {
	int Flush(const std::string &) override { return 0; }
};

// The stream is a temporary that closes at the end of the statement, so the content is in the file
// before Play reads it.
void Put(const std::string &file, std::string_view content) {
	std::ofstream(GameFilePath::GetfilePath(file), std::ios::binary) << content;
}

/// Loads what is in the data folder as a start of the program does, and saves it again.
void Play() {
	Engine::End();
	// A refusal here does not end the run: slot 2 is still tried below.
	try {
		FileSaveData::loadFileSaveResult();
		FileSaveData::LoadFile();
		FileSaveData::MendSlots();
	} catch (const SaveError &) {
	}
	try {
		if (!PlayerData::Load(FileSaveData::Me->FolderOf(2))) return;
	} catch (const SaveError &) {
		return;
	}
	// Reached only when slot 2 was loaded. Odd values that were accepted must not spoil what is
	// written.
	for (const SlotFile &file : SlotFile::All())
		if (!Json::Parse(file.Text(12, nullptr))) std::abort();
}

} // namespace

/// Changes saves and archives in all ways, and looks that they are read or refused.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t *data, size_t size) {
	static TempFolder folder;
	static QuickDisk disk;
	static bool ready = [] {
		Disk::Use(&disk);
		ListenToReports([](Severity, std::string_view) {});
		Paths::SetData(folder.path);
		return true;
	}();
	(void)ready;
	// Copied again for every input, as the one before may have overwritten these files. Files with
	// other names stay.
	std::filesystem::copy(TESTS_FOLDER "/game/save/old", folder.path,
	                      std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);

	static constexpr const char *Names[] = {"FileSave.txt",   "SaveResult.txt",    "2/HeroFile.txt",
	                                        "2/GameInfo.txt", "2/MonsterRace.txt", "2/MapWidget.txt",
	                                        "2/GameFile.txt", "2/PetRecords.txt"};
	std::string_view bytes(reinterpret_cast<const char *>(data), size);
	Input input(bytes);
	// The 8 is the length of Names and has to change with it.
	const char *name = Names[input.Next() % 8];
	switch (input.Next() % 4) {
	case 0: // any bytes for a file
		Put(name, bytes);
		Play();
		break;
	case 1: { // an archive with odd names and damaged bytes
		ZipWriter writer(GameFilePath::GetZipPath());
		writer.Add("StreamingAssets/" + std::string(name), "{}");
		for (int entries = input.Next() % 4; entries > 0; entries--) {
			static constexpr const char *Parts[] = {"..", "/",  "\\", "StreamingAssets", "3", "HeroFile.txt",
			                                        ".",  "中", ""};
			std::string entry;
			// Up to seven parts are joined, so names can be empty or lead out of the folder: draws
			// of 0, 1 and 4 give "../3".
			for (int parts = input.Next() % 8; parts > 0; parts--) entry += Parts[input.Next() % std::size(Parts)];
			writer.Add(entry, entry);
		}
		// A zip has its directory at the end, so the archive must be closed before its bytes are
		// read back and damaged.
		writer.Close();
		std::string archive = Files::Read(GameFilePath::GetZipPath()).value_or("");
		// Two draws make a place up to 65535, so damage can also fall beyond the first 256 bytes:
		// 1 and 44 give 300, which is place 50 in an archive of 250 bytes.
		for (int changes = input.Next() % 4; changes > 0 && !archive.empty(); changes--)
			archive[(input.Next() * 256u + input.Next()) % archive.size()] = char(input.Next());
		Put("Zip/PlayerFile.zip", archive);
		FileCompression::RestoreSaves();
		FileCompression::CleanUp();
		Play();
		for (const char *slot : {"2", "12"}) // the next saves must find their places
			if (!Files::MakeFolder(GameFilePath::GetfilePath(slot))) std::abort();
		break;
	}
	case 2: { // odd values in a file
		Json document = PlayerData::ReadData(GameFilePath::GetfilePath(name));
		// The loop includes zero, so a draw of 0 still makes one edit and 7 makes eight.
		for (int edits = input.Next() % 8; edits >= 0; edits--) document = Edited(document, input);
		Put(name, "\n" + document.Write());
		Play();
		break;
	}
	default: // the same for many documents, straight into the records
		for (const SlotFile &file : SlotFile::All()) {
			static std::map<std::string, Json> documents;
			Json &original = documents[file.name];
			// Read once and kept for later inputs. The good saves were just copied back, so this
			// is the undamaged document.
			if (original.IsNull()) original = PlayerData::ReadData(GameFilePath::GetfilePath(file.In(2)));
			for (int times = 0; times < 30; times++) {
				// Each try edits the original, but the records keep what earlier tries left in
				// them. The text is checked after a refusal too, as a half read document must not
				// spoil it.
				try {
					file.members.Read(file.root, Edited(original, input));
				} catch (const SaveError &) {
				}
				if (!Json::Parse(file.Text(2, nullptr))) std::abort();
			}
		}
	}
	return 0;
}
