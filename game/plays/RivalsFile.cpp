/*
 * Trains the rivals of a JSON list by the players' own rules and writes the list back with their
 * strength and fight snapshots. Write hands the text to Completed, which passes each rival to
 * Complete; that sets up a game with the rival as the player and searches for the right number of
 * levels with Train. PlayerData is the state they share: what Train sets there is what PVPModule
 * then measures.
 */
#include "game/plays/RivalsFile.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/plays/PlayHand.h"
#include "game/fight/lineups/LineUp.h"
#include "game/home/strengthen/Strengthening.h"
#include "game/modes/arena/PVPModule.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tables/role_def.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr auto Kind = PetProjectionType::PVP挑战;
constexpr int MostAwake = 5;
constexpr double Weakest = 2490, Strongest = 31800; ///< from one to the next it is always the same share more

void TrainHero(int level) {
	HeroInfo &hero = *PlayerData::GetHero();
	auto *role = CSV::role_def::Get(hero.ID);
	if (!role) return;
	hero.StrengthenLv = std::min(level, role->strengthen_lv_max());
	hero.AdvancedLv = std::min(hero.StrengthenLv / Strengthening::LevelsOfGrade, role->strengthen_grade_max());
}

/// It is no more awake than that level needs.
void TrainPet(Pet &pet, int level) {
	// The search tries higher and lower totals on the same pets, so awakening is counted from 0
	// again; else a low trial would keep what a higher one needed.
	pet.StarStrengthenLV = pet.BreakthroughTimes = pet.awakenLv = 0;
	while (PetData::GetPetLvUpperLimit(pet, pet.awakenLv) < level && pet.awakenLv < MostAwake) pet.awakenLv++;
	pet.StarStrengthenLV = level;
	pet.BreakthroughTimes = PetData::GetPetBreakthroughTimesBuyLv(level);
}

/// So many levels, shared out evenly. Gives the strength that comes of it.
int Train(int levels) {
	auto &pets = PlayerData::GetPetHouse();
	int units = int(pets.size()) + 1;
	// The shares add up to the total: 7 levels for a hero and two pets are 3, 2 and 2. What the
	// hero's own limit cuts off goes to nobody.
	TrainHero((levels + units - 1) / units);
	for (int i = 1; i < units; i++) TrainPet(*pets[i - 1], (levels + units - 1 - i) / units);

	PetData::ClearPetUpData();                // who finds no place now must not keep an earlier one
	std::vector<LineUp::Member> all{nullptr}; // the hero
	all.insert(all.end(), pets.begin(), pets.end());
	LineUp lineUp;
	lineUp.ArrangeByView(all);
	for (const auto &[pet, cell, size] : lineUp.All())
		(pet ? *pet->ProjectionDataDic : PlayerData::GetHero()->ProjectionDataDic)[KeyOf(Kind)] = cell.Text();
	return PVPModule::GetAllCombat();
}

Json Complete(Json rival, int wanted) {
	PlayerData::Clear();
	Hero::CreateHero(0, rival["role"].Int(), "");
	auto &pets = PlayerData::GetPetHouse();
	for (const Json &companion : rival["companions"].Elements())
		if (auto pet = PetData::CreatPet(companion.Int())) pets.push_back(pet);

	// Halving finds the smallest total that is strong enough, provided that more levels do not
	// weaken the team. If none is, the search ends at the upper bound.
	int fewest = 0, most = PetData::MaxLv * (int(pets.size()) + 1);
	while (fewest < most) {
		int levels = (fewest + most) / 2;
		if (Train(levels) < wanted)
			fewest = levels + 1;
		else
			most = levels;
	}
	// The last trial may have been of another total, so the one found is trained again before the
	// snapshot.
	rival.Set("strength", Train(fewest));
	Json snapshot = PVPModule::GetFightData();
	for (const char *ofTheMoment : {"dailyBuffUpDays", "userID", "date"}) snapshot.Erase(ofTheMoment);
	return rival.Set("snapshot", snapshot);
}

std::optional<std::string> Taught(PlayHand &, std::string_view file) { return RivalsFile::Write(std::string(file)); }
const bool rivalsTaught = PlayHand::Teach("rivals", Taught);

} // namespace

std::string RivalsFile::Completed(std::string_view text) {
	std::vector<std::string> lines;
	const Json rivals = Json::Parse(text).value_or(Json());
	for (const Json &rival : rivals.Elements()) {
		// Runs from 0 for the first to 1 for the last. The middle one of three has 0.5 and must
		// reach 8898, the root of 2490 * 31800.
		double place = double(lines.size()) / double(rivals.Size() - 1);
		lines.push_back(Complete(rival, Truncate(Weakest * std::pow(Strongest / Weakest, place))).Write());
	}
	PlayerData::Clear();
	return "[\n" + Join(lines, ",\n") + "\n]\n";
}

std::optional<std::string> RivalsFile::Write(const std::string &file) {
	auto text = Files::Read(file);
	if (!text) return file + " cannot be read";
	if (!Files::Write(file, Completed(*text))) return file + " cannot be written";
	return {};
}
