#include "game/items/BackpackModule.h"

#include "game/items/Backpack.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"

#include <algorithm>

static constexpr int PetType = 103;

int BackpackModule::GetPropNum(int type, int ID) {
	if (type == PetType) return PetData::GetFreePetNum(ID);
	int count = 0;
	for (const auto &prop : PlayerData::GetbackpackInfo()->PropList)
		if (prop->Type == type && prop->ID == ID) count += prop->Num;
	return count;
}

void BackpackModule::DeleteProp(int type, int ID, int Num) {
	if (type == PetType) return PetData::DeletePetIDNum(ID, Num);
	auto &props = PlayerData::GetbackpackInfo()->PropList;
	for (const auto &prop : props) {
		if (prop->Type != type || prop->ID != ID) continue;
		int taken = std::clamp(prop->Num, 0, std::max(Num, 0));
		prop->Num -= taken;
		Num -= taken;
	}
	std::erase_if(props, [&](const auto &prop) { return prop->Type == type && prop->ID == ID && prop->Num < 1; });
}
