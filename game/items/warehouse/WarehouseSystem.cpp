/*
 * Holds the items and pets a player has put away, as part of PlayerData. propInfoList and petList
 * are the full stores, while tmp_PropInfoList and tmp_PetList are filtered views of the same
 * objects, from which pages are cut and against which removals are checked. Adding or removing an
 * entry therefore has to be followed by SetPropCondition or SetPetCondition, which rebuild the
 * view. petUniqueIDList mirrors the unit ids in petList so that the same pet is not stored twice.
 * Loaded prepares ids and views after loading; Init then moves surplus equipment and pets in.
 */
#include "game/items/warehouse/WarehouseSystem.h"

#include "engine/base/Json.h"
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/Backpack.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/pets/PetLeaving.h"
#include "game/save/PlayerData.h"
#include "game/save/RecordModule.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/ListenMouseClick.h"
#include "game/units/PetData.h"
#include "game/units/hero/WornTime.h"
#include "tables/equipment_def.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <map>
#include <set>

namespace Warehouse {

// Looked up at each use, so Instance follows whichever PlayerData is current. It needs
// PlayerData::Me to be set.
WarehouseSystem *WarehouseSystem::Access::operator->() const { return &*PlayerData::Me->WarehouseSystem; }

// Writes keys only, so the caller must have opened the object. The views are not saved; Loaded
// builds them again.
void WarehouseSystem::Save(JsonWriter &to) const {
	to.Key("propInfoList");
	SavedAs<Records<WarehouseProp>>::Write(propInfoList, to);
	to.Key("petList");
	to.BeginArray();
	for (const auto &pet : petList) {
		to.BeginObject();
		pet->SaveStored(to);
		to.EndObject();
	}
	to.EndArray();
}

void WarehouseSystem::Hint(int text, double pause) {
	// Items and pets share lastHintTime, so storing several in quick succession shows one message
	// instead of one for each. The pause is in seconds.
	if (TimeFormat::Since(lastHintTime) <= pause) return;
	lastHintTime = TimeFormat::GetNowSecondsTime();
	GameHintPanel::InitSuspension(DescFormat::GetWorldStockDesc(text));
}

// Items

bool WarehouseSystem::Store(const PropInfo &item, int count) {
	bool isEquip = item.Type == PropType::Equipment;
	// Equipment with no durability left is refused. For other items the durability does not matter
	// and is stored as 0, so that differing values do not split them into several entries.
	if (item.ID <= 0 || count < 1 || item.Type < 1 || (isEquip && item.Durable < 1)) return false;
	int durable = isEquip ? item.Durable : 0;
	int burnt = isEquip && item.ID == WornTime::Torch ? item.WearTotalTime : 0;
	for (const auto &entry : propInfoList) {
		// An entry has one durability and one burning time for all its pieces, so only equal ones
		// may join it. Two swords at 80 share an entry with Num 2; one at 79 gets its own.
		if (entry->Type != item.Type || entry->ID != item.ID || entry->Durable != durable ||
		    entry->WearTotalTime != burnt)
			continue;
		// Written as a subtraction because the sum could overflow. An entry that is too full
		// refuses the whole count; nothing is stored in part.
		if (entry->Num > NumFormat::Largest - count) return false;
		// The view shares this object, so it needs no rebuilding here.
		entry->Num += count;
		return true;
	}
	propInfoList.push_back(std::make_shared<WarehouseProp>(WarehouseProp{item.Type, item.ID, count, durable, burnt}));
	SetPropCondition(propCondition);
	return true;
}

bool WarehouseSystem::PutInWarehouse(const PropInfo &item, int count) {
	bool stored = Store(item, count);
	if (stored) Hint(3049, 1.0);
	return stored;
}

std::shared_ptr<PropInfo> WarehouseSystem::CreatProp(int type, int id, int num) {
	return std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = num});
}

Records<PropInfo> WarehouseSystem::RemoveWarehouse(const std::shared_ptr<WarehouseProp> &entry, int count) {
	Records<PropInfo> items;
	// Checked against the view, so an entry that is filtered out, or was used up earlier, yields
	// nothing.
	if (count < 1 || std::ranges::count(tmp_PropInfoList, entry) == 0) return items;
	int stacks = PropModule::PropIsStack(entry->Type, entry->ID);
	if (stacks < 0) return items;
	ListenMouseClick::NoteCost();
	count = std::min(count, entry->Num);
	// Three of a stackable item become one record with Num 3; three of another kind become three
	// records with Num 1. Each carries the durability and wear of its entry.
	for (int i = 0; i < (stacks ? 1 : count); i++) {
		items.push_back(CreatProp(entry->Type, entry->ID, stacks ? count : 1));
		items.back()->Durable = entry->Durable;
		items.back()->WearTotalTime = entry->WearTotalTime;
	}
	entry->Num -= count;
	if (entry->Num < 1) {
		// Erases by a copy, because entry may refer to an element of this very list, which shifts
		// while it is being compared.
		std::erase(propInfoList, std::shared_ptr(entry));
		SetPropCondition(propCondition);
	}
	return items;
}

