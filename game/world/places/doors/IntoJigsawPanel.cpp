/*
 * Introduces the jigsaw with the title, text and picture from its table row, and gives way to the
 * board when the player confirms.
 */
#include "game/world/places/doors/IntoJigsawPanel.h"

#include "game/app/media/LoadSprite.h"
#include "game/ui/LoadPanel.h"
#include "game/world/places/doors/JigsawPanel.h"
#include "tables/map_chips.h"

COMPONENT_NAME(IntoJigsawPanel)

void IntoJigsawPanel::Created() {
	ClosesOn({"Ret"});
	OnClick("True", [this] {
		Open<JigsawPanel>();
		Close();
	});
	auto *row = CSV::map_chips::Get(1);
	// The buttons are set up before this, so they work without the row.
	if (!row) return;
	SetDesc("Title", row->title());
	SetDesc("Desc", row->desc());
	SetPicture("Icon", LoadSprite::GetPartRespond(row->res_id()));
}
