#pragma once

#include "game/items/DropPropWay.h"
#include "game/save/Records.h"

struct Pet;

/// What a pet gives back when it is released or begins anew. Screens first collect the items into three parallel lists,
/// show them, undo the growth or remove the pet, and then have them granted. Part of PetData.
class PetRefunds {
public:
	/// What is left of a cost after the artifacts that make strengthening cheaper.
	static float CostAfterArtifacts(int type, int id, int num);
	/// The items spent on strengthening; with IscostPara only the share that a release returns.
	static void ResetPetReward(const Pet &pet, std::vector<int> &RewardType, std::vector<int> &RewardID,
	                           std::vector<int> &RewardNum, bool IscostPara);
	static void GetPetFreeReward(const Pet &pet, std::vector<int> &RewardType, std::vector<int> &RewardID,
	                             std::vector<int> &RewardNum);
	static void GetPetResetStrengthenLvReward(const Pet &pet, std::vector<int> &RewardType, std::vector<int> &RewardID,
	                                          std::vector<int> &RewardNum);
	static void GetPetResetAwakenReward(const Pet &pet, std::vector<int> &RewardType, std::vector<int> &RewardID,
	                                    std::vector<int> &RewardNum, Records<Pet> &RewardPets);
	static void Pet_Free_Reset_RewardDrop(const std::vector<int> &RewardType, const std::vector<int> &RewardID,
	                                      const std::vector<int> &RewardNum, const Records<Pet> &RewardPets = {},
	                                      DropPropWay way = DropPropWay::其他);

	static void ResetPetStrengthenLv(Pet &pet);
	static void ResetPetAwaken(Pet &pet);
};
