#include "service/players/Accounts.h"

#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "engine/files/Files.h"

#include <asio/post.hpp>
#include <asio/thread_pool.hpp>
#include <asio/use_future.hpp>

#include <algorithm>
#include <atomic>

namespace Service {

namespace {

constexpr const char *AccountTables = R"(
	CREATE TABLE IF NOT EXISTS accounts (
		id INTEGER PRIMARY KEY, open_id TEXT NOT NULL UNIQUE,
		binding INTEGER NOT NULL, name TEXT, email TEXT UNIQUE,
		salt TEXT, hash TEXT, recovery_hash TEXT,
		real_name TEXT, age INTEGER NOT NULL DEFAULT 0, leaving_since INTEGER,
		UNIQUE (binding, name));
	CREATE TABLE IF NOT EXISTS tokens (digest TEXT PRIMARY KEY, account INTEGER NOT NULL, ends INTEGER NOT NULL);
	CREATE TABLE IF NOT EXISTS wrong_passwords (account INTEGER PRIMARY KEY, count INTEGER NOT NULL, last INTEGER NOT NULL))";

enum Binding { ByName = 0, ByWeChat = 3, ByEmail = 6, ByIdentity = 8 };
constexpr int EmailBound = 1, WrongOrTaken = 210, WrongRequest = 212, Unknown = 213, TooManyTries = 218;
constexpr const char *Busy = "服务器繁忙"; ///< the code for which the game says so
constexpr size_t LongestText = 256;

Json TellBusy() { return Json::Object().Set("code", Busy); }

bool IsUsable(std::string_view text) { return !text.empty() && text.size() <= LongestText; }

/// A place among those who wait for a hash, as long as it lives. There are few, or other programs could keep everybody
/// waiting. Who logs in still finds one when no new password does.
class Place {
public:
	enum Purpose { ForNewPassword = 4, ForLogin = 12 };

	explicit Place(Purpose purpose) : isFree(taken < purpose) { taken += isFree; }
	~Place() { taken -= isFree; }
	Place(const Place &) = delete;
	bool IsFree() const { return isFree; }

private:
	static inline std::atomic<int> taken = 0;
	const bool isFree;
};

/// Slow on purpose, so never within a change. One thread does it for all: each keeps the 16 MiB that it takes.
std::string Hash(const std::string &password, const Json &salt) {
	static asio::thread_pool hasher(1);
	auto hash = [&] { return Ciphers::ToHex(Ciphers::HashPassword(password, salt.Text()).value()); };
	return asio::post(hasher, asio::use_future(hash)).get();
}

/// Tokens are as good as passwords while they live, so they are not kept in the clear either.
std::string Digest(const Json &token) { return Ciphers::ToHex(Ciphers::Sha1(token.AsText())); }

/// The password of a recovery letter opens the account beside its own, until a new one is set.
bool Opens(const std::string &password, const Json &account) {
	if (account["hash"].IsNull() || !IsUsable(password)) return false;
	std::string hash = Hash(password, account["salt"]);
	return hash == account["hash"].Text() || hash == account["recovery_hash"].Text();
}

/// A password as it is kept.
struct Hashed {
	std::string salt, hash;

