/*
 * Sends a row's request: Exchange checks the login, has Body write the text and posts it, and Send
 * runs that as a task of the service. What fails before the posting reaches the callback as an
 * object whose "code" is a reason in words.
 */
#include "game/net/requests/Request.h"

#include "engine/base/Texts.h"
#include "game/net/requests/GameHttpService.h"
#include "game/save/FileSaveData.h"

namespace NetServices {

bool Request::HasCounted(std::string_view code) const {
	return code == Codes::Done || std::ranges::count(Split(counted, " "), code) > 0;
}

bool Request::CanBeSent() const {
	if (!GameHttpService::Exists()) return false;
	if (sender == Anybody) return true;
	const LoginCallBack &login = FileSaveData::Me->GSystem.LoginCallBack;
	return !(sender == Player ? login.userID : login.access_token).empty();
}

// The callback runs after the next frame has come. The reason stays a bare pointer across that
// wait, so it must be a literal or live as long.
static Task Fail(const char *why, Callback callback) {
	co_await NextFrame();
	if (callback) callback(Json::Object().Set("code", why));
}

Task Request::Exchange(Arguments arguments, std::optional<RequstToken> token, Callback callback) const {
	if (!CanBeSent()) return Fail(GameHttpService::Exists() ? "not logged in" : "no network", std::move(callback));
	auto body = Body(arguments, token ? &*token : nullptr);
	if (!body) return Fail("the request cannot be enciphered", std::move(callback));
	return GameHttpService::PostCline(std::move(*body), path, std::move(callback));
}

void Request::Send(Arguments arguments, std::optional<RequstToken> token, Callback callback) const {
	GameHttpService::Instance->Run(Exchange(std::move(arguments), token, std::move(callback)));
}

} // namespace NetServices
