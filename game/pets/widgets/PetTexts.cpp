/*
 * Puts together the names and phrases that the pet screens share, mostly from the word table and
 * the tables of pets. The methods keep no state, but WhyNone looks at what the player owns at that
 * moment.
 */
#include "game/pets/widgets/PetTexts.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/save/PlayerData.h"
#include "tables/pet_awake_def.h"

#include <cctype>

std::string PetTexts::Name(int petID) { return PropModule::GetPropName(PropType::Pet, petID); }

std::string PetTexts::AwakeningName(int awakenLv) {
	auto *row = CSV::pet_awake_def::Get(awakenLv);
	return row ? DescFormat::GetDesc(row->name()) : "";
}

// Takes out each colon, wide or ASCII, wherever it stands, and then the blanks at both ends.
std::string PetTexts::Bare(int word) { return std::string(Trim(Replace(Replace(Word(word), "：", ""), ":", ""))); }

std::string PetTexts::WhyNone(int word) {
	constexpr int AllAreStored = 12287;
	// The word applies only if there are companions to speak of. Otherwise the warehouse decides
	// between having no pets and having stored them all.
	if (!PlayerData::GetPetHouse().empty()) return Word(word);
	return Word(Warehouse::WarehouseSystem::Instance->petList.empty() ? int(PetWords::NoPets) : AllAreStored);
}

std::string PetTexts::Labelled(const std::string &label, const std::string &value) {
	return label + Word(Words::Colon) + value;
}

std::string PetTexts::Phrase(std::initializer_list<std::string> pieces) {
	// Bytes from 0x80 on belong to letters outside ASCII and count as not Latin. The unsigned type
	// matters, as std::isalnum must not get a negative value.
	auto isLatin = [](unsigned char letter) { return letter < 0x80 && std::isalnum(letter); };
	std::string phrase;
	for (const std::string &piece : pieces) {
		// "Level" and "5" become "Level 5", while a piece that begins with a colon or a Chinese
		// character follows without a blank. Empty pieces add nothing.
		if (!phrase.empty() && !piece.empty() && isLatin(phrase.back()) && isLatin(piece.front())) phrase += ' ';
		phrase += piece;
	}
	return phrase;
}

// Keeps what stands before the first '#': "a#b" gives "a", and a text without the sign stays
// whole.
std::string PetTexts::ForReports(std::string_view stored) { return std::string(stored.substr(0, stored.find('#'))); }
