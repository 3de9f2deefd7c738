// The facade's backup of the player's files.

#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "engine/files/Files.h"
#include "engine/net/Traffic.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/login/areas/SelectAreaBase.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/updates/UploadNote.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/save/TimeSystem.h"
#include "game/save/files/FileCompression.h"
#include "game/save/files/GameFilePath.h"
#include "game/world/entry/EntryNotices.h"

#include <algorithm>
#include <memory>
#include <utility>

using namespace NetServices;

namespace {

constexpr int GoneOnElsewhere = 11920; ///< a text

Global<bool> isWantedAgain;  ///< something has changed since the one under way was packed
Global<bool> isExpected;     ///< a backup of what has come from the service
Global<double> lastExpected; ///< real time at which the last of these went out

Task NoteUpload(Json answer) {
	if (CodeOf(answer) == Codes::Expired) ServicesDataMethod::SetIsResetToken(false);
	if (CodeOf(answer) != Codes::Accepted || !answer.Has("id") || !answer.Has("lastRecTime")) co_return;
	GameSystem &system = FileSaveData::Me->GSystem;
	system.userInformation.OldFileID = system.LoginCallBack.FileID = answer["id"].AsText();
	system.userInformation.LastRaceTime = system.LoginCallBack.LastRecTime = answer["lastRecTime"].AsText();
	system.LoginCallBack.IsNeedDownFile = false;
	if (!MainApp::Me->IsCanStart) {
		if (FileSaveData::SaveFile()) UploadNote::Clear(FileSaveData::UserID());
		co_return;
	}
	// A game's save holds the device file too, and does not keep the frame waiting for the disk.
	while (SlotSave::Running()) co_await NextFrame();
	MainApp::Me->SaveFile(false);
	while (SlotSave::Running()) co_await NextFrame();
	if (FileSaveData::Me->isSaveEnd) UploadNote::Clear(FileSaveData::UserID());
}

/// While the game was open here, another device may have gone on. The next login offers what it has backed up, and puts
/// aside what is played here until then: the player should hear of that before it is much. Without an answer a backup
/// might replace them.
Task LookForNewerGames(bool &areNone) {
	GameSystem &system = FileSaveData::Me->GSystem;
	std::string user = FileSaveData::UserID(), known = system.userInformation.LastRaceTime;
	Json answer;
	for (int tries = 0; tries < 2; tries++) {
		co_await Requests::GetFileList(system.LoginCallBack.openID, system.LoginCallBack.access_token,
		                               [&](const Json &given) { answer = given; });
		if (CodeOf(answer) != Codes::Expired) break; // as it is after a day
		auto isRenewed = std::make_shared<bool>();
		ServicesDataMethod::ResetToken([isRenewed](bool) { *isRenewed = true; });
		co_await Until([isRenewed] { return *isRenewed; });
	}
	if (CodeOf(answer) != Codes::Accepted || user != FileSaveData::UserID()) co_return;
	// The account can have a player in each area. Where the service does not say whose a backup is, the first one of an
	// area cannot be told from another area's.
	std::vector<Json> backups = answer["list"].Elements();
	std::erase_if(backups, [&](const Json &backup) {
		return backup.Has("userID") ? backup["userID"].AsText() != user : known.empty();
	});
	areNone = backups.empty() || std::ranges::any_of(backups, [&](const Json &backup) {
		          return backup["lastRecTime"].AsText() == known || UploadNote::IsFor(user, backup);
	          });
	if (areNone || !MainApp::Me->IsCanStart) co_return; // at the title nobody would hear of it; the game asks again
	system.LoginCallBack.IsNeedDownFile = true;
	system.LoginCallBack.FileID = backups.front()["id"].AsText();
	EntryNotices::Tell(Word(GoneOnElsewhere));
}

Task PackAndSend() {
	while (SlotSave::Running()) co_await NextFrame();
	std::string user = FileSaveData::UserID();
	// Where the clock was set back, the service goes on from the time of the last one.
	int64_t last = ReadInt64(FileSaveData::Me->GSystem.userInformation.LastRaceTime).value_or(0) / 1000 +
	               TimeSystem::ZoneAhead,
	        now = std::max(int64_t(TimeFormat::GetNowSecondsTime()), last);
	Job<bool> packing = Traffic::Expect(Background([user, now] {
		if (!FileCompression::PackSaves()) return false;
		std::string archive = Files::Read(GameFilePath::GetZipPath()).value_or("");
		return UploadNote::Write(user, now, Ciphers::ToHex(Ciphers::Md5(archive)));
	}));
	SlotSave::HoldDuring(packing);
	bool isPacked = co_await packing;
	const LoginCallBack &login = FileSaveData::Me->GSystem.LoginCallBack;
	Json answer;
	if (isPacked && user == login.userID)
		co_await GameHttpService::SaveFile(login.openID, login.access_token, login.FileID,
		                                   [&](const Json &given) { answer = given; });
	if (user == FileSaveData::UserID()) co_await NoteUpload(answer);
}

Task LookAndSend(bool sends) {
	bool areNoneNewer = false;
	co_await LookForNewerGames(areNoneNewer);
	if (sends && areNoneNewer) co_await PackAndSend();
	ServicesDataMethod::IsStartUp = false;
	if (std::exchange(*isWantedAgain, false)) ServicesDataMethod::ZipFileToUp();
}

/// What is bought or taken one after another goes together, and no more often than twice a minute.
Task SendSoon() {
	constexpr double Gathering = 3, Pause = 30; // seconds
	co_await RealSeconds(std::max(Gathering, *lastExpected + Pause - Clock::Real()));
	isExpected = false;
	lastExpected = Clock::Real();
	ServicesDataMethod::ZipFileToUp();
}

bool CanBackUp() {
	return PlayerData::Me->IsOpenServiceSystem && Requests::saveFile.CanBeSent() &&
	       !ServicesDataMethod::HasGoneOnElsewhere();
}

} // namespace

void ServicesDataMethod::ZipFileToUp() {
	// A first backup without a game would only have to be downloaded. A later one says that the last was given up.
	bool isAnythingNew = SelectAreaBase::IsHaveFile() || !System().userInformation.LastRaceTime.empty();
	if (!CanBackUp() || !isAnythingNew) return;
	if (*IsStartUp) return isWantedAgain = true, void();
	IsStartUp = true;
	GameHttpService::Instance->Run(LookAndSend(true));
}

void ServicesDataMethod::BackUpSoon() {
	if (CanBackUp() && !std::exchange(*isExpected, true)) GameHttpService::Instance->Run(SendSoon());
}

void ServicesDataMethod::LookForNewerGames() {
	if (!CanBackUp() || *IsStartUp) return;
	IsStartUp = true;
	GameHttpService::Instance->Run(LookAndSend(false));
}

bool ServicesDataMethod::HasGoneOnElsewhere() {
	const LoginCallBack &login = FileSaveData::Me->GSystem.LoginCallBack;
	return login.IsNeedDownFile && !login.FileID.empty();
}

void ServicesDataMethod::TellGoneOnElsewhere() { HttpRequest::ShowFailure(Word(GoneOnElsewhere)); }

bool ServicesDataMethod::IsBackingUp() { return *IsStartUp || *isWantedAgain; }
