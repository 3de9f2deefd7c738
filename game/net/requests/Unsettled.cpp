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

std::vector<std::string> &Tokens() { return FileSaveData::Me->GSystem.UnsettledTokens; }

void Cancelled(const Json &tokens, const Json &answer) {
	// "Soft" comes from a service that cannot do it: asking again would not help.
	if (CodeOf(answer) != Codes::Done && CodeOf(answer) != Codes::Soft) return;
	for (const Json &token : tokens.Elements()) Unsettled::Settle(token.AsText());
	int &diamonds = FileSaveData::Me->GProperty.Diamond;
	diamonds = std::max(answer["diamonds"].Int(diamonds), 0);
	if (answer["hasMail"].Bool()) MailSystem::MailBoxSystem::globalHasSystemMail = true;
	MonthCardManager::Confirmed(answer["monthCard"]);
	FileSaveData::SaveFile();
}

} // namespace

void Unsettled::Note(const std::string &token) {
	ofThisRun->insert(token);
	if (std::ranges::count(Tokens(), token)) return;
	Tokens().push_back(token);
	FileSaveData::SaveFile();
}

void Unsettled::Settle(const std::string &token) { std::erase(Tokens(), token); }

void Unsettled::CancelLeftOvers() {
	Json tokens = Json::Array();
	for (const std::string &token : Tokens())
		if (!ofThisRun->contains(token)) tokens.Add(token);
	if (tokens.Size() == 0) return;
	Asks{Requests::cancelUnsettled}(tokens, [tokens](const Json &answer) { Cancelled(tokens, answer); });
}
