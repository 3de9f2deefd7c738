/*
 * Reads the packaged settings at first use and keeps them in memory, where Get and Set work on
 * them under one lock.
 */
#include "game/app/BuildSettings.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"

#include <mutex>

namespace {

std::mutex reading;
Global<std::optional<Json>> settings;

// The caller must hold the lock, as this may fill the shared value.
Json &Settings() {
	std::optional<Json> &known = *settings;
	if (known) return *known;
	std::string file = Paths::Packaged() + "/settings.json", error = "is missing";
	if (auto text = Files::Read(file)) known = Json::Parse(*text, &error);
	if (known) return *known;
	ReportError(file + ": " + error);
	// An empty object stays behind, so a failed file is read and reported once.
	return known.emplace(Json::Object());
}

} // namespace

std::string BuildSettings::Get(std::string_view name) {
	std::lock_guard lock(reading);
	const Json &value = Settings()[name];
	if (value.IsNull()) ReportOnce("The build has no setting " + std::string(name));
	return value.AsText();
}

void BuildSettings::Set(std::string_view name, Json value) {
	std::lock_guard lock(reading);
	Settings().Set(name, std::move(value));
}
