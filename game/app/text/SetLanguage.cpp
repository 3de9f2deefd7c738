/*
 * Settles the language from three sources: a wish named at the start, the saved setting and the
 * device. Begin comes before the settings are read, GrantWish after.
 */
#include "game/app/text/SetLanguage.h"

#include "engine/Device.h"
#include "engine/ui/Layouts.h"
#include "game/app/text/SetFont.h"
#include "game/save/FileSaveData.h"

Global<Signal<>> SetLanguage::changed;

// Empty until Wish or Change fills it.
static Global<std::optional<int>> wished;

int SetLanguage::GetLanguage() {
	const std::string language = Device::Language();
	if (language == "ChineseTraditional") return 1;
	const bool isUnknown = language.empty() || language == "C" || language == "POSIX";
	return language == "ChineseSimplified" || isUnknown ? 0 : 2;
}

bool SetLanguage::Wish(std::string_view name) {
	constexpr std::string_view Names[] = {"zh", "zh-TW", "en"};
	auto found = std::find(std::begin(Names), std::end(Names), name);
	// The position in Names is the language's index, so the order must stay.
	if (found != std::end(Names)) wished = int(found - Names);
	return found != std::end(Names);
}

void SetLanguage::Begin() { FileSaveData::Me->GSystem.language = wished ? **wished : GetLanguage(); }

void SetLanguage::GrantWish() {
	GameSystem &system = FileSaveData::Me->GSystem;
	if (!wished && !system.IsSetLanguage) system.language = GetLanguage(); // the title makes it the setting
	// Nothing is saved when the setting already agrees with the wish.
	if (!wished || (system.IsSetLanguage && system.language == **wished)) return;
	system.language = **wished;
	system.IsSetLanguage = true;
	FileSaveData::SaveFile();
}

void SetLanguage::Change(int language) {
	wished = language; // also when a backup comes onto a new device
	FileSaveData::Me->GSystem.language = language;
	Layouts::Forget();
	// Comes after the new language is stored, because SetNowFont reads it from there.
	if (SetFont::Me) SetFont::Me->SetNowFont();
	(*changed)();
}
