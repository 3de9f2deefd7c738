#include "game/net/requests/HttpRequest.h"

#include "engine/base/Jobs.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/host/Stores.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/Payload.h"
#include "game/net/requests/Purposes.h"
#include "game/net/requests/TokenReset.h"
#include "game/net/requests/Unsettled.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameEnd.h"
#include "game/save/SlotSave.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"

namespace NetServices {

using enum Request::Proof;
using enum Request::Cover;
using enum Request::Expiry;
using enum Request::Refusal;

namespace {

enum { NotLoggedIn = 4900, NothingOnline = 9811 };
constexpr int MostExpiries = 3;

const char *PanelOf(const Request &row) { return row.cover == OpensQuietly ? "LoadingPanel_2" : "LoadingPanel"; }

/// To start the game again helps only where it can log in.
std::string WhyNobody() {
	return Word(!GameHttpService::Exists() ? Words::NoNetwork
	            : Stores::HasLogin()       ? int(NotLoggedIn)
	                                       : int(NothingOnline));
}

/// Calls that count and have an unread answer, while the player waits for them.
Global<int> held;

bool Holds(const HttpRequest &call) { return !call.purpose.empty() && call.row.cover != Unseen; }

/// What counts once covers the screen whoever asks, or a second tap would ask for it again.
void Cover(const HttpRequest &call) {
	if (call.row.cover >= Opens || (call.row.cover == Closes && Holds(call))) LoadPanel::AddPanel(PanelOf(call.row));
}

/// Once for each call, before anybody hears of its answer.
void Uncover(const HttpRequest &call) {
	if (Holds(call)) --*held;
	if (call.row.cover >= Closes) LoadPanel::ClosePanel(PanelOf(call.row));
}

std::string TokenOf(const HttpRequest &call) { return call.tokenText.empty() ? call.token.Token() : call.tokenText; }

void Hand(const HttpRequest &call, const Json &answer) {
	if (call.callback) call.callback(answer);
}

void KeepToken(const HttpRequest &call) {
	if (!call.purpose.empty()) ServicesDataMethod::BackupToken(call.purpose, call.token);
}

/// Nobody knows whether it has been carried out.
void LeaveOpen(const HttpRequest &call) {
	if (call.isSentAgain)
		KeepToken(call);
	else if (!call.purpose.empty())
		Unsettled::GiveUp(TokenOf(call), {});
}

/// Calls that he may stop waiting for.
struct Question {
	std::weak_ptr<bool> isLeft;
	Callback callback; ///< of one that only asks, which ends with that
};
Global<std::vector<Question>> questions;

void NoteQuestion(HttpRequest &call) {
	if (!call.purpose.empty() || call.row.cover < Closes) return;
	std::erase_if(*questions, [](const Question &one) { return one.isLeft.expired(); });
	call.isLeft = std::make_shared<bool>(false);
	bool endsThen = call.row.effect == Request::OnlyAsks && call.row.refusal == Handed;
	questions->push_back({call.isLeft, endsThen ? call.callback : Callback()});
}

bool IsLeft(const HttpRequest &call) { return call.isLeft && *call.isLeft; }
bool IsOver(const HttpRequest &call) { return IsLeft(call) && call.row.effect == Request::OnlyAsks; }

/// It would pay for something, or bring it, in games that give way to newer ones at the next login. Reports of what has
/// happened count for the account all the same.
bool WouldBeLost(const HttpRequest &call) {
	bool isReport = call.isSentAgain && call.purpose != Purposes::IslandIncome;
	return !call.purpose.empty() && !isReport && ServicesDataMethod::HasGoneOnElsewhere();
}

void EndUnanswered(const HttpRequest &call) {
	if (IsOver(call)) return;
	LeaveOpen(call);
	Uncover(call);
	if (call.row.cover == Unseen || IsLeft(call))
		; // nobody waits for it
	else if (WouldBeLost(call))
		ServicesDataMethod::TellGoneOnElsewhere();
	else
		call.row.CanBeSent() ? Toast(TokenReset::IsRefused() ? int(NotLoggedIn) : Words::NoAnswer)
		                     : HttpRequest::TellOffline();
	if (call.row.refusal == Handed) Hand(call, {});
}

/// After a kill nobody would know of it.
void EndUnnoted(const HttpRequest &call) {
	Uncover(call);
	SlotSave::TellFailure();
	if (call.row.refusal == Handed) Hand(call, {});
}

bool NeedsProof(const Request &row, std::string_view code) {
	switch (row.proof) {
	case Trusted: return false;
	case Packed: return row.expiry != Queued || code != Codes::Expired;
	case Inner:
	case IslandInfo: return code == Codes::Done;
	case Island: return code == Codes::Done || code == Codes::Soft;
	default: return true;
	}
}

bool IsProven(const HttpRequest &call, Json &answer) {
	switch (call.row.proof) {
	case Packed: return Payload::Unpack(answer, call.token);
	case Whole: return Payload::IsSignedWhole(answer, call.token);
	case IslandInfo: return Payload::IsSignedMember(answer, "userIslandInfo", call.token);
	case Island: return Payload::IsSignedMember(answer, "island", call.token);
	default:
		return CodeOf(answer["data"]) == CodeOf(answer) && (!call.echoes || call.echoes(answer)) &&
		       Payload::IsSignedMember(answer, "data", call.token);
	}
}

/// Most callers hear no more of it. The islands' rules do, and so does a login, which has no screen to fall back on.
void EndForged(const HttpRequest &call) {
	LeaveOpen(call);
	if (call.row.cover == Asked) LoadPanel::ClosePanel("LoadingPanel");
	Toast(Words::NotVerified);
	if (call.row.proof == IslandInfo || call.row.proof == Island || call.row.sender == Request::Account) Hand(call, {});
}

void Send(HttpRequest call);

void SendWithNewToken(HttpRequest call) {
	bool isOfAreas = call.row.sender == Request::Account;
	TokenReset::Await(isOfAreas,
	                  [call = std::move(call)](bool isRenewed) { isRenewed ? Send(call) : EndUnanswered(call); });
}

/// The screen stays covered meanwhile, or the player would ask once more.
void Repeat(HttpRequest call) {
	if (++call.expiries == MostExpiries) return EndUnanswered(call);
	if (call.row.expiry == RepeatedAnew) call.token.Renew();
	SendWithNewToken(std::move(call));
}

/// What it was for has come by itself, or its hero has been given up. The next one is owed nothing of that.
bool IsMoot(const HttpRequest &call) {
	bool isOfThisGame = !call.game || *call.game == GameEnd::Ended();
	return !isOfThisGame || (call.isMoot && call.isMoot());
}

void Receive(HttpRequest call, Json answer) {
	const Request &row = call.row;
	std::string code = CodeOf(answer);
	if (IsOver(call)) return;
	// A report that the service could not take in is sent once more, too: what it tells cannot be done again.
	bool isUnheard = !ReadInt(code) || (call.isSentAgain && code == Codes::Broken);
	if (isUnheard && !call.purpose.empty() && !std::exchange(call.isSecond, true)) return Send(std::move(call));
	if (!ReadInt(code)) return EndUnanswered(call);
	if (NeedsProof(row, code) && !IsProven(call, answer)) return Uncover(call), EndForged(call);
	if (code == Codes::Expired && row.expiry >= Repeated) return Repeat(std::move(call));
	if (code == Codes::Expired && row.expiry == Renewed) TokenReset::Await(false, {});
	if (row.HasCounted(code) && !call.purpose.empty() && IsMoot(call))
		return Uncover(call), Unsettled::GiveUp(TokenOf(call), {});
	if (row.HasCounted(code))
		Unsettled::Settle(TokenOf(call));
	else
		code == Codes::Broken ? LeaveOpen(call) : KeepToken(call);
	Uncover(call);
	if (code == Codes::Done || row.refusal == Handed)
		Hand(call, answer);
	else if (row.refusal == Shown)
		HttpRequest::ShowRefusal(answer);
	Unsettled::SaveSettled();
}

void Send(HttpRequest call) {
	if (!call.row.CanBeSent() || WouldBeLost(call)) return OnMain([call] { EndUnanswered(call); });
	if (!call.purpose.empty() && !Unsettled::Note(TokenOf(call))) return OnMain([call] { EndUnnoted(call); });
	Cover(call);
	call.row.Send(call.arguments, call.token, [call](const Json &answer) { Receive(call, answer); });
}

} // namespace

void HttpRequest::Start() && {
	if (!purpose.empty()) token = ServicesDataMethod::UpdateRequstToken(purpose);
	if (Holds(*this)) ++*held;
	NoteQuestion(*this);
	if (MainApp::Me && MainApp::Me->IsCanStart) game = GameEnd::Ended();
	if (row.expiry == Queued && TokenReset::IsRunning()) {
		Cover(*this);
		return SendWithNewToken(std::move(*this));
	}
	if (!Holds(*this)) return Send(std::move(*this));
	Cover(*this);
	Unsettled::AfterTakingBack([call = std::move(*this)] { Send(call); });
}

void HttpRequest::GiveUp(const std::string &purpose, std::function<void()> takenBack) {
	Unsettled::GiveUp(ServicesDataMethod::UpdateRequstToken(purpose).Token(), std::move(takenBack));
}

void HttpRequest::StopWaiting() {
	for (const Question &question : std::exchange(*questions, {})) {
		auto isLeft = question.isLeft.lock();
		if (!isLeft) continue;
		*isLeft = true;
		if (question.callback) Guarded("after waiting in vain", [&] { question.callback({}); });
	}
}

bool HttpRequest::HoldsScreen() { return *held > 0; }

void HttpRequest::TellOffline() { Toast(WhyNobody()); }

std::string HttpRequest::WhyUnknown(bool isAnswered) {
	bool isLoggedIn = !FileSaveData::UserID().empty();
	if (isLoggedIn && isAnswered) return "";
	return isLoggedIn && GameHttpService::Exists() ? Word(Words::NoAnswer) : WhyNobody();
}

void HttpRequest::ShowRefusal(const Json &answer, const std::string &instead) {
	ShowFailure(Word(Words::ErrorCode) + (instead.empty() ? CodeOf(answer) : instead));
}

void HttpRequest::ShowRefusalAsQuestion(const Json &answer) {
	if (auto dialog = Open<SmallHintPanel>())
		dialog->Init_2(Word(Words::Note), Word(Words::ErrorCode) + CodeOf(answer), Word(Words::OK), "", {});
}

void HttpRequest::ShowFailure(std::string hint) {
	if (auto dialog = Open<ShowHintInfoPanel>()) dialog->Init(Word(Words::Note), std::move(hint));
}

} // namespace NetServices
