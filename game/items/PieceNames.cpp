/*
 * Builds the names under which items are shown, with stars for gear and levels for what helpers
 * wear. OfItem chooses between WithStars and a plain name followed by Grade; both leave out a
 * grade that says nothing.
 */
#include "game/items/PieceNames.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/handymen/HandyManModule.h"
#include "tables/equipment_def.h"

std::string PieceNames::InToast(int EquipID) {
	enum Stars { Fine = 2, Masterly };
	auto *row = CSV::equipment_def::Find(EquipID);
	if (!row) return "";
	std::string name(Trim(DescFormat::GetDesc(row->equip_name())));
	int stars = row->equip_star();
	// Other numbers of stars, 1 among them, get the bare name without a colour tag.
	if (stars != Fine && stars != Masterly) return name;
	return Format("<color={0}>{1}</color>", stars == Masterly ? "#FFA890" : "#9CD0F5", name);
}

std::string PieceNames::Stars(int EquipID) {
	auto *row = CSV::equipment_def::Find(EquipID);
	return row && row->equip_star() > 1 ? AsText(row->equip_star()) + "★" : "";
}

std::string PieceNames::Grade(int type, int id) {
	if (type == PropType::Equipment) return Stars(id);
	// Types without levels count as level 1, which the next line turns into no text.
	int level = type == PropType::HandymanEquipment ? HandyManModule::GetEquipLv(id) : 1;
	return level > 1 ? Format("Lv{0}", level) : "";
}

std::string PieceNames::WithStars(int EquipID) {
	auto *row = CSV::equipment_def::Find(EquipID);
	// For a plain piece Stars is empty, and Trim takes away the space left at the end.
	return row ? std::string(Trim(DescFormat::GetDesc(row->equip_name()) + " " + Stars(EquipID))) : "";
}

std::string PieceNames::OfItem(int type, int id) {
	if (type == PropType::Equipment) return WithStars(id);
	// The space is added only together with a grade, so other names come out as they are.
	std::string name = PropModule::GetPropName(type, id), grade = Grade(type, id);
	return grade.empty() ? name : name + " " + grade;
}
