#pragma once

#include "game/items/PropInfo.h"
#include "game/units/Pet.h"

/// What the player carries on an exploration map.
struct OutBackpack {
	bool PetIsPort = false;
	Records<PropInfo> propList;
	Records<PropInfo> rewardPropList; ///< gathered in this run; weighs nothing
	Records<Pet> petList;

	int weight = 200; ///< what the player alone can carry

	SAVED(PetIsPort, propList, rewardPropList, petList)

	int GetPropCount(int type, int id) const;
	/// Takes some out, or all when there are fewer.
	void DeleteProp(int type, int id, int count);
	/// Puts something in. Broken equipment is thrown away.
	void DropProp_OutMap(const std::shared_ptr<PropInfo> &propInfo);
};
