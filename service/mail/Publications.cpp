/*
 * Keeps one notice and one archive of tables among the state's kept values, and offers them at
 * login to clients that report another notice or version. The commands replace them; the archive
 * is then fetched under a name that contains its version.
 */
#include "service/mail/Publications.h"

#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "engine/crypto/Zip.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"

namespace Service {

namespace {

constexpr const char *Notice = "notice", *TableVersion = "table version", *TableArchive = "table archive";

std::string ArchiveName(State &state) { return "tables-" + state.Kept(TableVersion).AsText(); }

void TellOfNews(Call &call, Json &data) {
	Json notice = call.state.Kept(Notice), version = call.state.Kept(TableVersion);
	// Only the id is compared: a new text under the same id does not reach clients that report
	// that id.
	if (!notice.IsNull() && notice["id"].Int() != call.body["noticeID"].Int()) data.Set("notice", notice);
	// Any difference counts, so a client with a higher version is sent back to this one, too.
	if (!version.IsNull() && version != call.body["clientTabVersion"]) data.Set("tabNeed", ArchiveName(call.state));
}

/// The same for every store and client version, whose folders stand before the name.
std::optional<std::string> FetchTables(State &state, const std::string &name) {
	// Version 07300002 is served only as "tables-07300002.rec"; names of earlier versions find
	// nothing.
	if (state.Kept(TableVersion).IsNull() || Files::NameOf(name) != ArchiveName(state) + ".rec") return {};
	return state.Kept(TableArchive).AsText();
}

/// "notice 2 Some text"
Problem SetNotice(State &state, Words words) {
	auto id = ReadInt(words.Next());
	if (!id) return "notice ID TEXT";
	state.Keep(Notice, Json::Object().Set("id", *id).Set("info", words.Rest()));
	return {};
}

/// "tables 07300002 word_stock /some/where/drop_def.dat": packaged tables by their names, or files.
Problem PackTables(State &state, Words words) {
	std::string version = words.Next(), file = state.folder + "/tables.zip";
	if (words.Rest().empty()) return "tables VERSION TABLE…";
	ZipWriter writer(file);
	for (const std::string &table : Split(words.Rest(), " ")) {
		auto bytes = Files::Read(table.ends_with(".dat") ? table : Paths::Packaged() + "/tab/" + table + ".dat");
		if (!bytes) return "there is no table " + table;
		// Both "drop_def" and "/some/where/drop_def.dat" become "Tab/drop_def.dat".
		writer.Add("Tab/" + Replace(Files::NameOf(table), ".dat", "") + ".dat", *bytes);
	}
	// The archive is complete only after Close, so it is read back afterwards.
	auto archive = writer.Close() ? Files::Read(file) : std::nullopt;
	Files::Remove(file);
	if (!archive) return "the tables cannot be packed";
	Publications::PublishTables(state, version, *archive);
	return {};
}

const Added publications({
    .downloads = {{"/tables/", FetchTables}},
    .commands = {{"notice", SetNotice}, {"tables", PackTables}},
    .login = TellOfNews,
});

} // namespace

void Publications::PublishTables(State &state, const std::string &version, std::string_view archive) {
	state.Keep(TableVersion, version);
	// FetchTables hands out this Base64 text as it is.
	state.Keep(TableArchive, Ciphers::ToBase64(archive));
}

} // namespace Service
