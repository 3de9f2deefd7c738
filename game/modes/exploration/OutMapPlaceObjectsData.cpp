#include "game/modes/exploration/OutMapPlaceObjectsData.h"

#include "tables/map_data.h"

int OutMapPlaceObjectsData::GetMapDataID() const {
	for (const CSV::map_data &row : CSV::map_data::ms_table)
		if (row.name() == Name && row.box_postion() == BoxPostion) return row.id();
	return 0;
}
