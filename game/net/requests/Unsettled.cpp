#include "game/net/requests/Unsettled.h"

#include "game/net/mail/MailBoxSystem.h"
#include "game/net/requests/HttpRequest.h"
#include "game/net/requests/Requests.h"
#include "game/save/FileSaveData.h"
#include "game/shop/cards/MonthCardManager.h"

#include <algorithm>
#include <set>

using namespace NetServices;

namespace {

/// Their answers may still come, and the next equal request takes their tokens.
Global<std::set<std::string>> ofThisRun;

std::vector<UnsettledRequest> &Pending() { return FileSaveData::Me->GSystem.UnsettledRequests; }

bool IsOf(const UnsettledRequest &request, const std::string &token) {
	return request.Player == FileSaveData::UserID() && request.Token == token;
}

/// One whose coins have been spent since waits for the next login, and the service does not name it. A service that
/// names none has undone them all.
void Cancelled(const Json &tokens, const Json &answer) {
	// "Soft" comes from a service that cannot do it: asking again would not help.
	if (CodeOf(answer) != Codes::Done && CodeOf(answer) != Codes::Soft) return;
	const Json &undone = answer.Has("tokens") ? answer["tokens"] : tokens;
	for (const Json &token : undone.Elements()) Unsettled::Settle(token.AsText());
	int &diamonds = FileSaveData::Me->GProperty.Diamond;
	diamonds = std::max(answer["diamonds"].Int(diamonds), 0);
	int &saved = FileSaveData::Me->GSystem.SaveDiamondNum;
	saved = std::max(answer["savedDiamonds"].Int(saved), 0);
	if (answer["hasMail"].Bool()) MailSystem::MailBoxSystem::globalHasSystemMail = true;
	MonthCardManager::Confirmed(answer["monthCard"]);
	FileSaveData::SaveFile();
}

} // namespace

bool Unsettled::Note(const std::string &token) {
	ofThisRun->insert(token);
	if (std::ranges::any_of(Pending(), [&](auto &request) { return IsOf(request, token); })) return true;
	Pending().push_back({FileSaveData::UserID(), token});
	if (FileSaveData::SaveFile()) return true;
	Settle(token);
	return false;
}

void Unsettled::Settle(const std::string &token) {
	std::erase_if(Pending(), [&](auto &request) { return IsOf(request, token); });
}

void Unsettled::CancelLeftOvers() {
	Json tokens = Json::Array();
	for (const auto &[player, token] : Pending())
		if (player == FileSaveData::UserID() && !ofThisRun->contains(token)) tokens.Add(token);
	if (tokens.Size() == 0) return;
	Asks{NetServices::Requests::cancelUnsettled}(tokens, [tokens](const Json &answer) { Cancelled(tokens, answer); });
}
