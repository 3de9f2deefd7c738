#include "game/save/FileSaveData.h"

#include "engine/base/Texts.h"
#include "game/modes/worldboss/BossOfWorld.h"

Global<FileSaveData> FileSaveData::Me;

FileSaveData::FileSaveData() = default;

int FileSaveData::FolderOf(int slot) const {
	auto folders = Split(useFileList, "|");
	int folder = slot >= 0 && slot < int(folders.size()) ? ToInt(folders[slot], slot) : slot;
	return folder == TwinOf(slot) ? folder : slot;
}

void FileSaveData::SetFolderOf(int slot, int folder) {
	auto folders = Split(useFileList, "|");
	while (int(folders.size()) <= slot) folders.push_back(AsText(int(folders.size())));
	folders[slot] = AsText(folder);
	useFileList = Join(folders, "|");
}

bool FileSaveData::IsUsed(int slot) const {
	return slot >= 0 && slot < int(FileList.size()) && !FileList[slot].empty() && FileList[slot] != "0";
}
