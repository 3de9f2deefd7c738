/*
 * Reads one attribute of a piece of equipment from its table row; an id without a row gives 0.
 */
#include "game/items/PropModule.h"

#include "game/units/Attributes.h"
#include "tables/equipment_def.h"

float PropModule::GetEquipAttrib(int EquipID, int AttribID) {
	auto *equipment = CSV::equipment_def::Find(EquipID);
	return equipment ? Attributes::Column(*equipment, AttribID) : 0;
}
