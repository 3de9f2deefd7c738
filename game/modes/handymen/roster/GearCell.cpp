/*
 * Fills two small displays for helpers: a cell for one piece and a list of six abilities. A piece
 * that is not in the table leaves the inviting picture and no level, while number and mark are
 * shown as given.
 */
#include "game/modes/handymen/roster/GearCell.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/handymen/HandyManModule.h"
#include "tables/partner_equipment_def.h"

COMPONENT_NAME(GearCell)

void GearCell::Show(int EquipID, std::string num, bool isMarked) {
	auto *piece = CSV::partner_equipment_def::Find(EquipID);
	Find<Image>("Icon")->sprite =
	    piece ? LoadSprite::GetHandymanEquipIcon(piece->res_id()) : LoadSprite::GetCommen("Choose");
	SetText("Lv", piece ? AsText(HandyManModule::GetEquipLv(EquipID)) : "");
	SetText("Num", std::move(num));
	At("Image")->Show(isMarked);
}

void ShowAbilities(const NodeRef &lines, int first, const std::function<std::string(int)> &value) {
	constexpr int Shown = 6;
	// The value is asked for by ability, not by line: from 7 on, the texts "0" to "5" show
	// abilities 7 to 12.
	for (int i = 0; i < Shown; i++)
		lines->Find<Text>(AsText(i))->text =
		    HandyManModule::GetAttribDesc(first + i) + Word(Words::Colon) + value(first + i);
}
