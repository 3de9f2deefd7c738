#include "game/save/SlotSave.h"

#include "engine/base/Global.h"
#include "engine/base/Jobs.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/death/Inheritance.h"
#include "game/net/requests/Unsettled.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/files/DeviceTwin.h"
#include "game/save/files/FileEncryption.h"
#include "game/save/files/GameFilePath.h"
#include "game/save/files/SlotFile.h"
#include "game/ui/GameHintPanel.h"

#include <cstring>
#include <optional>

namespace {

/// Files with this ending take the place of those without it when everything else is safe on the disk.
constexpr const char *Aside = ".new";

struct Current {
	std::optional<Job<bool>> job;
	int slot = 0, folder = 0;
	std::function<void()> takeBack; ///< what has moved from the device file into the game
};
Global<Current> running;
Global<std::optional<Job<bool>>> reader;

} // namespace

SlotSave::SlotSave(int folder, const FileToken *token) : place(GameFilePath::GetfilePath(AsText(folder))) {
	files.emplace_back(GameFilePath::GetfilePath("FileSave.txt") + Aside, FileSaveData::Text());
	for (const SlotFile &file : SlotFile::All()) files.emplace_back(place + "/" + file.name, file.Text(folder, token));
}

bool SlotSave::Write() {
	bool isWritten = Files::MakeFolder(place);
	// Memory goes back as soon as it can: a large save has several times its size in texts and ciphers.
	for (auto &[path, text] : files)
		isWritten = isWritten && Files::WriteUnflushed(path, FileEncryption::ToFile(std::exchange(text, {})));
	// The disk does most of its work at the first flush, so all of them come together.
	for (auto &[path, text] : files) isWritten = isWritten && Files::Flush(path);
	isWritten = isWritten && Files::Flush(place);
	// The device file first: what was bought but has not reached the slot is delivered again when it is loaded; the
	// other way round it would be lost or doubled.
	for (auto &[path, text] : files)
		if (path.ends_with(Aside))
			isWritten = isWritten && Files::RenameUnflushed(path, path.substr(0, path.size() - std::strlen(Aside)));
	isWritten = isWritten && Files::Flush(GameFilePath::GetFileParPath());
	if (isWritten) DeviceTwin::Renew();
	// Backwards, for the last one alone looks like a save that can be resumed.
	for (auto file = files.rbegin(); !isWritten && file != files.rend(); ++file)
		if (file->first.ends_with(Aside)) Files::Remove(file->first);
	return isWritten;
}

void SlotSave::Begin(int slot) {
	End();
	FileSaveData &device = *FileSaveData::Me;
	FileToken token;
	token.Init();
	device.FileList[slot] = FileSaveData::Label();
	int last = device.FolderOf(slot), folder = FileSaveData::TwinOf(last);
	auto takeBack = [keepsakes = Dead::Inheritance::HandOver(), requests = Unsettled::HandOver()] {
		keepsakes();
		requests();
	};
	SlotSave save(folder, &token);
	device.SetFolderOf(slot, folder);
	device.isSaveEnd = true;
	save.files.emplace_back(GameFilePath::GetfilePath("SaveResult.txt") + Aside, FileSaveData::ResultText());
	// Until it is written, nothing has changed.
	device.SetFolderOf(slot, last);
	device.isSaveEnd = false;
	running = Current{Background([save = std::move(save)]() mutable { return save.Write(); }), slot, folder,
	                  std::move(takeBack)};
}

void SlotSave::Resume() {
	std::string result = GameFilePath::GetfilePath("SaveResult.txt");
	auto waiting = Files::Read(result + Aside);
	if (!waiting) return;
	bool hasDeviceFileArrived = !Files::Exists(GameFilePath::GetfilePath("FileSave.txt") + Aside);
	if (hasDeviceFileArrived && FileEncryption::FromFile(*waiting))
		Files::Rename(result + Aside, result);
	else
		Files::Remove(result + Aside);
}

void SlotSave::HoldDuring(Job<bool> reading) { reader = reading; }

bool SlotSave::Running() {
	if (reader && !reader->Done()) return true;
	if (!running->job) return false;
	if (running->job->Done()) End();
	return running->job.has_value();
}

void SlotSave::End() {
	if (auto reading = std::exchange(*reader, {})) reading->Wait();
	if (!running->job) return;
	running->job->Wait();
	FileSaveData &device = *FileSaveData::Me;
	device.isSaveEnd = running->job->Result();
	if (device.isSaveEnd) {
		device.SetFolderOf(running->slot, running->folder);
	} else {
		running->takeBack();
		TellFailure();
	}
	running->job.reset();
}

void SlotSave::TellFailure() {
	GameHintPanel::InitSuspension(DescFormat::GetDesc("无法保存游戏，请检查存储空间#無法保存遊戲，請檢查存儲空間#"
	                                                  "The game could not be saved. Is the disk full?"));
}
