/*
 * Joins simultaneous demands for a new access token into one login and passes its outcome to all
 * who wait. The list `waiting` doubles as the running flag: its first entry starts the coroutine,
 * later ones only join.
 */
#include "game/net/requests/TokenReset.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Util.h"
#include "game/login/accounts/AreaData.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/UserService.h"
#include "game/save/FileSaveData.h"

namespace NetServices {

namespace {

constexpr std::string_view WeChatExpired = "40014";
constexpr double HostPatience = 10; ///< real seconds

Global<std::vector<std::function<void(bool)>>> waiting;
Global<bool> hasNewWeChatToken, isRefused;

Task LogInAgain(bool isOfAreas, Json &answer) {
	const AreaData &account = *AreaData::Instance;
	int bindingType = FileSaveData::Me->GSystem.userInformation.bindingType;
	auto take = [&answer](const Json &given) { answer = given; };
	return isOfAreas ? UserService::UserResetToken(account.cacheLoginID, account.cachePassword, bindingType, take)
	                 : UserService::ResetOwnToken(take);
}

Task Renew(bool isOfAreas) {
	Json answer;
	co_await LogInAgain(isOfAreas, answer);
	if (CodeOf(answer) == WeChatExpired) {
		// Cleared before the host is asked, so that an earlier answer cannot end this wait.
		hasNewWeChatToken = false;
		Util::Communication("ResetWXToken");
		co_await Until([end = Clock::Real() + HostPatience] { return *hasNewWeChatToken || Clock::Real() > end; });
		// When the host stays silent for ten seconds, the old answer stands and the callbacks get
		// false.
		if (*hasNewWeChatToken) co_await LogInAgain(isOfAreas, answer);
	}
	isRefused = ReadInt(CodeOf(answer)) && CodeOf(answer) != Codes::Accepted;
	// The list is emptied before the calls, so a callback that calls Await starts a new renewal.
	for (auto &ended : std::exchange(*waiting, {}))
		if (ended) Guarded("after a new access token", [&] { ended(CodeOf(answer) == Codes::Accepted); });
}

} // namespace

bool TokenReset::IsRefused() { return *isRefused; }

bool TokenReset::IsRunning() { return !waiting->empty(); }

void TokenReset::Await(bool isOfAreas, std::function<void(bool)> ended) {
	waiting->push_back(std::move(ended));
	if (waiting->size() == 1) GameHttpService::Instance->Run(Renew(isOfAreas));
}

void TokenReset::WeChatHasAnswered() {
	hasNewWeChatToken = true;
	// The empty function still counts as an entry and starts a renewal when none runs.
	Await(false, {});
}

} // namespace NetServices
