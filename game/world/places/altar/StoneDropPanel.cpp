#include "game/world/places/altar/StoneDropPanel.h"

#include "game/world/places/altar/AltarRiddle.h"
#include "tables/stone_table_def.h"

COMPONENT_NAME(StoneDropPanel)

void StoneDropPanel::Created() {
	ClosesOn({"Button", "Ret"});
	if (auto *row = CSV::stone_table_def::Get(1)) SetDesc("Title", row->name());
}

/// Not before it stands on the canvas: what is found may open a page of its own, which looks for this panel.
void StoneDropPanel::FirstFrame() { AltarRiddle::SearchStoneTable(); }
