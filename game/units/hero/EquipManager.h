#pragma once

#include "game/items/PropInfo.h"

#include <array>

/// The hero's seven places for equipment: a piece whose equip_type is n lies in place n - 1. An id of 0 is an empty
/// one.
using EquipSet = std::array<PropInfo, 7>;

/// What the hero wears. The normal world and the remade one have a set each, and so has every exploration map: what is
/// worn there stays there. HeroInfo::EquipArray gives the present set.
class EquipManager {
public:
	static EquipManager &Me(); ///< of the game that is being played

	EquipSet &GetEquipArray();
	/// The set of a map: 0 the normal world, 1 the remade one, else an exploration map.
	EquipSet &GetEquipArray(int MapID);

	/// A set that is there already stays.
	void AddEquipRecord(int Map, const EquipSet &EquipArray);
	/// The same for pieces by their place, "0" to "6".
	void AddEquipRecord(int Map, const RecordMap<PropInfo> &EquipArray);
	/// The pieces are gone for good.
	void ClearMapEquip(int Map);

	/// From now on the sets last. Until then the hero wears nothing, and what is put on is lost.
	void SetIsCheck(bool IsTrue) { IsCheck = IsTrue; }
	/// When a save is entered: takes over what older saves keep in other places.
	void CheckEquip();

	OrderedMap<int, Shared<EquipSet>> MapEquipDic;
	bool IsCheck = false;

	SAVED(MapEquipDic)

private:
	EquipSet none;
};
