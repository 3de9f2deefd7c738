/*
 * Gives the line room what is special to pets: the kind, the texts, the reason sent with a diamond
 * payment, and the lines. Lines are built from the table at each call, so the owned counts are
 * those of that moment.
 */
#include "game/home/strengthen/rooms/PetNurturesPanel.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/units/PetData.h"
#include "tables/pet_strengthen_def.h"

COMPONENT_NAME(PetNurturesPanel)

namespace {

enum { FirstPetTab = 9300, FirstPetHint = 775 };

} // namespace

StrengthenRoom::Manner PetNurturesPanel::Ways() const { return {Words::Strengthening, FirstPetHint, "钻石强化宠物"}; }
int PetNurturesPanel::Kind() const { return StrengthenKind::Pet; }
int PetNurturesPanel::FirstTabText() const { return FirstPetTab; }

std::vector<LineRoom::Line> PetNurturesPanel::Lines() const {
	std::vector<Line> lines;
	for (const auto &row : CSV::pet_strengthen_def::ms_table) {
		// A row is listed for the value 1 alone.
		if (row.is_disp() != 1) continue;
		int owned = 0;
		// A line can span several pet ids, and their counts are summed: 2 of one and 1 of another
		// make 3.
		for (int id : row.pet_id()) owned += PetData::GetPetIDNum(id);
		lines.push_back({row.id(), row.tabs_type(), DescFormat::GetDesc(row.name()),
		                 LoadSprite::GetUnitIcon(row.res_id()), owned, row.mall_function_id()});
	}
	return lines;
}
