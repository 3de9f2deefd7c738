/*
 * Keeps and reads the line-ups through the units themselves: there is no list of teams, only a
 * place that each unit stores under a line-up's key. Lasting places are in otherProjectionDataDic,
 * one for each line-up, while ProjectionDataDic has a single working place for each kind, used for
 * editing and fights. Opening copies lasting places to working ones, and saving keeps them and
 * clears the working ones. Packing the line-ups for the service goes through the same working
 * places, one line-up after the other, so it ends any editing of that kind.
 */
#include "game/modes/museum/raids/lineups/MuseumFormations.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/museum/Museum.h"
#include "game/save/PlayerData.h"
#include "game/save/files/FileEncryption.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"

#include <algorithm>

namespace Museum {

namespace {

std::vector<std::string> KeyParts(PetProjectionType type, int index) { return {"Museum", KeyOf(type), AsText(index)}; }

/// No line-up of that kind is being edited or fought with.
void EndEditing(PetProjectionType type) {
	// Pets and hero are both cleared; one left behind would turn up in the next line-up that is
	// opened.
	PetData::PetAllDownByType(type);
	PlayerData::GetHero()->ProjectionDataDic.Erase(KeyOf(type));
}

int CombatIn(const Json &unit) { return ToInt(unit["combat"].AsText()); }

Json Compressed(const Json &value) { return FileEncryption::Compress::CompressString(value.Write()); }

} // namespace

std::string MuseumFormations::FormationKey(PetProjectionType type, int index) {
	return Join(KeyParts(type, index), "_");
}

// The text is found first and then tested: the cell has to be on the grid for a unit of that size.
// A missing text gives null whatever the test says. The result points into the unit's own
// dictionary and is no copy.
const std::string *MuseumFormations::PlaceIn(const LineUp::Member &member, const std::string &key) {
	auto &places = member ? *member->otherProjectionDataDic : PlayerData::GetHero()->otherProjectionDataDic;
	const std::string *place = places.Find(key);
	BoardCell cell = place ? BoardCell::Read(*place) : BoardCell();
	return NewFightUnitCode::IsOnGrid(cell.column, cell.line, LineUp::SizeOf(member)) ? place : nullptr;
}

void MuseumFormations::InitFormationProjection(PetProjectionType type, int index) {
	if (!IsFormation(type)) return;
	// Cleared first, or units of line-up 1 would still stand on the board when line-up 2 is
	// opened.
	EndEditing(type);
	std::string key = FormationKey(type, index);
	for (const auto &pet : PlayerData::GetPetHouse())
		if (const std::string *place = PlaceIn(pet, key)) pet->ProjectionDataDic[KeyOf(type)] = *place;
	if (const std::string *place = PlaceIn(nullptr, key))
		PlayerData::GetHero()->ProjectionDataDic[KeyOf(type)] = *place;
}

void MuseumFormations::SaveFormation(PetProjectionType type, int index) {
	PetData::SaveOtherPetProjectionData(type, KeyParts(type, index));
	Hero::SaveOtherPetProjectionData(type, KeyParts(type, index));
	// Comes last, because it wipes the very places that the two calls above save.
	EndEditing(type);
}

bool MuseumFormations::HasFormation(PetProjectionType type, int besides) {
	// Numbers start at 1, so the default of 0 for `besides` leaves nothing out.
	for (int index = 1; index <= Formations; index++)
		if (index != besides && !GetFormationByIndex(type, index).IsEmpty()) return true;
	return false;
}

Formation MuseumFormations::GetFormationByIndex(PetProjectionType type, int index) {
	Formation formation;
	if (!IsFormation(type)) return formation;
	std::string key = FormationKey(type, index);
	formation.hasHero = PlaceIn(nullptr, key);
	std::ranges::copy_if(PlayerData::GetPetHouse(), std::back_inserter(formation.petList),
	                     [&](auto &pet) { return PlaceIn(pet, key) != nullptr; });
	// Only attacks wear anybody out.
	bool isRested = type == Guards || ((!formation.hasHero || !MuseumRecovery::IsWorn(nullptr)) &&
	                                   std::ranges::none_of(formation.petList, &MuseumRecovery::IsWorn));
	// An empty line-up is never available. An attack with one worn pet is not either, while the
	// same pet does not hold back a guard.
	formation.isAvailable = !formation.IsEmpty() && isRested;
	return formation;
}

int MuseumFormations::CombatOf(const Formation &formation) {
	int combat = formation.hasHero ? PVPModule::GetCombat(*PlayerData::GetHero()) : 0;
	for (const auto &pet : formation.petList) combat += PVPModule::GetCombat(*pet, false);
	return combat;
}

int MuseumFormations::CombatOfAll(PetProjectionType type) {
	int combat = 0;
	for (int index = 1; index <= Formations; index++) combat += CombatOf(GetFormationByIndex(type, index));
	return combat;
}

bool MuseumFormations::StandsElsewhere(const LineUp::Member &member, PetProjectionType type, int index) {
	// With an index of 0 all three are searched, which is how FillFormations asks whether a pet
	// guards at all.
	for (int other = 1; other <= Formations; other++)
		if (other != index && PlaceIn(member, FormationKey(type, other))) return true;
	return false;
}

bool MuseumFormations::FillFormations() {
	bool isChanged = false;
	for (const auto &pet : PlayerData::GetPetHouse()) {
		if (pet->StarStrengthenLV >= LeastLevel) continue;
		// Asked before the pet is taken out, since afterwards there would be no place left to
		// find.
		isChanged |= StandsElsewhere(pet, Guards, 0);
		PetPutInWarehouse(*pet);
	}
	// Checked after the removals and before the hero steps in: if the last guard has just left, or
	// nobody ever guarded, the hero's arrival below is a change too. Attack line-ups do not affect
	// the result.
	isChanged |= !HasFormation(Guards);
	for (PetProjectionType type : {Attacks, Guards})
		if (!HasFormation(type))
			PlayerData::GetHero()->otherProjectionDataDic[FormationKey(type, 1)] = LineUp::HeroStart().Text();
	return isChanged;
}

Json MuseumFormations::GetFormation(PetProjectionType type) {
	if (!IsFormation(type)) return {};
	Json all = Json::Object();
	int total = 0;
	for (int index = 1; index <= Formations; index++) {
		// The fight data is built from the working places, so each line-up has to be put there
		// before it is read.
		InitFormationProjection(type, index);
		NewFightData fight = PVPModule::GetFightData(type);
		Json formation = Json::Object();
		int combat = 0;
		// A hero who does not stand in the line-up is left out altogether, as is an empty pet
		// list. Readers therefore test for the member; an empty line-up still has its entry, with
		// a combat of 0.
		if (Json hero = PVPModule::GetHero(fight, type); !hero.IsNull()) {
			combat += CombatIn(hero);
			formation.Set("hero", Compressed(hero));
		}
		if (Json pets = PVPModule::GetPetList(fight, type); pets.Size() > 0) {
			for (const Json &pet : pets.Elements()) combat += CombatIn(pet);
			formation.Set("petList", Compressed(pets));
		}
		formation.Set("combat", combat).Set("dailyBuffUpDays", TimeFormat::GetNowDay());
		if (Json buffs = PVPModule::GetDailyBuffList(); !buffs.IsNull()) formation.Set("dailyBuffIDs", buffs.Write());
		if (std::string totems = PVPModule::GetTotemList(); !totems.empty()) formation.Set("TotemMsg", totems);
		all.Set(AsText(index), formation);
		total += combat;
	}
	// Otherwise line-up 3 would stay behind as the one being edited.
	EndEditing(type);
	const SkinInfo &skin = *PlayerData::Me->THisSkinInfo;
	return Json::Object()
	    .Set("battleFormation", all)
	    .Set("totalCombat", total)
	    .Set("monthCardSkillIDList", PVPModule::GetMonthCardSkillIDList(type))
	    .Set("head", Json::Object()
	                     .Set("heroID", AsText(PlayerData::GetHero()->ID))
	                     .Set("headRing", AsText(skin.HeroHeadFrameID))
	                     .Set("skinID", AsText(skin.HeroSkinID)));
}

void MuseumFormations::DecompressFormation(Json &formation) {
	if (!formation["battleFormation"].IsObject()) return;
	// A new object is filled, because leaving a member out is how broken units are dropped.
	Json all = Json::Object();
	for (auto &[index, packed] : formation["battleFormation"].Members()) {
		Json one = Json::Object();
		for (auto &[name, value] : packed.Members()) {
			bool isHero = name == "hero", isPacked = isHero || name == "petList";
			// Only text is unpacked or parsed. Units that are unpacked already pass as they are,
			// and so do members with other names.
			std::optional<Json> units = isPacked && value.IsText()                 ? Unpacked(value)
			                            : name == "dailyBuffIDs" && value.IsText() ? Json::Parse(value.Text())
			                                                                       : value;
			// A hero has to be an object and a pet list must not be empty. What cannot be unpacked
			// is left out without failing the rest, so one bad hero does not cost the line-up its
			// pets.
			if (units && (!isPacked || (isHero ? units->IsObject() : units->Size() > 0))) one.Set(name, *units);
		}
		all.Set(index, one);
	}
	formation.Set("battleFormation", all);
}

void MuseumFormations::PetPutInWarehouse(Pet &pet) {
	// Both kinds with three numbers each make six keys. Working places are not touched.
	for (PetProjectionType type : {Attacks, Guards})
		for (int index = 1; index <= Formations; index++) pet.otherProjectionDataDic->Erase(FormationKey(type, index));
}

}
