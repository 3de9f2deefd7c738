#include "game/net/updates/Restoring.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/save/SlotSave.h"
#include "game/save/files/FileCompression.h"
#include "game/save/files/GameFilePath.h"
#include "game/save/files/KeptSaves.h"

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

} // namespace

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