int WarehouseSystem::GetPropNum(int type, int id) const {
	// The same item can lie in several entries, so the sum is kept in 64 bits and capped on
	// return.
	int64_t sum = 0;
	for (const auto &entry : propInfoList)
		if (entry->Type == type && entry->ID == id) sum += entry->Num;
	return int(std::min<int64_t>(sum, NumFormat::Largest));
}

bool WarehouseSystem::HasEquip(int equipType) const {
	return std::ranges::any_of(propInfoList, [&](const auto &entry) {
		auto *row = entry->Type == PropType::Equipment ? CSV::equipment_def::Find(entry->ID) : nullptr;
		return row && row->equip_type() == equipType && row->map_attack() == 0;
	});
}

bool WarehouseSystem::DeleteProp(int type, int id, int count) {
	ListenMouseClick::NoteCost();
	Records<WarehouseProp> entries;
	std::ranges::copy_if(propInfoList, std::back_inserter(entries),
	                     [&](const auto &entry) { return entry->Type == type && entry->ID == id; });
	// The most worn pieces go first. With two at 20 and three at 80, deleting four takes both of
	// the first and two of the second, leaving one. If there are too few, all of them go and the
	// result is false.
	std::ranges::sort(entries, {}, &WarehouseProp::Durable);
	for (const auto &entry : entries) {
		int taken = std::clamp(count, 0, entry->Num);
		entry->Num -= taken;
		count -= taken;
	}
	std::erase_if(propInfoList, [](const auto &entry) { return entry->Num < 1; });
	SetPropCondition(propCondition);
	return count == 0;
}

// Counts pieces, not entries, and only those the current filter lets through.
int WarehouseSystem::GetEquipCount() const {
	int count = 0;
	for (const auto &entry : tmp_PropInfoList)
		if (entry->Type == PropType::Equipment) count += entry->Num;
	return count;
}

// Pets

/// The short form in which a new pet is saved has no room for what its player has done with it.
static bool IsAsItCame(const Pet &pet) {
	auto *kind = CSV::pet_def::Find(pet.ID);
	// A species missing from the table fails this test. Stars up to the species' own level may be
	// lost, since Init and RemoveWarehouse raise them to it again.
	return !pet.IsLock && pet.DisabledSkillIDs.empty() && pet.UseStrengthenPropDic.empty() && pet.AwakenCosts.empty() &&
	       kind && pet.StarLv <= kind->star_level();
}

bool WarehouseSystem::Store(const std::shared_ptr<Pet> &pet, bool isDrop) {
	if (!pet || pet->ID < 1) return false;
	// A unit id already stored means the same pet, which is refused unless it is a drop. Pets
	// without an id cannot be told apart and are let in.
	if (!isDrop && !pet->UnitID.empty() && Util::ArrayContain(petUniqueIDList, pet->UnitID)) return false;
	// Any other pet keeps the flag it came with, as its lock, costs or stars would not survive the
	// short form.
	if (isDrop && IsAsItCame(*pet)) pet->outWarehouse = false;
	PetLeaving::GiveUpPlaces(*pet);
	petList.push_back(pet);
	if (!pet->UnitID.empty()) petUniqueIDList.push_back(pet->UnitID);
	SetPetCondition(petCondition);
	return true;
}

bool WarehouseSystem::PutInWarehouse(const std::shared_ptr<Pet> &pet, bool isDrop) {
	bool stored = Store(pet, isDrop);
	if (stored) Hint(3051, 0.2);
	return stored;
}

