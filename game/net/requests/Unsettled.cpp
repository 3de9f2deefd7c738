#include "game/net/requests/Unsettled.h"

#include "engine/base/Texts.h"
#include "game/app/MainApp.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/HttpRequest.h"
#include "game/net/requests/Requests.h"
#include "game/save/FileSaveData.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"

#include <algorithm>
#include <map>
#include <set>

using namespace NetServices;

namespace {

constexpr double Pause = 20; ///< seconds between two tries to reach the service

/// Their answers may still come, and the next equal request takes their tokens.
Global<std::set<std::string>> ofThisRun;
/// Settled since the last save of the game.
Global<std::vector<UnsettledRequest>> settled;
Global<int> settlements; ///< in this run
Global<std::map<std::string, std::function<void()>>> givenUp;
Global<bool> triesAgain;
Global<bool> isTakingBack; ///< and the service has not agreed yet
Global<std::vector<std::function<void()>>> afterwards;

std::vector<UnsettledRequest> &Pending() { return FileSaveData::Me->GSystem.UnsettledRequests; }

bool IsOf(const UnsettledRequest &request, const std::string &token) {
	return request.Player == FileSaveData::UserID() && request.Token == token;
}

int Forget(const std::string &token) {
	return int(std::erase_if(Pending(), [&](auto &request) { return IsOf(request, token); }));
}

Task TryAgain() {
	co_await RealSeconds(Pause);
	triesAgain = false;
	Unsettled::CancelLeftOvers();
}

/// One whose coins have been spent since waits for the next login, and the service does not name it. A service that
/// names none has undone them all.
void Cancelled(const Json &tokens, const Json &answer, bool knowsAll) {
	// "Soft" comes from a service that cannot do it: asking again would not help.
	if (CodeOf(answer) != Codes::Done && CodeOf(answer) != Codes::Soft) {
		if (!std::exchange(*triesAgain, true)) GameHttpService::Instance->Run(TryAgain());
		return;
	}
	isTakingBack = false;
	const Json &undone = answer.Has("tokens") ? answer["tokens"] : tokens;
	for (const Json &token : undone.Elements()) Forget(token.AsText());
	// The service may have booked what is still under way, which its own answer books here. The next login tells all.
	bool isAnyUnderWay =
	    std::ranges::any_of(Pending(), [](auto &request) { return ofThisRun->contains(request.Token); });
	if (knowsAll && !isAnyUnderWay) {
		int &diamonds = FileSaveData::Me->GProperty.Diamond;
		diamonds = std::max(answer["diamonds"].Int(diamonds), 0);
		int &saved = FileSaveData::Me->GSystem.SaveDiamondNum;
		saved = std::max(answer["savedDiamonds"].Int(saved), 0);
	}
	if (answer["hasMail"].Bool()) MailSystem::MailBoxSystem::globalHasSystemMail = true;
	MonthCardManager::Confirmed(answer["monthCard"]);
	FileSaveData::SaveFile();
	for (const Json &token : undone.Elements())
		if (auto found = givenUp->extract(token.AsText()); found && found.mapped()) found.mapped()();
}

void LetGoOn() {
	for (auto &then : std::exchange(*afterwards, {})) Guarded("after taking back", then);
}

void Cancel(const Json &tokens) {
	Asks{NetServices::Requests::cancelUnsettled}(tokens, [tokens, before = *settlements](const Json &answer) {
		// A late answer may not know what has been paid or given since, so the service tells once more.
		bool knowsAll = before == *settlements;
		Cancelled(tokens, answer, knowsAll);
		if (!knowsAll) Cancel(tokens);
		LetGoOn();
	});
}

} // namespace

bool Unsettled::Note(const std::string &token) {
	ofThisRun->insert(token);
	if (std::ranges::any_of(Pending(), [&](auto &request) { return IsOf(request, token); })) return true;
	Pending().push_back({FileSaveData::UserID(), token});
	if (FileSaveData::SaveFile()) return true;
	Forget(token);
	return false;
}

/// What comes at the title belongs to the device, whose file then is all that there is to save. Most answers only tell
/// something, and settle nothing.
void Unsettled::Settle(const std::string &token) {
	auto isIt = [&](auto &request) { return IsOf(request, token); };
	if (MainApp::Me && MainApp::Me->IsCanStart && std::ranges::any_of(Pending(), isIt)) {
		std::ranges::copy_if(Pending(), std::back_inserter(*settled), isIt);
		ServicesDataMethod::BackUpSoon(); // by whichever way what it brings is saved
	}
	*settlements += Forget(token);
}

void Unsettled::SaveSettled() {
	if (!settled->empty()) PurchaseDropModule::SaveNow();
}

std::function<void()> Unsettled::HandOver() {
	return [saved = std::exchange(*settled, {})] { settled->insert(settled->end(), saved.begin(), saved.end()); };
}

Unsettled::Kept::Kept() { Pending().insert(Pending().end(), settled->begin(), settled->end()); }
Unsettled::Kept::~Kept() { Pending().resize(Pending().size() - settled->size()); }

void Unsettled::CancelLeftOvers() {
	Json tokens = Json::Array();
	for (const auto &[player, token] : Pending())
		if (player == FileSaveData::UserID() && !ofThisRun->contains(token)) tokens.Add(token);
	if (tokens.Size() == 0) return LetGoOn();
	isTakingBack = true;
	Cancel(tokens);
}

void Unsettled::GiveUp(const std::string &token, std::function<void()> takenBack) {
	ofThisRun->erase(token);
	bool wasNoted = std::ranges::any_of(Pending(), [&](auto &request) { return IsOf(request, token); });
	if (!wasNoted) return takenBack ? takenBack() : void(); // it has never been sent
	(*givenUp)[token] = std::move(takenBack);
	CancelLeftOvers();
}

void Unsettled::AfterTakingBack(std::function<void()> then) {
	if (!*isTakingBack) return then();
	afterwards->push_back(std::move(then));
	CancelLeftOvers();
}
