// The newest archive of each player's files, as Base64 text. It is fetched by a name that only its owner is told.

#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "service/Feature.h"

namespace Service {

namespace {

constexpr const char *BackupTables = R"(
	CREATE TABLE IF NOT EXISTS backups (
		user INTEGER PRIMARY KEY, time INTEGER NOT NULL, name TEXT NOT NULL UNIQUE, record TEXT NOT NULL))";

constexpr const char *OnlyID = "1";
constexpr int NoBackup = 503;

Json Newest(Call &call) { return call.state.store.Row("SELECT time, name FROM backups WHERE user = ?", {call.user}); }

/// By when it was made and what is in it, a device knows its own whose answer was lost.
Json Described(const Json &row) {
	std::string archive = Ciphers::FromBase64(row["record"].Text()).value_or("");
	return Json::Object()
	    .Set("lastRecTime", row["time"].AsText())
	    .Set("recordDigest", Ciphers::ToHex(Ciphers::Md5(archive)));
}

Json Save(Call &call) {
	auto archive = Ciphers::FromBase64(call.body["record"].Text());
	if (!archive || !archive->starts_with("PK")) return Answer(Code::Faulty);
	// The game tells backups apart by their time.
	Json last = Newest(call);
	int64_t time = std::max(call.state.Now(), last["time"].Int64() + 1);
	Json name = last.IsNull() ? Json(call.state.Secret() + ".rec") : last["name"];
	call.state.store.Run("REPLACE INTO backups VALUES (?, ?, ?, ?)", {call.user, time, name, call.body["record"]});
	return Answer(Code::Accepted).Set("id", OnlyID).Set("lastRecTime", AsText(time));
}

Json Locate(Call &call) {
	Json backup = Newest(call);
	if (backup.IsNull() || call.body["id"].AsText() != OnlyID) return Answer(NoBackup);
	return Answer(Code::Accepted)
	    .Set("url", call.state.addresses.files)
	    .Set("record", Json::Object().Set("path", backup["name"]));
}

Json List(Call &call) {
	Json list = Json::Array();
	constexpr const char *OfAccount =
	    "SELECT user, time, record FROM backups JOIN players ON players.id = user WHERE account = ?";
	for (const Json &row : call.state.store.Rows(OfAccount, {call.account}))
		list.Add(Described(row).Set("id", OnlyID).Set("userID", row["user"].AsText()));
	return Answer(Code::Accepted).Set("list", list);
}

std::optional<std::string> Fetch(State &state, const std::string &name) {
	Json record = state.store.Value("SELECT record FROM backups WHERE name = ?", {name});
	return record.IsNull() ? std::nullopt : std::optional(record.AsText());
}

void TellOfBackup(Call &call, Json &data) {
	Json backup = call.state.store.Row("SELECT time, record FROM backups WHERE user = ?", {call.user});
	data.Set("recordID", backup.IsNull() ? "-1" : OnlyID);
	if (backup.IsNull()) return;
	const Json described = Described(backup);
	for (const auto &[name, value] : described.Members()) data.Set(name, value);
}

const Added backups({
    .tables = BackupTables,
    .routes = {{.path = "/record/save", .answer = Save, .uploads = 8 << 20},
               {"/record/get", Locate, {Form::Member, "record"}},
               {"/record/list", List, {}, Access::Account}},
    .downloads = {{"/files/", Fetch}},
    .login = TellOfBackup,
});

} // namespace

} // namespace Service
