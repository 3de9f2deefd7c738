#include "service/core/State.h"

#include "engine/base/DateTime.h"
#include "engine/base/Report.h"
#include "engine/crypto/Ciphers.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "service/Feature.h"

namespace Service {

static std::string DatabaseIn(const std::string &folder) {
	Files::MakeFolder(folder);
	return folder + "/service.db";
}

State::State(const Options &options)
    : folder(options.folder), keys(options.payloadKey, options.payloadIV, Content("settings")["PrivateKey"].AsText()),
      store(DatabaseIn(folder)), isSeeded(options.seed.has_value()) {
	store.Script("BEGIN IMMEDIATE; CREATE TABLE IF NOT EXISTS kept (name TEXT PRIMARY KEY, value TEXT NOT NULL)");
	for (const Feature *feature : Feature::All()) store.Script(feature->tables);
	// The same seed must not give the secrets of an earlier start again.
	uint64_t starts = uint64_t(Kept("starts").Int64()) + 1;
	Keep("starts", starts);
	store.Script("COMMIT");
	std::seed_seq seeds{options.seed.value_or(std::random_device()()), starts};
	chance.seed(seeds);
}

bool State::Change(const std::function<void(State &)> &change) {
	std::lock_guard lock(mutex);
	return Guarded("the game service", [&] {
		store.Script("BEGIN IMMEDIATE");
		try {
			change(*this);
			store.Script("COMMIT");
		} catch (...) {
			store.Script("ROLLBACK");
			throw;
		}
	});
}

int State::Month() const {
	DateTime date = DateTime::From(double((now + Zone) / Second));
	return (date.year - 1970) * 12 + date.month;
}

int State::Roll(int low, int high) { return high > low ? low + int(chance() % uint64_t(int64_t(high) - low)) : low; }

std::string State::Secret() {
	constexpr size_t Bytes = 16;
	if (!isSeeded) return Ciphers::ToHex(Ciphers::RandomBytes(Bytes).value());
	std::string bytes(Bytes, 0);
	for (char &byte : bytes) byte = char(chance());
	return Ciphers::ToHex(bytes);
}

Json State::Kept(std::string_view name) {
	return Json::Parse(store.Value("SELECT value FROM kept WHERE name = ?", {name}).Text()).value_or(Json());
}

void State::Keep(std::string_view name, const Json &value) {
	store.Run("REPLACE INTO kept VALUES (?, ?)", {name, value.Write()});
}

Json State::Content(const std::string &name) {
	std::string file = Paths::Packaged() + "/service/" + name + ".json", error = "is missing";
	auto text = Files::Read(file);
	auto content = text ? Json::Parse(*text, &error) : std::nullopt;
	if (!content) throw std::runtime_error(file + ": " + error);
	return *content;
}

} // namespace Service
