#pragma once

#include "game/net/requests/Request.h"

#include <string>
#include <string_view>

/// What the screens of login, account and payment share when they ask a service.
namespace Asking {

using NetServices::Callback;

/// For a request that is a task: `co_await UserService::BindingMail(address, Into(answer));`
inline Callback Into(Json &answer) {
	return [&answer](const Json &given) { answer = given; };
}
/// For one that runs by itself, and may outlive whoever waits for it.
Task Await(std::function<void(Callback)> send, Json &answer);
/// The same, and again with a new access token after "403".
Task AwaitWithToken(std::function<void(Callback)> send, Json &answer);
/// The same behind the loading panel, which stays until there is an answer or none can come any more.
Task AwaitCovered(std::function<void(Callback)> send, Json &answer);
/// The same for what the service may do over again. When no answer can be read, it has perhaps been done, and is asked
/// for once more.
Task AwaitChange(std::function<void(Callback)> send, Json &answer);

/// Both tell the player when they say no.
bool HasNetwork();
bool MaySend(bool isFilledIn);

/// A dialog with one button.
void Tell(const std::string &title, const std::string &text);
void TellThen(const std::string &text, std::function<void()> then);

/// Why a login failed, in words: by its code, or by the service's own message.
std::string ReasonOf(const std::string &code, const std::string &message = {});
inline std::string ReasonOf(const Json &answer) { return ReasonOf(answer["code"].AsText(), answer["msg"].AsText()); }
/// A code as it came; the game's own for a missing answer in the player's language.
std::string CodeText(const std::string &code);
/// A user id as the player sees it.
std::string Displayed(const std::string &userID);
bool IsEMail(std::string_view text);

} // namespace Asking
