/*
 * Counts, finds, changes and tidies the pets in the list that PlayerData::GetPetHouse() gives out.
 * Nothing is cached here, so what one function removes or reorders is gone or moved for the next.
 * Pets kept elsewhere go through PetRecycling, which notes where they stood, and then TakeIn,
 * which gives them a unit id and stores them in the house or the warehouse. Copies of a pet can
 * stand in other lists; Change looks there as well and recognises them by AreOne.
 */
#include "game/pets/PetRoster.h"

#include "engine/base/Random.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/pets/PetWorth.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <set>

/// Calls for each pet of the species in the pet house, of any for 0.
template<class Do> static void ForPets(int ID, Do &&act) {
	// This runs over the live list, so act must not add or remove pets of the house.
	for (const auto &pet : PlayerData::GetPetHouse())
		if (ID == 0 || pet->ID == ID) act(*pet);
}

int PetRoster::GetPetNum() { return int(PlayerData::GetPetHouse().size()); }

int PetRoster::GetPetIDNum(int ID) {
	int count = 0;
	ForPets(ID, [&](const Pet &) { count++; });
	return count;
}

int PetRoster::GetPetTypeNum() {
	std::set<int> kinds;
	ForPets(0, [&](const Pet &pet) { kinds.insert(pet.ID); });
	return int(kinds.size());
}

int PetRoster::GetFreePetNum(int ID) {
	int count = 0;
	ForPets(ID, [&](const Pet &pet) { count += PetWorth::MayGo(pet); });
	return count;
}

void PetRoster::DeletePetIDNum(int ID, int Num) {
	auto &house = PlayerData::GetPetHouse();
	// Places are gathered in rising order, which the erasing at the end relies on.
	std::vector<size_t> places;
	for (size_t i = 0; i < house.size(); i++)
		if (house[i]->ID == ID && PetWorth::MayGo(*house[i])) places.push_back(i);

	// The species' free pets change places among themselves, the least valuable to the front.
	for (size_t i = 0; i < places.size(); i++)
		for (size_t j = i + 1; j < places.size(); j++)
			if (PetWorth::Rank(*house[places[j]]) < PetWorth::Rank(*house[places[i]]))
				std::swap(house[places[i]], house[places[j]]);

	// Erasing from the highest place down keeps the lower ones valid: with places 2, 5, 9 and Num
	// 2, the pet at 5 goes first, then the one at 2. A negative Num removes none, and one above
	// the free count removes just the free pets.
	for (size_t i = std::min(places.size(), size_t(std::max(Num, 0))); i-- > 0;) house.erase(house.begin() + places[i]);
}

int PetRoster::GetPetMaxLv(int PetID) {
	int highest = -1;
	ForPets(PetID, [&](const Pet &pet) { highest = std::max(highest, pet.StarStrengthenLV); });
	return highest;
}

int PetRoster::GetPetMinLv(int PetID) {
	int lowest = 100000;
	ForPets(PetID, [&](const Pet &pet) { lowest = std::min(lowest, pet.StarStrengthenLV); });
	return lowest;
}

bool PetRoster::PetIsHaveLv(int PetID, int Lv) {
	bool have = false;
	ForPets(PetID, [&](const Pet &pet) { have |= pet.StarStrengthenLV == Lv; });
	return have;
}

std::shared_ptr<Pet> PetRoster::FindFortissimoPet(int petID) {
	std::shared_ptr<Pet> strongest;
	// Starts at level 0 and awakening 0, and a pet must exceed it to be chosen, so an untrained
	// one is passed over and the earlier of two equals stays. The level decides first: (3, 0)
	// beats (2, 5).
	std::pair<int, int> best; // level and awakening
	for (const auto &pet : PlayerData::GetPetHouse()) {
		std::pair strength(pet->StarStrengthenLV, pet->awakenLv);
		if ((petID && pet->ID != petID) || strength <= best) continue;
		best = strength;
		strongest = pet;
	}
	return strongest;
}

// Turns the -1 for "no such pet" into 0, so callers cannot tell a missing pet from an untrained
// one.
int PetRoster::FindPetMaxLv(int petID) { return std::max(GetPetMaxLv(petID), 0); }

