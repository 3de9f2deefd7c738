/*
 * Builds the paths of the game's files below the data folder. Some methods also make the folder
 * they name, so asking for a path can change the disk.
 */
#include "game/save/files/GameFilePath.h"

#include "engine/files/Files.h"
#include "engine/files/Paths.h"

// The folder is made at each call, so it is there again even after CleanUp has removed it.
static std::string Folder(const char *name) {
	std::string path = GameFilePath::GetFileParPath() + "/" + name;
	Files::MakeFolder(path);
	return path;
}

const std::string &GameFilePath::PersistentDataPath() { return Paths::Data(); }
const std::string &GameFilePath::GetstreamingAssetsPath() { return Paths::Packaged(); }

std::string GameFilePath::GetfilePath(const std::string &fileName, bool isCreate) {
	if (fileName.empty()) return GetFileParPath();
	size_t first = fileName.find('/');
	// For "a/b/c.txt" only "a" is made.
	if (isCreate && first != std::string::npos) Files::MakeFolder(GetFileParPath() + "/" + fileName.substr(0, first));
	return GetFileParPath() + "/" + fileName;
}

std::string GameFilePath::GetZipPath() { return GetfilePath("Zip/PlayerFile.zip", true); }
std::string GameFilePath::GetZipFloderPath() { return Folder("Zip"); }
std::string GameFilePath::GetUnZipPath() { return Folder("UnZip"); }
// This one is not made, because UnpackedSaves takes its existence as a sign.
std::string GameFilePath::GetMoveFloderPath() { return GetUnZipPath() + "/StreamingAssets"; }
std::string GameFilePath::OfThisDevice(const std::string &fileName) { return Folder("device") + "/" + fileName; }
std::string GameFilePath::GetShareImagePath() { return GetFileParPath() + "/ShareImage"; }
std::string GameFilePath::GetTabPath() { return Folder("tab") + "/"; }
