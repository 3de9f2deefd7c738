/*
 * Adds up a unit's lost health in whole points and finds its map_data row by ID and original box.
 */
#include "game/modes/exploration/OutMapUnitData.h"

#include "engine/base/Texts.h"
#include "tables/map_data.h"

void OutMapUnitData::LossHp(double num) { UnitLossHp += Truncate(num); }

int OutMapUnitData::GetMapDataID() const {
	std::string name = AsText(ID);
	for (const CSV::map_data &row : CSV::map_data::ms_table)
		if (row.name() == name && row.box_postion() == BoxPosition) return row.id();
	return 0;
}
