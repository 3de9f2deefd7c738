/*
 * Answers the login calls of the various stores with one identity that is kept on this device. The
 * handlers differ in the message and the form of the answer, and draw the identity from
 * `DeskLogin::Identity`. That keeps two sealed copies of it, falls back from one source to the
 * next, and makes a new one when all are empty.
 */
#include "game/host/stores/DeskLogin.h"

#include "engine/base/Json.h"
#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "engine/files/Files.h"
#include "game/app/Words.h"
#include "game/host/DeskHost.h"
#include "game/host/Stores.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/GameFilePath.h"

#include <random>

namespace {

using Request = DeskHost::Request;

enum { AppleDeclined = 16420 };
constexpr const char *Token = "desk"; ///< no store checks it

Global<bool> isLoggedInAtTencent;

std::string File() { return GameFilePath::OfThisDevice("login-id.txt"); }
std::string Twin() { return File() + ".twin"; }

/// A digest shows whether the id is still what it was.
std::string Sealed(const std::string &identity) {
	// The form is the identity, a space and the first 8 hex digits of its SHA-1, so 20 characters
	// become 29.
	return identity + " " + Ciphers::ToHex(Ciphers::Sha1(identity)).substr(0, 8);
}

std::string SoundIn(const std::string &file) {
	// Cuts at the last space, where the digest begins. Without a space the whole text is taken as
	// the identity, and the comparison below then fails, because the digest is missing.
	std::string text = Files::Read(file).value_or(""), identity = text.substr(0, text.rfind(' '));
	return !identity.empty() && text == Sealed(identity) ? identity : "";
}

/// As the device file names whoever logged in last.
std::string LastIdentity() {
	constexpr int OutsideIdentity = 8;
	const UserInformation &user = FileSaveData::Me->GSystem.userInformation;
	// With another kind of binding the old login id is not taken over.
	return user.bindingType == OutsideIdentity ? user.OldLoginID : "";
}

/// Empty when the login is to fail.
std::string IdentityFor(const Request &call) { return call.IsRefused() ? "" : DeskLogin::Identity(); }

void LogInAtWeChat(const Request &call, const char *message) {
	std::string identity = IdentityFor(call);
	// Empty stands both for a refused call and for an identity that could not be kept.
	if (identity.empty()) return call.Answer("LoginFail", Word(Words::LoginFailed));
	call.Answer(message, Join({identity, Token}, "|"));
}

void LogIn(const Request &call) {
	if (Stores::HasOwnAccounts()) return LogInAtWeChat(call, "ServicesLogin");
	std::string identity = IdentityFor(call);
	if (identity.empty()) return call.Answer("AndroidLoginFail");
	// This store's answer is JSON; the others get fields parted by bars, with the identity in the
	// first two.
	if (Stores::Is({"HUAWEI"}))
		return call.Answer("LoginCallBack", Json::Object().Set("playerId", identity).Set("accessToken", Token).Write());
	call.Answer("SetIsLlogin", Join({identity, identity, Token}, "|"));
}

void LogInAtApple(const Request &call) {
	std::string identity = IdentityFor(call);
	identity.empty() ? call.Answer("AppleSignInFail", Word(AppleDeclined)) : call.Answer("AppleSignedIn", identity);
}

void LogInAtTencent(const Request &call) {
	// Both outside logins share this flag, and a refused one also ends an earlier login.
	// `GetIsLogIN` reads it later.
	isLoggedInAtTencent = !call.IsRefused();
	*isLoggedInAtTencent ? call.Answer("AfterLogIN") : call.Answer("SetIsLogIN", "false");
}

const bool loginServed = DeskHost::Serve({
    {"Login", LogIn},
    {"signIn", LogIn},
    {"ResetWXToken", [](const Request &call) { LogInAtWeChat(call, "ResetWXTokenCallBack"); }},
    {"AppleSignIn", LogInAtApple},
    {"LogINQQ", LogInAtTencent},
    {"LogINWX", LogInAtTencent},
    {"GetIsLogIN", [](const Request &call) { call.Answer("SetIsLogIN", *isLoggedInAtTencent ? "true" : "false"); }},
});

} // namespace

std::string DeskLogin::Identity() {
	constexpr size_t Bytes = 10;
	std::string own = SoundIn(File()), twin = SoundIn(Twin());
	// Two equal sound copies need no writing, which is the usual way out.
	if (!own.empty() && own == twin) return own;
	// Where both are sound but differ, the main file wins over its twin.
	std::string identity = own.empty() ? twin : own;
	if (identity.empty()) identity = LastIdentity();
	if (identity.empty()) identity = Trim(Files::Read(File()).value_or("")); // earlier versions kept it bare
	// Writing it back restores a damaged or absent copy. The identity is known already, so it is
	// returned even if the writing fails.
	if (!identity.empty()) return SetIdentity(identity), identity;
	std::random_device chance; // not the game's, which a seed makes the same on every device
	while (identity.size() < Bytes) identity += char(chance());
	// Ten random bytes become 20 hex digits, which hold no space or bar that could upset the seal
	// or the answers.
	identity = Ciphers::ToHex(identity);
	// An unsaved new identity would be a different one at the next call, so none is given out.
	return SetIdentity(identity) ? identity : "";
}

bool DeskLogin::SetIdentity(const std::string &identity) {
	// The twin is touched after the main file was written, so a failure there leaves the older
	// twin to recover from.
	return Files::Write(File(), Sealed(identity)) && Files::Write(Twin(), Sealed(identity));
}
