// The facade's backup of the player's files.

#include "engine/net/Traffic.h"
#include "game/app/MainApp.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/GameHttpService.h"
#include "game/save/FileCompression.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"

using namespace NetServices;

namespace {

void NoteUpload(const Json &answer) {
	if (CodeOf(answer) == Codes::Expired) ServicesDataMethod::SetIsResetToken(false);
	if (CodeOf(answer) != Codes::Accepted || !answer.Has("id") || !answer.Has("lastRecTime")) return;
	GameSystem &system = FileSaveData::Me->GSystem;
	system.userInformation.OldFileID = system.LoginCallBack.FileID = answer["id"].AsText();
	system.userInformation.LastRaceTime = answer["lastRecTime"].AsText();
	// A game's save holds the device file too, and does not keep the frame waiting for the disk.
	if (MainApp::Me->IsCanStart)
		MainApp::Me->SaveFile(false);
	else
		FileSaveData::SaveFile();
}

Task PackAndSend() {
	while (SlotSave::Running()) co_await NextFrame();
	std::string user = FileSaveData::UserID();
	Job<bool> packing = Traffic::Expect(Background(FileCompression::PackSaves));
	SlotSave::HoldDuring(packing);
	bool isPacked = co_await packing;
	const LoginCallBack &login = FileSaveData::Me->GSystem.LoginCallBack;
	Json answer;
	if (isPacked && user == login.userID)
		co_await GameHttpService::SaveFile(login.openID, login.access_token, login.FileID,
		                                   [&](const Json &given) { answer = given; });
	ServicesDataMethod::IsStartUp = false;
	if (user == FileSaveData::UserID()) NoteUpload(answer);
}

} // namespace

void ServicesDataMethod::ZipFileToUp() {
	if (!PlayerData::Me->IsOpenServiceSystem || *IsStartUp || !Rows::saveFile.CanBeSent()) return;
	IsStartUp = true;
	GameHttpService::Instance->Run(PackAndSend());
}