std::shared_ptr<Pet> WarehouseSystem::RemoveWarehouse(const std::shared_ptr<Pet> &stored) {
	// A copy, because stored may refer to an element of one of the lists changed below; it also
	// keeps the pet alive.
	auto pet = stored;
	if (std::ranges::count(tmp_PetList, pet) == 0) return nullptr;
	ListenMouseClick::NoteCost();
	std::erase(petList, pet);
	// Without this, Store would refuse the pet when it is put away again.
	if (!pet->UnitID.empty()) std::erase(petUniqueIDList, pet->UnitID);
	SetPetCondition(petCondition);
	pet->outWarehouse = true;
	if (auto *kind = CSV::pet_def::Get(pet->ID)) {
		// The pet comes out with the health and food of its species, whatever it had before. Stars
		// are only raised, and the strengthening count is worked out from the level.
		pet->Hp = pet->MaxHp = kind->hp();
		pet->FoodValue = kind->food_load();
		pet->StarLv = std::max(pet->StarLv, kind->star_level());
	}
	pet->StarStrengthenTimes = PetData::GetZeroLvStrengthenToTargetLvNeedTimes(pet->StarStrengthenLV);
	return pet;
}

bool WarehouseSystem::HasAwakenPet(int id, int awakenLv) const {
	return std::ranges::any_of(petList, [=](const auto &pet) { return pet->ID == id && pet->awakenLv >= awakenLv; });
}

OrderedMap<int, int> WarehouseSystem::GetAllPetID() {
	// The map sorts by species id. The whole store is counted, not the view, so the other species
	// stay listed while one is chosen.
	std::map<int, int> counts;
	for (const auto &pet : petList) counts[pet->ID]++;
	if (!petCondition && !counts.empty()) petCondition = PetFilter{counts.begin()->first};
	OrderedMap<int, int> inOrder;
	for (auto [id, count] : counts) inOrder[id] = count;
	return inOrder;
}

// Gives 10000, 9999 or 9998 for the three places and 0 for none. TakeInPets sorts by this before
// it looks at any level.
int WarehouseSystem::PetWeight(const Pet &pet) {
	constexpr const char *places[] = {"1", "2", "3"};
	for (int i = 0; i < 3; i++)
		if (pet.ProjectionDataDic->Contains(places[i])) return 10000 - i;
	return 0;
}

// Views

void WarehouseSystem::SetPropCondition(std::optional<PropFilter> filter) {
	propCondition = std::move(filter);
	tmp_PropInfoList.clear();
	// No filter shows everything. With one, a type it does not name is hidden, and -1 among a
	// type's ids admits all of that type.
	std::ranges::copy_if(propInfoList, std::back_inserter(tmp_PropInfoList), [this](const auto &entry) {
		if (!propCondition) return true;
		auto *ids = propCondition->Find(entry->Type);
		return ids && (Util::ArrayContain(*ids, -1) || Util::ArrayContain(*ids, entry->ID));
	});
}

void WarehouseSystem::SetPetCondition(std::optional<PetFilter> filter) {
	petCondition = std::move(filter);
	tmp_PetList.clear();
	// No filter shows all pets, but a filter with an empty list of ids shows none.
	std::ranges::copy_if(petList, std::back_inserter(tmp_PetList), [this](const auto &pet) {
		return !petCondition || Util::ArrayContain(*petCondition, -1) || Util::ArrayContain(*petCondition, pet->ID);
	});
}

// Rounds up: 21 entries at 10 to a page give (21 + 9) / 10 = 3, and an empty list gives 0.
template<class List> static int PageCount(const List &list, int size) { return (int(list.size()) + size - 1) / size; }
template<class List> static List Page(const List &list, int size, int page) {
	// Leaves early because the clamp below needs at least one page. Page 3 of 21 entries at 10
	// runs from 20 to min(30, 21); a page out of range gives the nearest one.
	if (list.empty()) return {};
	size_t begin = size_t(std::clamp(page, 1, PageCount(list, size)) - 1) * size;
	return {list.begin() + begin, list.begin() + std::min(begin + size, list.size())};
}

int WarehouseSystem::GetPropPageCount() const { return PageCount(tmp_PropInfoList, pagePropCount); }
int WarehouseSystem::GetPetPageCount() const { return PageCount(tmp_PetList, pagePetCount); }
Records<WarehouseSystem::WarehouseProp> WarehouseSystem::GetPropByPage(int page) const {
	return Page(tmp_PropInfoList, pagePropCount, page);
}
Records<Pet> WarehouseSystem::GetPetByPage(int page) const { return Page(tmp_PetList, pagePetCount, page); }

// Both stores are sorted and both filters lifted whatever the type; type 2 also drops pets that
// share a unit id. Items run by type, id and durability, pets from the most awakened down. The
// views are rebuilt after the sorting because they copy its order.
void WarehouseSystem::OpenWarehouse(int openType) {
	if (openType == 2) RemoveSamePets();
	std::ranges::sort(propInfoList, {},
	                  [](const auto &entry) { return std::tuple(entry->Type, entry->ID, entry->Durable); });
	SetPropCondition({});
	std::ranges::sort(petList, std::greater(), [](const auto &pet) {
		return std::tuple(pet->awakenLv, pet->StarStrengthenLV, pet->StarLv, pet->ID);
	});
	SetPetCondition({});
}

