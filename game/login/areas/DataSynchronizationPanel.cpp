/*
 * Downloads the account's backup and puts it in place of this device's games. Download asks the
 * service where the archive lies, checks the answer and tries the addresses in turn; it ends in
 * Finish, Fail or GoOn. Fail repeats a download that the login needs, while GoOn lets the player
 * in with the games already here. The login state's IsNeedDownFile tells the two kinds of download
 * apart, and the way out of the panel leads through Leave, which carries the login on.
 */
#include "game/login/areas/DataSynchronizationPanel.h"

#include "engine/base/Texts.h"
#include "game/app/BuildSettings.h"
#include "game/app/Words.h"
#include "game/login/Asking.h"
#include "game/login/LoginWays.h"
#include "game/login/WaitBoxes.h"
#include "game/login/areas/LoginData.h"
#include "game/login/areas/SelectAreaBase.h"
#include "game/net/requests/Payload.h"
#include "game/net/requests/Requests.h"
#include "game/net/updates/HttpTest.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/GameFilePath.h"
#include "game/save/files/KeptSaves.h"
#include "game/ui/LoadPanel.h"

#include <algorithm>

COMPONENT_NAME(DataSynchronizationPanel)

using namespace NetServices;

namespace {

enum {
	TryLater = 516,
	Downloading = 1211,
	SyncFailed = 5029,
	Downloaded = 5030,
	NoPlayer = 5031,
	NoBackup = 5032,
	TooOften = 5033,
	NothingHereYet = 5800,
	GoOnWithoutIt = 11420,
	GoneOnElsewhere = 11821
};

/// The service gives out only so many a day.
constexpr const char *NoMoreToday = "504";

/// Why an answer leads to no archive; empty when it does.
std::string FaultOf(const Json &answer, const RequstToken &token) {
	std::string code = CodeOf(answer);
	if (!ReadInt(code)) return Word(SyncFailed);
	// An accepted answer still needs a record signed for this request's token. Other codes become
	// text: 503 without a msg gives the code, a colon and the text of NoBackup.
	if (code == Codes::Accepted)
		return Payload::IsSignedMember(answer, "record", token) ? "" : Word(Words::NotVerified);
	return code + Word(Words::Colon) +
	       (answer.Has("msg") ? answer["msg"].AsText() : DataSynchronizationPanel::GetCodeString(answer["code"].Int()));
}

/// -1 without a game.
int DayIn(const std::string &label) {
	// Takes the number after the last dash before the first comma: "Keldmoor-12,x" gives 12.
	return label.starts_with("Keldmoor-") ? ToInt(Split(Split(label, ",").front(), "-").back(), -1) : -1;
}

/// Whether each game is still there, at the same day or a later one.
bool HaveGoneOn(const std::vector<std::string> &before, const std::vector<std::string> &now) {
	// Lists of different length are unequal, and a game that has vanished counts as -1: day 5
	// before and -1 now fails.
	return std::ranges::equal(before, now, [](auto &old, auto &one) { return DayIn(old) <= DayIn(one); });
}

} // namespace

std::string DataSynchronizationPanel::GetCodeString(int code) {
	switch (code) {
	case 200: return Word(Downloaded);
	case 502: return Word(NoPlayer);
	case 503: return Word(NoBackup);
	case 504: return Word(TooOften);
	default: return Word(Words::UnknownError);
	}
}

void DataSynchronizationPanel::Created() {
	OnClick("HintUI/True", [this] { Run(Download()); });
	bool isAnyHere = SelectAreaBase::IsHaveFile();
	bool isAllSent = isAnyHere && !LoginData::HasUnsentGames();
	// Copied now, since Finish compares it with the FileList that the restored backup leaves.
	if (isAllSent) sent = FileSaveData::Me->FileList;
	if (isAllSent || !isAnyHere) SetText("HintUI/Desc", Word(isAllSent ? GoneOnElsewhere : NothingHereYet));
}

Task DataSynchronizationPanel::Download() {
	At("HintUI")->Show(false);
	Find<ProgressBox>("ProgressUI")->Begin(Word(Downloading));
	if (Login().FileID.empty()) {
		System().userInformation.OldFileID.clear();
		co_return Fail(Word(NoBackup));
	}
	RequstToken token;
	Json answer;
	// The captured references stay valid because this coroutine's frame lives until the wait is
	// over. FaultOf later checks the signature against the same token.
	auto locate = [&](Callback done) {
		Run(Requests::DownFile(token, Login().openID, Login().access_token, Login().FileID, done));
	};
	co_await Asking::AwaitWithToken(locate, answer);
	std::string fault = FaultOf(answer, token);
	// Must precede the next check, as 504 has a fault text too and would end in Fail.
	if (CodeOf(answer) == NoMoreToday && SelectAreaBase::IsHaveFile()) co_return GoOn(fault);
	if (!fault.empty()) co_return Fail(fault);

	std::vector<std::string> addresses = {BuildSettings::Get("FileStorageAddress")};
	// The address from the answer is tried first; the one from the build settings remains as the
	// fallback.
	if (answer.Has("url")) addresses.insert(addresses.begin(), answer["url"].AsText());
	for (const std::string &address : addresses) {
		bool isRestored = false;
		co_await HttpTest::HttpDownload(address + answer["record"]["path"].AsText(),
		                                GameFilePath::GetZipFloderPath() + "/PlayerFile.rec", HttpTest::Saves,
		                                [&](bool isDone) { isRestored = isDone; });
		if (isRestored) co_return Finish();
		if (LoadPanel::PanelIsActive("DataExceptionPanel")) break;
	}
	Fail(Word(HttpTest::WhyFailed(SyncFailed)));
}

void DataSynchronizationPanel::Fail(const std::string &FailMsg) {
	constexpr int Patience = 4; // a backup that the service has lost never comes
	// The increment is reached only when the download is needed. The first three failures lead to
	// another attempt; from the fourth on, the player goes on without the backup if there are
	// games here.
	if (Login().IsNeedDownFile && ++failures >= Patience && SelectAreaBase::IsHaveFile()) return GoOn(FailMsg);
	At("ProgressUI")->Show(false);
	// Whoever has chosen this himself need not go on until it succeeds.
	Find<ResultBox>("FinishUI")->Tell(Word(TryLater), Word(Words::ErrorCode) + FailMsg, Words::Confirm, [this] {
		Login().IsNeedDownFile ? Begin() : Leave();
	});
}

/// Nobody has to wait for it where there are games to play. No backup of these replaces the newer ones, for
/// which he is asked again at the next login.
void DataSynchronizationPanel::GoOn(const std::string &reason) {
	At("ProgressUI")->Show(false);
	Find<ResultBox>("FinishUI")->Tell(Word(GoOnWithoutIt), Word(Words::ErrorCode) + reason, Words::Confirm, [this] {
		Leave();
	});
}

void DataSynchronizationPanel::Finish() {
	// An empty list means that there were no games here or that some were in no known backup;
	// nothing is superseded then.
	if (!sent.empty() && HaveGoneOn(sent, FileSaveData::Me->FileList)) KeptSaves::Supersede(Login().userID);
	Login().IsNeedDownFile = false;
	Leave();
}

void DataSynchronizationPanel::Leave() {
	LoginWays::PastSynchronization();
	LoadPanel::ClosePanel(node);
}
