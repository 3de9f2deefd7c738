/*
 * Reads a packaged text for the player's language, or the one for language 0.
 */
#include "game/app/text/TextAsset.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "game/save/FileSaveData.h"

std::string TextAsset::Load(std::string_view name) {
	// "Commom_" and language 2 give texts/Commom_2.txt in the packaged folder.
	auto file = [&](int language) { return Format("{0}/texts/{1}{2}.txt", Paths::Packaged(), name, language); };
	auto text = Files::Read(file(FileSaveData::Me->GSystem.language));
	if (!text) text = Files::Read(file(0));
	if (!text) ReportError(file(0) + " is missing");
	return text.value_or("");
}
