#include "service/players/Players.h"

#include "engine/base/Texts.h"
#include "service/players/Rivals.h"

namespace Service {

namespace {

constexpr const char *PlayerTables = R"(
	CREATE TABLE IF NOT EXISTS players (
		id INTEGER PRIMARY KEY, account INTEGER NOT NULL, area INTEGER NOT NULL, open_id TEXT NOT NULL UNIQUE,
		ticket TEXT, last_login INTEGER, nickname TEXT UNIQUE, days INTEGER NOT NULL DEFAULT 0))";

constexpr int Areas = 2;
constexpr const char *LastUser = "last user", *NextLogin = "next login";

std::string OpenIDIn(const Call &call, int area) {
	return Format("{0}_{1}",
	              call.state.store.Value("SELECT open_id FROM accounts WHERE id = ?", {call.account}).AsText(), area);
}

Json ListAreas(Call &call) {
	Store &store = call.state.store;
	Json areas, data;
	for (int area = 0; area < Areas; area++) {
		Json user =
		    store.Value("SELECT id FROM players WHERE account = ? AND area = ? AND last_login", {call.account, area});
		areas.Set(AsText(area), Json::Object().Set("userID", user.Int64(-1)));
	}
	data.Set("allAreaInfo", areas);
	Json recent = store.Value("SELECT area FROM players WHERE account = ? AND last_login ORDER BY last_login DESC",
	                          {call.account});
	if (!recent.IsNull()) data.Set("recent", recent);
	return Answer(Code::Done).Set("data", data);
}

Json SelectArea(Call &call) {
	int area = call.data["areaID"].Int(-1);
	if (area < 0 || area >= Areas) return Answer(Code::Faulty);
	std::string openID = OpenIDIn(call, area);
	call.state.store.Run("INSERT OR IGNORE INTO players (id, account, area, open_id) "
	                     "SELECT max(coalesce(max(id), 0) + 1, ?), ?, ?, ? FROM players",
	                     {Players::FirstUser, call.account, area, openID});
	return Answer(Code::Done).Set("data", Json::Object().Set("openID", openID));
}

Json RegisterForChannel(Call &call) {
	std::string ticket = call.state.Secret();
	call.state.store.Run("UPDATE players SET ticket = ? WHERE id = ?", {ticket, call.user});
	return Answer(Code::Accepted).Set("uid", call.user).Set("token", ticket);
}

Json OwnLoginData(Call &call) {
	Json row = call.state.store.Row("SELECT players.open_id, last_login, name, email, real_name, age, leaving_since "
	                                "FROM players JOIN accounts ON accounts.id = account WHERE players.id = ?",
	                                {call.user});
	Json data;
	data.Set("userID", AsText(call.user)).Set("openID", row["open_id"]).Set("uname", row["name"].AsText());
	data.Set("email", row["email"].AsText()).Set("realName", row["real_name"].AsText()).Set("age", row["age"]);
	data.Set("isAuth", false).Set("needReport", false).Set("reportType", 0).Set("todayOnlineTime", "0");
	data.Set("lastLoginTime", AsText(row["last_login"].Int64(call.state.Now()))).Set("curTime", call.state.Now());
	return data.Set("preUnregTime", AsText(row["leaving_since"].Int64(-1)));
}

Json GiveLoginData(Call &call) {
	State &state = call.state;
	Json data = OwnLoginData(call), wanted = state.Kept(NextLogin);
	for (const Feature *feature : Feature::All())
		if (feature->login) feature->login(call, data);
	for (const auto &[name, value] : wanted.Members()) {
		if (value.IsNull())
			data.Erase(name);
		else
			data.Set(name, value);
	}
	state.Keep(NextLogin, {});
	state.Keep(LastUser, call.user);
	state.store.Run("UPDATE players SET last_login = ? WHERE id = ?", {state.Now(), call.user});
	return Answer(Code::Accepted).Set("loginData", data).Set("sign", state.keys.Sign(data.Write()));
}

bool HasPlayed(const Call &call) {
	return !call.state.store.Value("SELECT last_login FROM players WHERE id = ?", {call.user}).IsNull();
}

Json TellTime(Call &call) {
	return Answer(Code::Done).Set("data", call.state.keys.Encipher(Json::Object().Set("time", call.state.Now())));
}

Json NoteDays(Call &call) {
	call.state.store.Run("UPDATE players SET days = ? WHERE id = ?", {call.body["existenceDay"].Int(), call.user});
	return Answer(Code::Done);
}

Json Acknowledge(Call &) { return Answer(Code::Done); }

/// "login MEMBER JSON": a member of the next login data, whoever logs in; null leaves it out.
Problem SetLoginMember(State &state, Words words) {
	std::string name = words.Next();
	auto value = Json::Parse(words.Rest());
	if (!value) return "login MEMBER JSON";
	state.Keep(NextLogin, state.Kept(NextLogin).Set(name, *value));
	return {};
}

const Added players({
    .tables = PlayerTables,
    .setBack = {"UPDATE players SET last_login = ?1 WHERE last_login > ?1"},
    .routes = {{"/user/getAreaInfo", ListAreas, Packed, Access::Account},
               {"/user/selectArea", SelectArea, Packed, Access::Account},
               {"/user/registerForChannel", RegisterForChannel},
               {"/user/getServerTime", TellTime, {}, Access::Anyone},
               {"/user/getCurTime", TellTime},
               {"/user/reportPlayerInfo", NoteDays},
               {"/user/heartbeat", Acknowledge},
               {"/user/loginout", Acknowledge},
               {"/user/jsemytgrbwtk", Acknowledge}},
    .commands = {{"login", SetLoginMember}},
});

} // namespace

Json Players::Enter(Call &call) {
	Json player = call.state.store.Row("UPDATE players SET ticket = NULL WHERE ticket = ? RETURNING id, account",
	                                   {call.body["token"].AsText()});
	if (player.IsNull()) return Answer(Code::Expired);
	call.user = player["id"].Int64();
	call.account = player["account"].Int64();
	return HasPlayed(call) ? GiveLoginData(call) : Answer(Code::Accepted);
}

Json Players::Create(Call &call) {
	if (!HasPlayed(call))
		for (const Feature *feature : Feature::All())
			if (feature->created) feature->created(call);
	return GiveLoginData(call);
}

std::string Players::NameOf(State &state, int64_t user) { return state.InLanguage(NameInAllLanguages(state, user)); }

std::string Players::NameInAllLanguages(State &state, int64_t user) {
	if (const Rivals::Rival *rival = Rivals::Find(user)) return rival->name;
	Json nickname = state.store.Value("SELECT nickname FROM players WHERE id = ?", {user});
	return nickname.IsNull() ? Format("漂流者{0}#漂流者{0}#Castaway{0}", user % 100000) : nickname.AsText();
}

int Players::AreaOf(State &state, int64_t user) {
	return state.store.Value("SELECT area FROM players WHERE id = ?", {user}).Int();
}

int64_t Players::Last(State &state) { return state.Kept(LastUser).Int64(); }

} // namespace Service
