/*
 * Builds the text about an item from its type and id: the general description, and below it what
 * Numbers finds. Numbers asks one source after another, from the effect through contents to
 * attributes, and mostly stops at the first that has something to say. EffectOf and InsideOf give
 * an empty string when they know nothing, which is what lets that search go on.
 */
#include "game/items/info/ItemDetails.h"

#include "engine/base/Texts.h"
#include "game/app/GameCDManager.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/Punctuation.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/items/ItemLimits.h"
#include "game/items/ItemProtection.h"
#include "game/items/PieceNames.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/AttribRows.h"
#include "game/items/rewards/DropPreview.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ArtifactPanel.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/units/Attributes.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "game/world/scenes/herds/HerdCapture.h"
#include "tables/artifact_def.h"
#include "tables/box_def.h"
#include "tables/building_def.h"
#include "tables/drug_def.h"
#include "tables/food_def.h"
#include "tables/item_auxiliary_def.h"
#include "tables/optional_box_def.h"
#include "tables/pet_catch_def.h"
#include "tables/pet_def.h"
#include "tables/system_mall_home_decorate_def.h"
#include "tables/system_mall_home_skin_def.h"
#include "tables/system_mall_role_headframe_def.h"
#include "tables/system_mall_role_skin_def.h"

#include <algorithm>

namespace {

enum : int { FirstAttackKind = 86, WorksOn = 97, Effect = 113, WaitIs = 1498 };
constexpr int Lure = 3, LastAttribute = 35, LastDefence = 303, SingleUse = 305;

/// Of a pet or a building: health, attacks and defences, what else counts in fights, and at home.
std::string Sheet(const AttribRows &rows, int attackKind) {
	// The lines appear in this order. 18, 21 and 24 are left out because each is shown in the line
	// of the chance before it.
	constexpr int Attributes[] = {1, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 19, 20, 22, 23, 25, 35, 34};
	constexpr int Chances[] = {17, 20, 23}; // the attribute after each tells how strong that hit is
	constexpr int AttackKinds = 3;
	std::vector<std::string> lines;
	// Values of 0 or less get no line, and a chance without a value takes its power with it.
	for (int id : Attributes)
		if (rows.value(id) > 0)
			lines.push_back(std::ranges::count(Chances, id) ? rows.Line(id, id + 1) : rows.Line(id));
	// Kinds 1 to 3 are the words 86 to 88; a number outside that range is shown as the third kind.
	if (attackKind < 1 || attackKind > AttackKinds) attackKind = AttackKinds;
	lines.push_back(Word(Words::WayOfAttack) + Word(Words::Colon) + Word(FirstAttackKind + attackKind - 1));
	return Join(lines, "\n");
}

std::string Noted(int title, const std::string &text) { return InRed(Word(title) + Word(Words::Colon) + text); }

/// "Felling +240, digging +120"
std::string HelpersGear(int id) {
	std::vector<std::string> gains;
	// Abilities are numbered from 1, and those the item does not raise are skipped.
	for (int ability = 1; ability <= HandyManModule::LastScience; ability++)
		if (int gain = HandyManModule::GetHandyManEquipAttrib(id, ability))
			gains.push_back(Format("{0} +{1}", HandyManModule::GetAttribDesc(ability), gain));
	return Join(gains, Punctuation::Comma());
}

std::string ArtifactsEffect(int id) {
	auto *row = CSV::artifact_def::Find(id);
	auto owned = ArtifactModule::Owned(id);
	// An artifact the player does not own is described at level 0, without advancement.
	return row ? ArtifactPanel::GetEffectDesc(*row, owned ? owned->Lv : 0, owned ? owned->AdvanceLv : 0) : "";
}

/// What it catches, and how long that takes. A net that is thrown takes no time.
std::string SnaresEffect(int id) {
	auto *snare = CSV::pet_catch_def::Find(id);
	if (!snare) return "";
	// The table's wait is multiplied by 60 to get seconds, so 1.5 gives 90. At 0 the line about
	// waiting is left out.
	int seconds = Truncate(GameCDManager::GetSnaresCD(id) * 60);
	return DescFormat::GetDesc(snare->effect_desc()) + (seconds > 0 ? "\n" + Word(WaitIs) + Countdown(seconds) : "");
}

/// What a defence of the home does. That of a keg is worth its blast, which no list of attributes tells.
std::string DefencesEffect(int type, int id) {
	auto *row = CSV::building_def::Find(id);
	if (!row) return "";
	// The rows hold only the id and ask for an attribute when a line needs it.
	AttribRows rows{[id](int attribute) { return DefendBuildModule::GetDefendBuildAttrib(id, attribute); }};
	return DescFormat::GetDesc(row->function_desc()) +
	       (type == SingleUse ? "\n" + rows.Line(Attributes::FirstAttack) : "");
}

/// Besides its description.
std::string Numbers(int type, int id) {
	std::string effect = ItemDetails::EffectOf(type, id);
	if (!effect.empty()) effect = Noted(Effect, effect);
	// Buildings show both their effect and a sheet of attributes, so this comes before the return
	// for a found effect. The range ends at 303: type 305 gets no sheet, as DefencesEffect has
	// already added its attack.
	if (auto *building = type >= PropType::FirstBuilding && type <= LastDefence ? CSV::building_def::Get(id) : nullptr)
		return effect + "\n" +
		       Sheet({[id](int attribute) { return DefendBuildModule::GetDefendBuildAttrib(id, attribute); }},
		             building->home_attack_type());
	if (!effect.empty()) return effect;
	if (type == Lure) return Noted(WorksOn, HerdCapture::PreyOf(id));
	if (std::string inside = ItemDetails::InsideOf(type, id); !inside.empty()) return InRed(inside);
	// A pet is created from its id just to read its attributes. The lambda may refer to it, since
	// Sheet has finished before the pet goes.
	if (auto pet = type == PropType::Pet ? PetData::CreatPet(id) : nullptr)
		return Sheet({[&](int attribute) { return PetData::GetBaseAttrib(*pet, attribute, true); }},
		             CSV::pet_def::Get(id)->home_attack_type());
	std::vector<std::string> lines;
	AttribRows rows{[id](int attribute) { return PropModule::GetEquipAttrib(id, attribute); }};
	// The type is tested in the loop's condition, so for anything but equipment no attribute is
	// read and the text stays empty.
	for (int attribute = 1; type == PropType::Equipment && attribute <= LastAttribute; attribute++)
		if (rows.value(attribute) > 0) lines.push_back(rows.Line(attribute));
	return Join(lines, "\n");
}

} // namespace

