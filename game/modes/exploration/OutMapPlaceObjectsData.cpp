/*
 * Finds an editor object's map_data row by name and box, and lays out its pictures.
 */
#include "game/modes/exploration/OutMapPlaceObjectsData.h"

#include "engine/ui/Image.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/map_data.h"

int OutMapPlaceObjectsData::GetMapDataID() const {
	for (const CSV::map_data &row : CSV::map_data::ms_table)
		if (row.name() == Name && row.box_postion() == BoxPostion) return row.id();
	return 0;
}

void OutMapPlaceObjectsData::PlaceParts(Node &item, std::string_view word) const {
	for (size_t i = 0; i < size_t(item.Count()); i++) {
		NodeRef part = item.Child(int(i));
		// The index counts skipped children too: if only child 2 is a fitting picture, it takes
		// entry 2 of both lists, not entry 0.
		if (part->name.find(word) == std::string::npos || !part->Get<Image>()) continue;
		if (i < ImageOffsetList.size()) part->SetLocalPos(PanelUtil::Vector3Parse(ImageOffsetList[i]));
		if (i < ImageScaleList.size()) part->scale = PanelUtil::Vector3Parse(ImageScaleList[i]);
	}
}
