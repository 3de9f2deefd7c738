/*
 * Fills the base crusher's conversion from a single table row and reports that row after a
 * conversion. If the row is missing, Init still runs, with an empty conversion.
 */
#include "game/modes/volcanic_island/riddles/VolcanicIsland_OreCrusher.h"

#include "game/app/text/DescFormat.h"
#include "game/world/elements/MapElementModule.h"
#include "tables/item_auxiliary_def.h"
#include "tables/part_respond_event_def.h"

namespace VolcanicIsland {

COMPONENT_NAME(VolcanicIsland_OreCrusher)

void VolcanicIsland_OreCrusher::Created() {
	Puzzle_OreCrusher::Created();
	Puzzle::Conversion made;
	if (auto *row = CSV::part_respond_event_def::Get(WidgetID)) {
		made.name = DescFormat::GetDesc(row->name());
		// The row lists ores by id alone, so the type comes from the item table, and an id unknown
		// there is left out.
		for (int ore : row->type_para4())
			if (auto *item = CSV::item_auxiliary_def::Get(ore)) made.inputs.push_back({item->auxiliary_type(), ore, 1});
		made.drops = row->type_para5();
	}
	Init(std::move(made));
}

void VolcanicIsland_OreCrusher::Converted(const Records<PropInfo> &) {
	if (auto *row = CSV::part_respond_event_def::Get(WidgetID)) MapElementModule::ReportVolcano(*row);
}

} // namespace VolcanicIsland
