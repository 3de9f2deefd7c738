#include "service/features/Accounts.h"

#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "engine/files/Files.h"

namespace Service {

namespace {

constexpr const char *Tables = R"(
	CREATE TABLE IF NOT EXISTS accounts (
		id INTEGER PRIMARY KEY, open_id TEXT NOT NULL UNIQUE,
		binding INTEGER NOT NULL, name TEXT, email TEXT UNIQUE,
		salt TEXT, hash TEXT, recovery_hash TEXT,
		real_name TEXT, age INTEGER NOT NULL DEFAULT 0, leaving_since INTEGER,
		UNIQUE (binding, name));
	CREATE TABLE IF NOT EXISTS tokens (digest TEXT PRIMARY KEY, account INTEGER NOT NULL, ends INTEGER NOT NULL))";

enum Binding { ByName = 0, ByWeChat = 3, ByEmail = 6, ByIdentity = 8 };
constexpr int EmailBound = 1, WrongOrTaken = 210, WrongRequest = 212, Unknown = 213;
constexpr size_t LongestText = 256;

bool IsUsable(std::string_view text) { return !text.empty() && text.size() <= LongestText; }

std::string Hash(const std::string &password, const Json &salt) {
	return Ciphers::ToHex(Ciphers::HashPassword(password, salt.Text()).value());
}

/// Tokens are as good as passwords while they live, so they are not kept in the clear either.
std::string Digest(const Json &token) { return Ciphers::ToHex(Ciphers::Sha1(token.AsText())); }

/// The password of a recovery letter opens the account beside its own, until a new one is set.
bool Opens(const std::string &password, const Json &account) {
	if (account["hash"].IsNull() || !IsUsable(password)) return false;
	std::string hash = Hash(password, account["salt"]);
	return hash == account["hash"].Text() || hash == account["recovery_hash"].Text();
}

void SetPassword(State &state, const Json &id, const std::string &password) {
	std::string salt = state.Secret();
	state.store.Run("UPDATE accounts SET salt = ?, hash = ?, recovery_hash = NULL WHERE id = ?",
	                {salt, Hash(password, salt), id});
}

Json Find(State &state, int binding, const std::string &name) {
	return state.store.Row("SELECT * FROM accounts WHERE binding = ? AND name = ?", {binding, name});
}

Json FindByEmail(State &state, const std::string &email) {
	return state.store.Row("SELECT * FROM accounts WHERE email = ?", {ToLower(email)});
}

/// By the open id of the account, or of one of its players.
Json FindByOpenID(State &state, const Json &openID) {
	return state.store.Row("SELECT * FROM accounts WHERE open_id = ?", {Split(openID.AsText(), "_").front()});
}

Json Make(State &state, int binding, const std::string &name) {
	state.store.Run("INSERT INTO accounts (open_id, binding, name) VALUES (?, ?, ?)", {state.Secret(), binding, name});
	return Find(state, binding, name);
}

Json Admit(State &state, const Json &account) {
	std::string token = state.Secret();
	state.store.Run("DELETE FROM tokens WHERE ends <= ?", {state.Now()});
	state.store.Run("INSERT INTO tokens VALUES (?, ?, ?)",
	                {Digest(token), account["id"], state.Now() + Accounts::TokenLife});
	Json user = Json::Object().Set("openid", account["open_id"]).Set("email", account["email"]);
	return Answer(Code::Accepted).Set("access_token", token).Set("userInfo", user);
}

Json Register(Call &call) {
	std::string name = call.body["bindingMsg"]["uname"].AsText(),
	            password = call.body["bindingMsg"]["password"].AsText();
	if (!IsUsable(name) || !IsUsable(password)) return Answer(WrongRequest);
	if (!Find(call.state, ByName, name).IsNull()) return Answer(WrongOrTaken);
	SetPassword(call.state, Make(call.state, ByName, name)["id"], password);
	return Answer(Code::Accepted);
}

/// Whoever vouches for an outside identity has done so on the device. Its first login makes its account.
Json LogInAs(State &state, int binding, const std::string &identity) {
	if (!IsUsable(identity)) return Answer(WrongRequest);
	Json account = Find(state, binding, identity);
	return Admit(state, account.IsNull() ? Make(state, binding, identity) : account);
}

Json LogIn(Call &call) {
	const Json &given = call.body["bindingMsg"];
	std::string name = given["uname"].AsText(), email = given["email"].AsText();
	int binding = call.body["bindingType"].Int(-1);
	if (binding == ByIdentity) return LogInAs(call.state, binding, name);
	if (binding == ByWeChat) return LogInAs(call.state, binding, call.body["openIDWX"].AsText());
	if (binding != ByName && binding != ByEmail) return Answer(WrongRequest);
	// The game takes a name that looks like an address for one.
	Json named = Find(call.state, ByName, name.empty() ? email : name);
	Json bound = binding == ByEmail ? FindByEmail(call.state, email.empty() ? name : email) : Json();
	for (const Json &account : {bound, named})
		if (Opens(given["password"].AsText(), account)) return Admit(call.state, account);
	return Answer(WrongOrTaken);
}

Json BindEmail(Call &call) {
	Json account = FindByOpenID(call.state, call.body["openId"]);
	std::string email = ToLower(call.body["bindingMsg"]["email"].AsText());
	if (account.IsNull() || !IsUsable(email) || email.find('@') == email.npos) return Answer(WrongRequest);
	Json owner = FindByEmail(call.state, email);
	if (!owner.IsNull() && owner["id"] != account["id"]) return Answer(WrongOrTaken);
	call.state.store.Run("UPDATE accounts SET email = ? WHERE id = ?", {email, account["id"]});
	return Answer(EmailBound);
}

/// A desk sends no e-mail: the letter is left in the service's folder.
Json RecoverPassword(Call &call) {
	constexpr size_t PasswordLength = 10;
	Json account = FindByEmail(call.state, call.body["bindingMsg"]["email"].AsText());
	if (account["hash"].IsNull()) return Answer(Unknown);
	std::string password = call.state.Secret().substr(0, PasswordLength);
	std::string letter = Format(State::Content("letters")["recovery"].Text(), account["email"].AsText(),
	                            account["name"].AsText(), password);
	if (!Files::Write(call.state.folder + "/recovery-letter.txt", letter)) return Answer(Code::Broken);
	call.state.store.Run("UPDATE accounts SET recovery_hash = ? WHERE id = ?",
	                     {Hash(password, account["salt"]), account["id"]});
	return Answer(Code::Done);
}

Json ChangePassword(Call &call) {
	Json account = FindByOpenID(call.state, call.body["openId"]);
	std::string password = call.body["newPWD"].AsText();
	if (!IsUsable(password)) return Answer(WrongRequest);
	if (!Opens(call.body["oldPWD"].AsText(), account)) return Answer(WrongOrTaken);
	SetPassword(call.state, account["id"], password);
	return Answer(Code::Done);
}

Json Confirm(Call &) { return Answer(Code::Done); }

/// The desk host is every store, so a store's own login is as good as the account's.
Json VerifyHarmony(Call &call) {
	std::string code = call.data["authorizationCode"].AsText();
	if (!IsUsable(code)) return Answer(Code::Faulty);
	return Answer(Code::Done).Set("data", Json::Object().Set("openID", Digest(code)));
}

Problem Expire(State &state, Words) {
	state.store.Run("DELETE FROM tokens");
	return {};
}

const Added accounts({
    .tables = Tables,
    .routes = {{"/account/vbLogin/Register", Register, {}, Access::Anyone},
               {"/account/vbLogin/Login", LogIn, {}, Access::Anyone},
               {"/account/vbBinding/Binding", BindEmail, {}, Access::Anyone},
               {"/account/vbFindBack/FindPwd", RecoverPassword, {}, Access::Anyone},
               {"/account/vbSetPwd/newPwd", ChangePassword, {}, Access::Anyone},
               {"/pay/verifyHuaweiHarmonyCode", VerifyHarmony, Packed, Access::Anyone},
               {"/pay/accessTokenHWVerify", Confirm, {}, Access::Account},
               {"/pay/accessTokenVIVOVerify", Confirm, {}, Access::Account},
               {"/pay/accessTokenOPPOVerify", Confirm, {}, Access::Account},
               {"/pay/accessTokenXMVerify", Confirm, {}, Access::Account},
               {"/pay/accessTokenHonorVerify", Confirm, {}, Access::Account},
               {"/pay/payDump", Confirm, {}, Access::Account}},
    .commands = {{"expire", Expire}},
});

} // namespace

bool Accounts::Admits(Call &call, Access access) {
	if (access == Access::Anyone) return true;
	Store &store = call.state.store;
	Json owner = store.Value("SELECT account FROM tokens WHERE digest = ? AND ends > ?",
	                         {Digest(call.body["access_token"]), call.state.Now()});
	if (owner.IsNull() || FindByOpenID(call.state, call.body["openId"])["id"] != owner) return false;
	call.account = owner.Int64();
	if (access == Access::Account) return true;
	// A renewed login names the account again, not the player; older requests name nobody else.
	std::string user = call.body["userID"].AsText();
	call.user = store
	                .Value("SELECT id FROM players WHERE account = ?1 AND (id = ?2 OR (?2 = '' AND open_id = ?3))",
	                       {owner, user, call.body["openId"].AsText()})
	                .Int64();
	return call.user != 0;
}

} // namespace Service
