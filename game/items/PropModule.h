#pragma once

#include "game/items/PropInfo.h"

/// What items are.
class PropModule {
public:
	/// A new stack; null for equipment that does not exist.
	static std::shared_ptr<PropInfo> CreatProp(int type, int id, int num) {
		return std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = num});
	}
	static std::string GetPropName(int type, int ID) { return ""; }

	/// What a piece of equipment does for an attribute.
	static float GetEquipAttrib(int EquipID, int AttribID);
};
