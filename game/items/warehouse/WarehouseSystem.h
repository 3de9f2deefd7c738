#pragma once

#include "game/items/PropInfo.h"
#include "game/units/Pet.h"

#include <optional>

namespace Warehouse {

/// What the player keeps beside the backpack and the pet house: equipment and pets for which there was no room, and
/// what was put here. Screens see it through two views, filtered and in pages. Belongs to the present game.
///
///     WarehouseSystem::Instance->PutInWarehouse(pet, true);
class WarehouseSystem {
public:
	struct Access {
		WarehouseSystem *operator->() const;
	};
	static constexpr Access Instance{};

	static constexpr int pagePropCount = 100, pagePetCount = 45;
	static constexpr int maxSameEquipCount = 10; ///< stay in the backpack when a game is entered
	static constexpr int maxPetCount = 100;      ///< stay in the pet house then
	static constexpr int warehouseMaxPetCount = 1000;

	/// A stack. Pieces of equipment make one when they are worn alike.
	struct WarehouseProp {
		int Type = 0, ID = 0, Num = 0;
		int Durable = 0;       ///< of equipment
		int WearTotalTime = 0; ///< of torches

		SAVED(Type, ID, Num, (Durable, UnlessEmpty), (WearTotalTime, UnlessEmpty))
	};
	/// A pet that was moved here because the pet house was too full.
	struct PetPutInWarehouseRecord {
		std::string petUID;
		int petID = 0, petAwaken = 0, petLV = 0, petStar = 0;
		std::string StarGrowVauleString;
	};
	/// By item type the ids that are shown; -1 among them stands for all.
	using PropFilter = OrderedMap<int, std::vector<int>>;
	/// Species that are shown; -1 stands for all.
	using PetFilter = std::vector<int>;

	/// Stores a copy of as many. Whoever calls takes them out of the backpack. False for what cannot be stored, such as
	/// broken equipment.
	bool PutInWarehouse(const PropInfo &item, int count);
	/// Stores a pet, which leaves all its line-ups. One that was just won (isDrop) begins anew when it is taken out.
	/// False for a pet that lies here already.
	bool PutInWarehouse(const std::shared_ptr<Pet> &pet, bool isDrop);
	/// Takes things out, for the backpack. Nothing when the view does not show the entry.
	Records<PropInfo> RemoveWarehouse(const std::shared_ptr<WarehouseProp> &entry, int count);
	/// Takes a pet out, healthy and fed, for the pet house. Null when the view does not show it.
	std::shared_ptr<Pet> RemoveWarehouse(const std::shared_ptr<Pet> &pet);

	int GetPropNum(int type, int id) const;
	bool HasEquip(int equipType) const; ///< something to wear of that kind
	/// Uses up items, the most worn first. False when there were too few; those are gone then.
	bool DeleteProp(int type, int id, int count);
	int GetEquipCount() const; ///< pieces in the view
	int GetPetCount() const { return int(petList.size()); }
	bool HasAwakenPet(int id, int awakenLv) const;
	/// How many there are of each species, by id. Without a filter the first one becomes the filter.
	OrderedMap<int, int> GetAllPetID();

	void SetPropCondition(std::optional<PropFilter> filter);
	void SetPetCondition(std::optional<PetFilter> filter);
	int GetPropPageCount() const;
	int GetPetPageCount() const;
	/// Pages count from 1; others show the nearest.
	Records<WarehouseProp> GetPropByPage(int page) const;
	Records<Pet> GetPetByPage(int page) const;

	/// Before a screen shows it: sorts, and shows everything. Type 1 is the screen of items, 2 that of pets.
	void OpenWarehouse(int openType);
	/// When a game is entered: mends the lists, and takes in what is too much in the backpack and the pet house.
	void Init();

	static std::shared_ptr<PropInfo> CreatProp(int type, int id, int num);
	/// 10000 for a pet that follows the hero, a little less for one that assists or defends the home, 0 for others.
	static int PetWeight(const Pet &pet);

	Records<WarehouseProp> propInfoList, tmp_PropInfoList; ///< all, and the view
	Records<Pet> petList, tmp_PetList;
	std::vector<std::string> petUniqueIDList; ///< unit ids of the stored pets
	std::optional<PropFilter> propCondition;
	std::optional<PetFilter> petCondition;
	double lastHintTime = 0; ///< game time of the last toast, in seconds
	/// What the last Init moved, for the main screen to tell the player.
	bool equipPutInWarehouseHint = false;
	std::vector<PetPutInWarehouseRecord> petPutInWarehouseRecordList;

	SAVED(propInfoList, petList)
	void Save(JsonWriter &to) const;
	void Loaded();

private:
	bool Store(const PropInfo &item, int count);
	bool Store(const std::shared_ptr<Pet> &pet, bool isDrop);
	void RemoveSamePets();
	void ListUnitIDs();
	void TakeInEquips();
	void TakeInPets();
	/// Tells the player that something was stored, unless he was told so many seconds ago.
	void Hint(int text, double pause);
};

} // namespace Warehouse
