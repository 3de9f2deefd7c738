/*
 * Holds all settings as one JSON object in memory, read from the file on first use. Get and Set
 * touch that object alone; Save writes the whole of it back.
 */
#include "engine/files/Settings.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"

namespace {

Global<std::optional<Json>> values;

std::string File() { return Paths::Data() + "/preferences.json"; }

Json &Values() {
	std::optional<Json> &known = *values;
	if (known) return *known;
	if (auto text = Files::Read(File())) {
		std::string error;
		known = Json::Parse(*text, &error);
		if (!known) ReportError(File() + ": " + error);
	}
	// A missing file, a broken text and a valid one such as [1] all end as an empty object, since
	// Get and Set go by key.
	if (!known || !known->IsObject()) known = Json::Object();
	return *known;
}

} // namespace

Json Settings::Get(std::string_view key) { return Values()[key]; }

void Settings::Set(std::string_view key, Json value) {
	if (value.IsNull())
		Values().Erase(key);
	else
		Values().Set(key, std::move(value));
}

bool Settings::Save() { return Files::Write(File(), Values().WritePretty() + "\n"); }
