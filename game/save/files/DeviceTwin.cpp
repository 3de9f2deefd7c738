/*
 * Copies the device file's bytes to a twin beside it, and puts them back only after a trial read
 * into a throwaway record.
 */
#include "game/save/files/DeviceTwin.h"

#include "engine/files/Files.h"
#include "game/app/Log.h"
#include "game/fight/death/Inheritance.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/files/GameFilePath.h"

static std::string FilePath() { return GameFilePath::GetfilePath("FileSave.txt"); }
static std::string TwinPath() { return FilePath() + ".twin"; }

static bool IsSound(const std::string &path) try {
	Json file = PlayerData::ReadData(path);
	FileSaveData trial;
	trial.FileSave().Read(&trial, file);
	// Read passes over absent names without an error, so a file lacking FileList would otherwise
	// count as sound.
	return file.Has("FileList");
} catch (const SaveError &) {
	return false;
}

void DeviceTwin::Renew() {
	auto bytes = Files::Read(FilePath());
	// When the device file cannot be read, the twin stays as it was.
	if (bytes && bytes != Files::Read(TwinPath())) Files::WriteUnflushed(TwinPath(), *bytes);
}

bool DeviceTwin::StepIn() {
	auto bytes = Files::Read(TwinPath());
	// The twin is tried first, so an unsound one overwrites nothing.
	if (!bytes || !IsSound(TwinPath()) || !Files::Write(FilePath(), *bytes)) return false;
	Log::Error("the device file was taken from its twin");
	return !FileSaveData::LoadFile().IsNull();
}