std::string ItemDetails::EffectOf(int type, int id) {
	// Reads a description from whichever table the getter belongs to: the row type is deduced from
	// the member pointer, so a getter of food_def searches the food table. An id without a row
	// gives an empty string.
	auto read = [id]<class Row>(std::string_view (Row::*column)() const) {
		auto *row = Row::Find(id);
		return row ? DescFormat::GetDesc((row->*column)()) : "";
	};
	// Comes before the switch because it covers a range of types, up to and including 305.
	if (type >= PropType::FirstBuilding && type <= SingleUse) return DefencesEffect(type, id);
	switch (type) {
	// A material speaks up only when the player has no use for it.
	case PropType::Material: return ItemLimits::IsNeedless(type, id) ? Word(ItemLimits::NeedsNoDraught) : "";
	case PropType::Food: return read(&CSV::food_def::food_function_desc);
	case PropType::Medicine: return read(&CSV::drug_def::drug_function_desc);
	case PropType::Snare: return SnaresEffect(id);
	// Both types of such a pair look up their id in the same table.
	case PropType::RoleSkin:
	case PropType::GameRoleSkin: return read(&CSV::system_mall_role_skin_def::function_desc);
	case PropType::HeadFrame:
	case PropType::GameHeadFrame: return read(&CSV::system_mall_role_headframe_def::function_desc);
	case PropType::HomeSkin:
	case PropType::GameHomeSkin: return read(&CSV::system_mall_home_skin_def::function_desc);
	case PropType::HomeDecoration: return read(&CSV::system_mall_home_decorate_def::function_desc);
	// Asked with a blank Pet, as only the item is known here and no particular pet.
	case PropType::HomePetItem: return Join(PetData::GetGetStrengthenPropAddDesc(Pet(), id, 1), Punctuation::Comma());
	case PropType::HandymanEquipment: return HelpersGear(id);
	// Copied into a string at once, because the text being trimmed is a temporary that is gone
	// after this statement.
	case PropType::Artifact: return std::string(Trim(ArtifactsEffect(id)));
	default: return "";
	}
}

// Tells what a container holds, from a different source for each of three types. A missing row is
// no error: the remaining branches ask for other types, and the end result is an empty string.
std::string ItemDetails::InsideOf(int type, int id) {
	constexpr int SoManyOpenOne = 14160, MayHold = 14320;
	std::vector<std::string> things;
	if (auto *whole = type == PropType::ChestFragment ? CSV::box_def::Find(id) : nullptr) {
		// Types and ids are parallel columns, so entry i of one belongs to entry i of the other
		// and both need the same length.
		for (int i = 0; i < whole->item_types().size(); i++)
			things.push_back(PieceNames::OfItem(whole->item_types()[i], whole->item_ids()[i]));
		return Format(Word(SoManyOpenOne), whole->frags()) + "\n" +
		       Format(Word(MayHold), Join(things, Punctuation::Comma()));
	}
	if (auto *chest = type == PropType::ChoiceChest ? CSV::optional_box_def::Find(id) : nullptr) {
		for (int i = 0; i < chest->items_type().size(); i++) {
			// A count is written only above 1, so one piece shows just its name and two show it
			// with *2.
			int count = chest->items_num()[i];
			things.push_back(PieceNames::OfItem(chest->items_type()[i], chest->items_id()[i]) +
			                 (count > 1 ? "*" + AsText(count) : ""));
		}
		return DescFormat::GetDesc(chest->select_desc()) + Word(Words::Colon) + Join(things, Punctuation::Comma());
	}
	// The story's own crate keeps its secret.
	auto *chest =
	    type == PropType::Chest && ItemProtection::IsForSale(type, id) ? CSV::item_auxiliary_def::Find(id) : nullptr;
	if (!chest) return "";
	// The chest's first parameter chooses the preview. Only names are listed, without counts.
	for (const auto &thing : DropPreview(Truncate(chest->type_para1())))
		things.push_back(PieceNames::OfItem(thing->Type, thing->ID));
	return Format(Word(MayHold), Join(things, Punctuation::Comma()));
}

std::string ItemDetails::Of(int type, int id) { return PropModule::GetPropDesc(type, id) + "\n" + Numbers(type, id); }
