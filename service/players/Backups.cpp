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
	for (const Json &row : call.state.store.Rows(
	         "SELECT time FROM backups JOIN players ON players.id = user WHERE account = ?", {call.account}))
		list.Add(Json::Object().Set("id", OnlyID).Set("lastRecTime", row["time"].AsText()));
	return Answer(Code::Accepted).Set("list", list);
}

std::optional<std::string> Fetch(State &state, const std::string &name) {
	Json record = state.store.Value("SELECT record FROM backups WHERE name = ?", {name});
	return record.IsNull() ? std::nullopt : std::optional(record.AsText());
}

void TellOfBackup(Call &call, Json &data) {
	Json backup = Newest(call);
	data.Set("recordID", backup.IsNull() ? "-1" : OnlyID);
	if (!backup.IsNull()) data.Set("lastRecTime", backup["time"].AsText());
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