/// Copies share the placements of their pet, until a save has been read.
bool PetRoster::AreOne(const Pet &one, const Pet &other) {
	// An empty id proves nothing: without that check, two pets that both lack one would pass for
	// the same pet.
	return &*one.ProjectionDataDic == &*other.ProjectionDataDic || (!one.UnitID.empty() && one.UnitID == other.UnitID);
}

std::shared_ptr<Pet> PetRoster::Original(const std::shared_ptr<Pet> &pet) {
	const auto &house = PlayerData::GetPetHouse();
	// Null and pets that are in the house themselves come back at once; AreOne is asked only about
	// the rest.
	if (!pet || Util::ArrayContain(house, pet)) return pet;
	auto found = std::ranges::find_if(house, [&](const auto &own) { return AreOne(*own, *pet); });
	return found == house.end() ? pet : *found;
}

void PetRoster::Change(Pet &pet, const std::function<void(Pet &)> &change) {
	// The given pet changes before its copies are looked for, so the change must leave the unit id
	// and the shared placements recognisable to AreOne.
	change(pet);
	const GameInfoData &game = *GameInfoData::Me;
	for (const Records<Pet> *pets :
	     {&PlayerData::GetPetHouse(), &PlayerData::Me->homeInvasion->PlacePetList,
	      &OutMapSystem::Instance->outBackpack.petList, &game.goOutConfigurationData->PetList})
		for (const auto &other : *pets)
			if (&*other != &pet && AreOne(*other, pet)) change(*other);
}

void PetRoster::TakeIn(std::shared_ptr<Pet> pet) {
	auto &house = PlayerData::GetPetHouse();
	// The id is given before the pet is stored, while the list still holds only the others it must
	// differ from. A pet that has an id keeps it.
	SetPetUnitID(house, *pet);
	// This has to come before the push below, which moves the pointer away and leaves pet empty.
	WorldRecords::AddOnce(WorldRecords::Progress().HadPetList, pet->ID);
	// With 99 pets in the house this one becomes the hundredth; with 100 it goes to the warehouse.
	if (house.size() < MaxPets)
		house.push_back(std::move(pet));
	else
		Warehouse::WarehouseSystem::Instance->PutInWarehouse(pet, true);
	TimeSchedule::KeepGains();
}

Records<Pet> PetRoster::Everyone() {
	// A list of its own: adding or removing entries in the result leaves the house as it is.
	Records<Pet> all = PlayerData::GetPetHouse();
	std::ranges::copy(Warehouse::WarehouseSystem::Instance->petList, std::back_inserter(all));
	if (const auto &evolving = ChapterIIOptimizationData::Instance->GetEvolveData().EvolvingPet)
		all.push_back(evolving);
	return all;
}

void PetRoster::SetPetUnitID(const Records<Pet> &plist, Pet &pet) {
	const auto &stored = Warehouse::WarehouseSystem::Instance->petUniqueIDList;
	for (int tries = 0; tries < 5 && pet.UnitID.empty(); tries++) {
		// The species and eight random digits, such as 12001_48213377.
		std::string id = Format("{0}_{1}", pet.ID, Random::Range(10'000'000, 99'999'999));
		bool isTaken = std::ranges::count(stored, id) > 0 ||
		               std::ranges::any_of(plist, [&](const auto &other) { return other->UnitID == id; });
		if (!isTaken) pet.UnitID = id;
	}
}

void PetRoster::ClearPetSameUnitID() {
	std::set<std::string> seen;
	// The set refuses an id it has seen, which marks the later pet for removal. Pets without an id
	// are left alone; otherwise only the first of them would remain.
	std::erase_if(PlayerData::GetPetHouse(),
	              [&](const auto &pet) { return !pet->UnitID.empty() && !seen.insert(pet->UnitID).second; });
}

void PetRoster::ClearPetErrorData() {
	std::erase_if(PlayerData::GetPetHouse(), [](const auto &pet) { return pet->ID < 1; });
}