// Entering a game

void WarehouseSystem::RemoveSamePets() {
	std::set<std::string> seen;
	// The first pet with a unit id stays and later ones go. Pets without an id are all kept.
	std::erase_if(petList, [&](const auto &pet) { return !pet->UnitID.empty() && !seen.insert(pet->UnitID).second; });
}

void WarehouseSystem::TakeInEquips() {
	auto &backpack = PlayerData::GetbackpackInfo()->PropList;
	// Collected first, because pieces are erased from the bag further down, which must not happen
	// while it is being walked through.
	OrderedMap<int, Records<PropInfo>> pieces;
	for (const auto &prop : backpack)
		if (prop->Type == PropType::Equipment) pieces[prop->ID].push_back(prop);
	for (auto &[id, same] : pieces) {
		if (int(same.size()) <= maxSameEquipCount) continue;
		Util::Sort_2(same, 0, [](const auto &piece) { return piece->Durable; });
		for (size_t i = maxSameEquipCount; i < same.size(); i++) {
			equipPutInWarehouseHint = true;
			// A piece that Store refuses, such as one with no durability left, stays in the bag,
			// which may then hold more than the limit.
			if (Store(*same[i], 1)) std::erase(backpack, same[i]);
		}
	}
}

void WarehouseSystem::TakeInPets() {
	auto &house = PlayerData::GetPetHouse();
	if (house.size() <= maxPetCount) return;
	Util::Sort_2(
	    house, 1, [](const auto &pet) { return PetWeight(*pet); }, [](const auto &pet) { return pet->awakenLv; },
	    [](const auto &pet) { return pet->StarStrengthenLV; }, [](const auto &pet) { return pet->StarLv; },
	    [](const auto &pet) { return pet->ID; });
	// Takes out the first pet beyond the limit until the size fits, so the sorting above decides
	// who stays.
	while (house.size() > maxPetCount) {
		auto pet = house[maxPetCount];
		house.erase(house.begin() + maxPetCount);
		if (pet->ID < 1) continue;
		auto twin = std::ranges::find(petList, pet->UnitID, &Pet::UnitID);
		// An empty unit id would match any other pet without one, so it does not count as a copy.
		bool isCopy = !pet->UnitID.empty() && twin != petList.end();
		if (isCopy && (*twin)->ID != pet->ID) {
			// Two pets that came by the same unit id.
			isCopy = false;
			pet->UnitID.clear();
			PetData::SetPetUnitID(house, *pet);
		}
		// A true copy leaves the house without being stored, as its twin is already here. It is
		// still recorded below.
		if (!isCopy) Store(pet, false);
		petPutInWarehouseRecordList.push_back(
		    {pet->UnitID, pet->ID, pet->awakenLv, pet->StarStrengthenLV, pet->StarLv, pet->StarGrowVauleString});
		RecordModule::AddRecord(RecordModule::RecordGroupName::伙伴自动入库,
		                        Format("{0}#{1}#{2}#{3}#{4}", pet->ID, pet->UnitID, pet->awakenLv,
		                               pet->StarStrengthenLV, pet->StarGrowVauleString));
	}
}

// The ids are listed before the pets come in, because Store checks against them. Deleted species
// are removed afterwards, so that those just taken in from the house go too.
void WarehouseSystem::Init() {
	RemoveSamePets();
	ListUnitIDs();
	TakeInEquips();
	TakeInPets();
	std::erase_if(petList, [](const auto &pet) { return Util::ArrayContain(PetData::deletePetIDList, pet->ID); });
	for (const auto &pet : petList) // the short form leaves out the stars
		if (auto *kind = CSV::pet_def::Find(pet->ID)) pet->StarLv = std::max(pet->StarLv, kind->star_level());
	// Listed again because the erasing above went past petUniqueIDList.
	ListUnitIDs();
	SetPetCondition(petCondition);
}

void WarehouseSystem::ListUnitIDs() {
	petUniqueIDList.clear();
	for (const auto &pet : petList)
		if (!pet->UnitID.empty()) petUniqueIDList.push_back(pet->UnitID);
}

void WarehouseSystem::Loaded() {
	ListUnitIDs();
	// Type 0 sorts and builds the views but leaves pets with the same unit id alone; Init removes
	// those.
	OpenWarehouse(0);
}

} // namespace Warehouse
