#include "game/net/requests/TokenReset.h"

#include "game/app/Util.h"
#include "game/login/accounts/AreaData.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/UserService.h"
#include "game/save/FileSaveData.h"

namespace NetServices {

static Global<std::vector<std::function<void(bool)>>> waiting;

bool TokenReset::IsRunning() { return !waiting->empty(); }

static void End(const Json &answer) {
	// WeChat's own token has run out too. The host fetches another, and the renewal then begins anew.
	if (CodeOf(answer) == "40014") Util::Communication("ResetWXToken");
	for (auto &ended : std::exchange(*waiting, {}))
		if (ended) Guarded("after a new access token", [&] { ended(CodeOf(answer) == Codes::Accepted); });
}

void TokenReset::Await(bool isOfAreas, std::function<void(bool)> ended) {
	waiting->push_back(std::move(ended));
	if (waiting->size() > 1) return;
	const AreaData &account = *AreaData::Instance;
	int bindingType = FileSaveData::Me->GSystem.userInformation.bindingType;
	GameHttpService::Instance->Run(
	    isOfAreas ? UserService::UserResetToken(account.cacheLoginID, account.cachePassword, bindingType, End)
	              : UserService::ResetOwnToken(End));
}

} // namespace NetServices