	Hashed(State &state, const std::string &password) {
		state.Change([this](State &state) { salt = state.Secret(); });
		hash = Hash(password, salt);
	}
};

/// Whoever is logged in has to show it.
void SetPassword(State &state, const Json &id, const Hashed &password) {
	state.store.Run("UPDATE accounts SET salt = ?, hash = ?, recovery_hash = NULL WHERE id = ?",
	                {password.salt, password.hash, id});
	state.store.Run("DELETE FROM tokens WHERE account = ?", {id});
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

/// A change that gives an answer.
Json Changing(State &state, const std::function<Json()> &change) {
	Json answer;
	return state.Change([&](State &) { answer = change(); }) ? answer : Answer(Code::Broken);
}

/// A try counts as a wrong one until it has proved right. After a few of those the next must wait, longer each time.
bool MayTry(State &state, const Json &account) {
	constexpr int Free = 4, MostDoublings = 5;
	Json tries = state.store.Row("SELECT * FROM wrong_passwords WHERE account = ?", {account["id"]});
	int count = tries["count"].Int();
	int64_t pause = count < Free ? 0 : Second << std::min(count - Free, MostDoublings);
	int64_t since = state.Now() - tries["last"].Int64();
	if (since >= 0 && since < pause) return false;
	state.store.Run("REPLACE INTO wrong_passwords VALUES (?, ?, ?)", {account["id"], count + 1, state.Now()});
	return true;
}

/// Goes on with the first of the accounts that one of the passwords opens.
Json WithPassword(State &state, const std::vector<std::string> &passwords,
                  const std::function<std::vector<Json>()> &find,
                  const std::function<Json(const Json &account)> &goOn) {
	std::vector<Json> accounts;
	bool isAny = false, isCounted = state.Change([&](State &) {
		accounts = find();
		std::erase_if(accounts, [](const Json &account) { return account["hash"].IsNull(); });
		isAny = !accounts.empty();
		std::erase_if(accounts, [&](const Json &account) { return !MayTry(state, account); });
	});
	if (!isCounted) return Answer(Code::Broken);
	if (isAny && accounts.empty()) return Answer(TooManyTries);
	auto right = std::ranges::find_if(accounts, [&](const Json &account) {
		return std::ranges::any_of(passwords, [&](const std::string &password) { return Opens(password, account); });
	});
	if (right == accounts.end()) return Answer(WrongOrTaken);
	return Changing(state, [&] {
		const Json &id = (*right)["id"];
		state.store.Run("DELETE FROM wrong_passwords WHERE account = ?", {id});
		// It may have got another password meanwhile.
		bool isSame = state.store.Value("SELECT salt FROM accounts WHERE id = ?", {id}) == (*right)["salt"];
		return isSame ? goOn(*right) : Answer(WrongOrTaken);
	});
}

Json Register(Call &call) {
	State &state = call.state;
	std::string name(Trim(call.body["bindingMsg"]["uname"].AsText())),
	    password = call.body["bindingMsg"]["password"].AsText();
	if (!IsUsable(name) || !IsUsable(password)) return Answer(WrongRequest);
	Place place(Place::ForNewPassword);
	if (!place.IsFree()) return TellBusy();
	Hashed hashed(state, password);
	return Changing(state, [&] {
		if (!Find(state, ByName, name).IsNull()) return Answer(WrongOrTaken);
		SetPassword(state, Make(state, ByName, name)["id"], hashed);
		return Answer(Code::Accepted);
	});
}

/// Whoever vouches for an outside identity has done so on the device. Its first login makes its account.
Json LogInAs(State &state, int binding, const std::string &identity) {
	if (!IsUsable(identity)) return Answer(WrongRequest);
	return Changing(state, [&] {
		Json account = Find(state, binding, identity);
		return Admit(state, account.IsNull() ? Make(state, binding, identity) : account);
	});
}

Json LogIn(Call &call) {
	State &state = call.state;
	const Json &given = call.body["bindingMsg"];
	std::string name = given["uname"].AsText(), email = given["email"].AsText();
	int binding = call.body["bindingType"].Int(-1);
	if (binding == ByIdentity) return LogInAs(state, binding, name);
	if (binding == ByWeChat) return LogInAs(state, binding, call.body["openIDWX"].AsText());
	if (binding != ByName && binding != ByEmail) return Answer(WrongRequest);
	Place place(Place::ForLogin);
	if (!place.IsFree()) return TellBusy();
	// The game takes a name that looks like an address for one. A phone's keyboard adds a blank to a name, with which
	// some have registered.
	auto find = [&] {
		Json bound = binding == ByEmail ? FindByEmail(state, email.empty() ? name : email) : Json();
		std::string typed = name.empty() ? email : name, plain(Trim(typed));
		return std::vector{bound, Find(state, ByName, typed), plain == typed ? Json() : Find(state, ByName, plain)};
	};
	return WithPassword(state, {given["password"].AsText()}, find,
	                    [&](const Json &account) { return Admit(state, account); });
}

/// A desk sends no e-mail: letters are left in the service's folder.
bool Write(const State &state, const char *letter, const Json &address, const Json &name, const std::string &password) {
	std::string text = Format(State::Content("letters")[letter].Text(), address.AsText(), name.AsText(), password);
	return Files::Write(Format("{0}/{1}-letter.txt", state.folder, letter), text);
}

/// The address that was bound before is told, for it can no longer recover the password.
Json BindEmail(Call &call) {
	Json account = call.state.store.Row("SELECT * FROM accounts WHERE id = ?", {call.account}),
	     before = account["email"];
	std::string email = ToLower(call.body["bindingMsg"]["email"].AsText());
	if (!IsUsable(email) || email.find('@') == email.npos) return Answer(WrongRequest);
	Json owner = FindByEmail(call.state, email);
	if (!owner.IsNull() && owner["id"] != account["id"]) return Answer(WrongOrTaken);
	if (!before.IsNull() && before.Text() != email && !Write(call.state, "rebinding", before, account["name"], ""))
		return Answer(Code::Broken);
	call.state.store.Run("UPDATE accounts SET email = ? WHERE id = ?", {email, account["id"]});
	return Answer(EmailBound);
}

Json RecoverPassword(Call &call) {
	constexpr size_t PasswordLength = 10;
	State &state = call.state;
	Place place(Place::ForNewPassword);
	if (!place.IsFree()) return TellBusy();
	Json account;
	std::string password;
	state.Change([&](State &) {
		account = FindByEmail(state, call.body["bindingMsg"]["email"].AsText());
		password = state.Secret().substr(0, PasswordLength);
	});
	if (account["hash"].IsNull()) return Answer(Unknown);
	std::string hash = Hash(password, account["salt"]);
	return Changing(state, [&] {
		if (!Write(state, "recovery", account["email"], account["name"], password)) return Answer(Code::Broken);
		state.store.Run("UPDATE accounts SET recovery_hash = ? WHERE id = ? AND salt = ?",
		                {hash, account["id"], account["salt"]});
		return Answer(Code::Done);
	});
}

/// Whoever has heard no answer asks again, and has the new one already.
Json ChangePassword(Call &call) {
	State &state = call.state;
	std::string password = call.body["newPWD"].AsText();
	if (!IsUsable(password)) return Answer(WrongRequest);
	Place place(Place::ForNewPassword);
	if (!place.IsFree()) return TellBusy();
	Hashed hashed(state, password);
	auto find = [&] { return std::vector{FindByOpenID(state, call.body["openId"])}; };
	return WithPassword(state, {call.body["oldPWD"].AsText(), password}, find, [&](const Json &account) {
		SetPassword(state, account["id"], hashed);
		return Answer(Code::Done);
	});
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
    .tables = AccountTables,
    .setBack = {"UPDATE accounts SET leaving_since = ?1 WHERE leaving_since > ?1"},
    .routes = {{.path = "/account/vbLogin/Register", .answer = Register, .inSteps = true},
               {.path = "/account/vbLogin/Login", .answer = LogIn, .inSteps = true},
               {"/account/vbBinding/Binding", BindEmail, {}, Access::Account},
               {.path = "/account/vbFindBack/FindPwd", .answer = RecoverPassword, .inSteps = true},
               {.path = "/account/vbSetPwd/newPwd", .answer = ChangePassword, .inSteps = true},
               {"/pay/verifyHuaweiHarmonyCode", VerifyHarmony, Packed, Access::Anyone},
               {"/pay/accessTokenHWVerify", Confirm, {}, Access::Account},
               {"/pay/accessTokenVIVOVerify", Confirm, {}, Access::Account},
               {"/pay/accessTokenOPPOVerify", Confirm, {}, Access::Account},
               {"/pay/accessTokenXMVerify", Confirm, {}, Access::Account},
               {"/pay/accessTokenHonorVerify", Confirm, {}, Access::Account}},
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
