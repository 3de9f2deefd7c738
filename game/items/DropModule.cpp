#include "game/items/DropModule.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/items/Backpack.h"
#include "game/items/PropModule.h"
#include "game/save/PlayerData.h"

void DropModule::AddDropProp(int pType, int pID, int pNum, DropPropWay) {
	if (pNum == 0) return;
	auto &list = PlayerData::GetbackpackInfo()->PropList;
	for (auto &prop : list)
		if (prop->Type == pType && prop->ID == pID) {
			prop->Num += pNum;
			return;
		}
	if (auto prop = PropModule::CreatProp(pType, pID, pNum)) list.push_back(prop);
}

std::optional<PropInfo> DropModule::ReadDrop(std::string_view drop) {
	std::optional<int> numbers[3];
	auto fields = Split(drop, "|");
	for (size_t i = 0; i < std::size(numbers) && i < fields.size(); i++) {
		auto parts = Split(fields[i], "=");
		if (parts.size() > 1) numbers[i] = ReadInt(parts[1]);
	}
	auto &[type, id, num] = numbers;
	if (type && id && num) return PropInfo{.ID = *id, .Type = *type, .Num = *num};
	Log::Error("damaged drop: {0}", drop);
	return {};
}

std::string DropModule::DropText(int type, int ID, int Num) {
	return Format("掉落类型={0}|掉落ID={1}|掉落数量={2}", type, ID, Num);
}