/// Calls for each line-up in which two pets hold the same place, though only one can stand there.
template<class Do> static void ForSamePlaces(const Pet &p1, const Pet &p2, Do &&act) {
	// Types below 50 all count, those from 50 on only if listed: a shared place under 49 or 53 is
	// reported, one under 51 or 56 is not.
	constexpr int formations[] = {50, 52, 53, 54, 55, 57, 60, 61};
	for (const auto &[key, place] : *p1.ProjectionDataDic) {
		int type = ToInt(key);
		const std::string *other = p2.ProjectionDataDic->Find(key);
		if (other && *other == place && (type < 50 || Util::ArrayContain(formations, type)))
			act(PetProjectionType(type));
	}
}

bool PetRoster::PlaceIsSame(const Pet &p1, const Pet &p2) {
	bool same = false;
	ForSamePlaces(p1, p2, [&](PetProjectionType) { same = true; });
	return same;
}

void PetRoster::ClearErrorSameData() {
	auto &house = PlayerData::GetPetHouse();
	for (size_t i = 0; i < house.size(); i++) {
		for (size_t j = i + 1; j < house.size();) {
			// The list can hold the very same pet twice. After the erase the next pet has moved to
			// j, so j must not advance.
			if (house[j] == house[i]) {
				house.erase(house.begin() + j);
				continue;
			}
			// The types are gathered first, so that no placement is taken down while ForSamePlaces
			// still walks through them.
			std::vector<PetProjectionType> doubled;
			ForSamePlaces(*house[i], *house[j], [&](PetProjectionType type) { doubled.push_back(type); });
			for (auto type : doubled) PetData::TakeDown(*house[j], type);
			j++;
		}
	}
}

void PetRoster::DeleteNewMapPet() {
	std::erase_if(PlayerData::GetPetHouse(),
	              [](const auto &pet) { return Util::ArrayContain(deletePetIDList, pet->ID); });
}

void PetRoster::PetRestPetStar() {
	ClearPetErrorData();
	for (const auto &pet : PlayerData::GetPetHouse()) {
		auto *kind = CSV::pet_def::Find(pet->ID);
		if (!kind) continue;
		// Stars are only ever raised: for a species that starts with 4, a pet with 3 gets 4 and
		// one with 5 keeps them.
		pet->StarLv = std::max(pet->StarLv, kind->star_level());
		// Growth is kept as text, and is filled in only where that text reads as 0.
		if (ToFloat(pet->StarGrowVauleString) == 0) pet->StarGrowVauleString = AsText(kind->grow_value());
	}
}

void PetRoster::PetRecycling(const std::shared_ptr<Pet> &p, PetProjectionType petProjectionType,
                             const std::string &ValueString) {
	// The order of the tests matters: a missing pet or one without a species gets no placement,
	// and only a newly added placement lets the pet in.
	if (p && p->ID > 0 && p->ProjectionDataDic->Add(KeyOf(petProjectionType), ValueString)) TakeIn(p);
}

void PetRoster::RecyclingNewFightPet(const Records<Pet> &plist, PetProjectionType type) {
	for (const auto &pet : plist)
		PetRecycling(pet, type, Format("{0}_{1}", pet->NewFightColumnNum, pet->NewFightStartPoint));
}

void PetRoster::RecyclingPet(bool isFirstCall) {
	using enum PetProjectionType;
	HeroInfo &hero = *PlayerData::GetHero();
	// The hero holds this pet by value, so the house gets a copy and the hero's own is reset
	// afterwards. The other sources are emptied likewise, so that a second call does not bring the
	// same pets in again.
	PetRecycling(std::make_shared<Pet>(hero.pet), 出战, "0_0");
	hero.pet = Pet();

	for (const auto &pet : PlayerData::Me->HomePet)
		PetRecycling(pet, 家园防守, Format("{0}_{1}_{2}", pet->placeX, pet->placeY, pet->MapID));
	PlayerData::Me->HomePet.clear();

	// The exchange empties the old list before its pets are taken in.
	RecyclingNewFightPet(std::exchange(GameInfoData::Me->newFightTypeSystem->OlderUnitList, {}), 航海日志);

	for (const auto &[place, pet] : PlayerData::Me->AssistFightingPetDic)
		PetRecycling(pet, 助战, Format("{0}_0", ToInt(place)));
	PlayerData::Me->AssistFightingPetDic.Clear();
}
