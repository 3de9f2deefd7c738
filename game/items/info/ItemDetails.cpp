#include "game/items/info/ItemDetails.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/AttribRows.h"
#include "game/units/PetData.h"
#include "game/world/scenes/herds/HerdCapture.h"
#include "tables/building_def.h"
#include "tables/drug_def.h"
#include "tables/food_def.h"
#include "tables/pet_catch_def.h"
#include "tables/pet_def.h"

#include <algorithm>

namespace {

enum : int { FirstAttackKind = 86, WorksOn = 97, Effect = 113 };
constexpr int Lure = 3, LastAttribute = 35, LastDefence = 303;

/// Of a pet or a building: health, attacks and defences, what else counts in fights, and at home.
std::string Sheet(const AttribRows &rows, int attackKind) {
	constexpr int Attributes[] = {1, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 19, 20, 22, 23, 25, 35, 34};
	constexpr int Chances[] = {17, 20, 23}; // the attribute after each tells how strong that hit is
	constexpr int AttackKinds = 3;
	std::vector<std::string> lines;
	for (int id : Attributes)
		if (rows.value(id) > 0)
			lines.push_back(std::ranges::count(Chances, id) ? rows.Line(id, id + 1) : rows.Line(id));
	if (attackKind < 1 || attackKind > AttackKinds) attackKind = AttackKinds;
	lines.push_back(Word(Words::WayOfAttack) + Word(Words::Colon) + Word(FirstAttackKind + attackKind - 1));
	return Join(lines, "\n");
}

std::string Noted(int title, std::string_view text) {
	return InRed(Word(title) + Word(Words::Colon) + DescFormat::GetDesc(text));
}

/// Besides its description.
std::string Numbers(int type, int id) {
	if (auto *food = type == PropType::Food ? CSV::food_def::Get(id) : nullptr)
		return Noted(Effect, food->food_function_desc());
	if (auto *drug = type == PropType::Medicine ? CSV::drug_def::Get(id) : nullptr)
		return Noted(Effect, drug->drug_function_desc());
	if (auto *snare = type == PropType::Snare ? CSV::pet_catch_def::Get(id) : nullptr)
		return Noted(Effect, snare->effect_desc());
	if (type == Lure) return InRed(Word(WorksOn) + Word(Words::Colon) + HerdCapture::PreyOf(id));
	if (auto pet = type == PropType::Pet ? PetData::CreatPet(id) : nullptr)
		return Sheet({[&](int attribute) { return PetData::GetBaseAttrib(*pet, attribute, true); }},
		             CSV::pet_def::Get(id)->home_attack_type());
	if (auto *building = type >= PropType::FirstBuilding && type <= LastDefence ? CSV::building_def::Get(id) : nullptr)
		return Sheet({[id](int attribute) { return DefendBuildModule::GetDefendBuildAttrib(id, attribute); }},
		             building->home_attack_type());
	std::vector<std::string> lines;
	AttribRows rows{[id](int attribute) { return PropModule::GetEquipAttrib(id, attribute); }};
	for (int attribute = 1; type == PropType::Equipment && attribute <= LastAttribute; attribute++)
		if (rows.value(attribute) > 0) lines.push_back(rows.Line(attribute));
	return Join(lines, "\n");
}

} // namespace

std::string ItemDetails::Of(int type, int id) { return PropModule::GetPropDesc(type, id) + "\n" + Numbers(type, id); }
