/*
 * Each text that one roll of the drop row yields becomes a toast and, unless it is diamonds, an
 * item; unreadable texts are skipped.
 */
#include "game/modes/festivals/holiday/FestivalRewards.h"

#include "game/items/DropModule.h"
#include "game/items/PropType.h"

void FestivalRewards::Give(int dropID) {
	if (dropID == 0) return;
	for (const std::string &text : DropModule::AnalysisDrop(dropID, 1, 0)) {
		auto drop = DropModule::ReadDrop(text);
		if (!drop) continue;
		DropModule::ShowHint(drop->Type, drop->ID, drop->Num);
		if (drop->Type != PropType::Diamond)
			DropModule::AddDropProp(drop->Type, drop->ID, drop->Num, DropPropWay::其他);
	}
}
