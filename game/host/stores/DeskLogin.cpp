#include "game/host/stores/DeskLogin.h"

#include "engine/base/Json.h"
#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "engine/files/Files.h"
#include "game/app/Words.h"
#include "game/host/DeskHost.h"
#include "game/host/Stores.h"
#include "game/save/files/GameFilePath.h"

#include <random>

namespace {

using Request = DeskHost::Request;

enum Texts { LoginFailed = 1222 };
constexpr const char *Token = "desk"; ///< no store checks it

Global<bool> isLoggedInAtTencent;

std::string File() { return GameFilePath::OfThisDevice("login-id.txt"); }

/// Empty when the login is to fail.
std::string IdentityFor(const Request &call) { return call.IsRefused() ? "" : DeskLogin::Identity(); }

void LogInAtWeChat(const Request &call, const char *message) {
	std::string identity = IdentityFor(call);
	if (identity.empty()) return call.Answer("LoginFail", Word(LoginFailed));
	call.Answer(message, Join({identity, Token}, "|"));
}

void LogIn(const Request &call) {
	if (Stores::HasOwnAccounts()) return LogInAtWeChat(call, "ServicesLogin");
	std::string identity = IdentityFor(call);
	if (identity.empty()) return call.Answer("AndroidLoginFail");
	if (Stores::Is({"HUAWEI"}))
		return call.Answer("LoginCallBack", Json::Object().Set("playerId", identity).Set("accessToken", Token).Write());
	call.Answer("SetIsLlogin", Join({identity, identity, Token}, "|"));
}

void LogInAtApple(const Request &call) {
	std::string identity = IdentityFor(call);
	identity.empty() ? call.Answer("AppleSignInFail", Word(LoginFailed)) : call.Answer("AppleSignedIn", identity);
}

void LogInAtTencent(const Request &call) {
	isLoggedInAtTencent = !call.IsRefused();
	*isLoggedInAtTencent ? call.Answer("AfterLogIN") : call.Answer("SetIsLogIN", "false");
}

const bool served = DeskHost::Serve({
    {"Login", LogIn},
    {"signIn", LogIn},
    {"ResetWXToken", [](const Request &call) { LogInAtWeChat(call, "ResetWXTokenCallBack"); }},
    {"AppleSignIn", LogInAtApple},
    {"LogINQQ", LogInAtTencent},
    {"LogINWX", LogInAtTencent},
    {"login", [](const Request &call) { call.Answer("SetAutoLoginValue", call.IsRefused() ? "1" : "0"); }},
    {"GetIsLogIN", [](const Request &call) { call.Answer("SetIsLogIN", *isLoggedInAtTencent ? "true" : "false"); }},
    {"DeleteLogIN", [](const Request &) { isLoggedInAtTencent = false; }},
});

} // namespace

std::string DeskLogin::Identity() {
	constexpr size_t Bytes = 10;
	std::string identity(Trim(Files::Read(File()).value_or("")));
	if (!identity.empty()) return identity;
	std::random_device chance; // not the game's, which a seed makes the same on every device
	while (identity.size() < Bytes) identity += char(chance());
	identity = Ciphers::ToHex(identity);
	return SetIdentity(identity) ? identity : "";
}

bool DeskLogin::SetIdentity(const std::string &identity) { return Files::Write(File(), identity); }
