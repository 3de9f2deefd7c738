#include "game/home/strengthen/StrengthenMoudle.h"

#include "engine/base/Texts.h"
#include "game/save/PlayerData.h"

StrengthenAttrib *StrengthenMoudle::GetStrengthenAttrib(int type, int ID) {
	GameStrengthenInfo &all = *PlayerData::Me->GStregthen;
	if (type < 1 || type > 3) return nullptr;
	auto &records = type == 1 ? all.EquipStrengthenInfo : type == 2 ? all.PetStrengthenInfo : all.BuildStrengthenInfo;
	auto &record = records[AsText(ID)];
	if (!record) record = std::make_shared<StrengthenAttrib>(StrengthenAttrib{.ID = ID});
	return record.get();
}
