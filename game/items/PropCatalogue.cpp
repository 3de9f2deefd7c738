/*
 * Looks up what the tables say of an item, given its type and id: texts, price, weight, level,
 * worth in diamonds and whether it stacks. The type decides which table is asked, since the same
 * id means different things in different tables. Names and descriptions both pass through
 * Describe, which first maps some types and ids to others and then picks a pair of reading
 * functions. CreatProp and CreatSnares make new objects instead.
 */
#include "game/app/Log.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/remademap/MapStores.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/shop/adverts/playing/ADSuccedaneumPanel.h"
#include "tables/activity_points_def.h"
#include "tables/addition_attribute_equipment_def.h"
#include "tables/animal_attack_items.h"
#include "tables/armour_parts_def.h"
#include "tables/artifact_def.h"
#include "tables/box_def.h"
#include "tables/building_def.h"
#include "tables/decoration_def.h"
#include "tables/drug_def.h"
#include "tables/element_def.h"
#include "tables/element_pet_def.h"
#include "tables/equipment_def.h"
#include "tables/exp_def.h"
#include "tables/food_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/forever_equipment_drop_def.h"
#include "tables/island_left_auxiliary_def.h"
#include "tables/item_auxiliary_def.h"
#include "tables/item_type_def.h"
#include "tables/museum_flag_pattern.h"
#include "tables/optional_box_def.h"
#include "tables/partner_def.h"
#include "tables/partner_equipment_def.h"
#include "tables/pet_add_attribute.h"
#include "tables/pet_catch_def.h"
#include "tables/pet_def.h"
#include "tables/record_content_def.h"
#include "tables/remove_item_def.h"
#include "tables/riddle_def.h"
#include "tables/role_def.h"
#include "tables/system_mall_authority_function_def.h"
#include "tables/system_mall_home_decorate_def.h"
#include "tables/system_mall_home_skin_def.h"
#include "tables/system_mall_role_headframe_def.h"
#include "tables/system_mall_role_skin_def.h"
#include "tables/system_mall_talent_def.h"
#include "tables/talisman_def.h"
#include "tables/time_limited_items_def.h"

#include <cmath>

using namespace CSV;

/// Types described by item_auxiliary_def.
static bool IsGeneral(int type) {
	// Describe, GetPropSellValue and GetEquivalenceDiamond all ask this, so a code added here
	// changes where an item's texts and price come from, and may give it a worth in diamonds as
	// well.
	switch (type) {
	case 1:
	case 2:
	case 3:
	case 4:
	case 7:
	case 8:
	case 9:
	case 10:
	case 207:
	case 503:
	case 504:
	case 505:
	case 509:
	case 601:
	case 603:
	case 703:
	case 801: return true;
	default: return false;
	}
}

/// One column of a row of whatever table the column belongs to; nothing or 0 when the row is missing.
template<auto column> static auto Read(int id) {
	// The lambda is there to deduce the row's class and the column's type from the member pointer.
	// Read<&food_def::weight>(7) thus asks food_def for row 7 and returns its weight. Value()
	// makes the fallback 0 for numbers and an empty view for texts.
	return []<class Row, class Value>(int id, Value (Row::*)() const) {
		const Row *row = Row::Get(id);
		return row ? (row->*column)() : Value();
	}(id, column);
}

namespace {
using ReadText = std::string_view (*)(int id);
// Pairs a type code with the functions that read its two texts. Describe gets a pointer to one of
// these members, so one search serves both names and descriptions. A column used here has to
// return a std::string_view to fit ReadText.
struct Description {
	int type;
	ReadText name, desc;
};
} // namespace

// This and the next two stand for whole groups of types. Describe picks them by its own tests, and
// their type of 0 is never compared.
static constexpr Description General = {0, Read<&item_auxiliary_def::auxiliary_name>,
                                        Read<&item_auxiliary_def::auxiliary_desc>};
// Read by type code instead of item id: Describe puts the type in place of the id.
static constexpr Description Money = {0, Read<&item_type_def::type_name>, Read<&item_type_def::type_tips4>};
static constexpr Description Building = {0, Read<&building_def::building_name>, Read<&building_def::building_desc>};

// Reached only by types that none of Describe's earlier tests has claimed, so an entry for a
// general type, a currency or a building would have no effect. The search does not stop at a hit;
// of two entries for one type the later would win. A grown pet has a name but an empty
// description.
static constexpr Description Descriptions[] = {
    {PropType::Snare, Read<&pet_catch_def::name>, Read<&pet_catch_def::desc>},
    {PropType::ChoiceChest, Read<&optional_box_def::name>, Read<&optional_box_def::desc>},
    {PropType::Food, Read<&food_def::food_name>, Read<&food_def::food_desc>},
    {PropType::Medicine, Read<&drug_def::drug_name>, Read<&drug_def::drug_desc>},
    {PropType::Equipment, Read<&equipment_def::equip_name>, Read<&equipment_def::equip_desc>},
    {PropType::Pet, Read<&pet_def::pet_name>, Read<&pet_def::pet_desc>},
    {PropType::TornPage, Read<&record_content_def::record_name>, Read<&record_content_def::record_desc>},
    {PropType::EscapeClue, Read<&island_left_auxiliary_def::get_name>, Read<&island_left_auxiliary_def::lack_desc>},
    {PropType::Riddle, Read<&riddle_def::riddle_name>, Read<&riddle_def::riddle_desc>},
    {PropType::TalismanShard, Read<&talisman_def::fragment_name>, Read<&talisman_def::fragment_desc>},
    {PropType::ArcaneWeapon, Read<&addition_attribute_equipment_def::name>,
     Read<&addition_attribute_equipment_def::desc>},
    {PropType::Activity, Read<&activity_points_def::name>, Read<&activity_points_def::desc>},
    {PropType::FestivalItem, Read<&time_limited_items_def::name>, Read<&time_limited_items_def::desc>},
    {PropType::Right, Read<&system_mall_authority_function_def::name>, Read<&system_mall_authority_function_def::desc>},
    {PropType::Role, Read<&role_def::role_name>, Read<&role_def::role_desc>},
    {PropType::Talent, Read<&system_mall_talent_def::name>, Read<&system_mall_talent_def::desc>},
    {PropType::RoleSkin, Read<&system_mall_role_skin_def::name>, Read<&system_mall_role_skin_def::desc>},
    {PropType::HeadFrame, Read<&system_mall_role_headframe_def::name>, Read<&system_mall_role_headframe_def::desc>},
    {PropType::HomeSkin, Read<&system_mall_home_skin_def::name>, Read<&system_mall_home_skin_def::desc>},
    {PropType::HomeDecoration, Read<&system_mall_home_decorate_def::name>, Read<&system_mall_home_decorate_def::desc>},
    {PropType::MuseumDecoration, Read<&decoration_def::name>, Read<&decoration_def::desc>},
    {PropType::MuseumElement, Read<&element_def::name>, Read<&element_def::desc>},
    {PropType::MuseumElementPet, Read<&element_pet_def::name>, Read<&element_pet_def::desc>},
    {PropType::MuseumFlagPattern, Read<&museum_flag_pattern::name>, Read<&museum_flag_pattern::desc>},
    {PropType::Points, Read<&exp_def::name>, Read<&exp_def::desc>},
    {PropType::Artifact, Read<&artifact_def::name>, Read<&artifact_def::desc>},
    {PropType::ArtifactShard, Read<&artifact_def::fragment_name>, Read<&artifact_def::fragment_desc>},
    {PropType::Handyman, Read<&partner_def::name>, Read<&partner_def::desc>},
    {PropType::HandymanEquipment, Read<&partner_equipment_def::name>, Read<&partner_equipment_def::desc>},
    {PropType::ChestFragment, Read<&box_def::name>, Read<&box_def::desc>},
    {PropType::HomePetItem, Read<&animal_attack_items::item_name>, Read<&animal_attack_items::item_desc>},
    {PropType::ForeverEquipment, Read<&forever_equipment_def::name>, Read<&forever_equipment_def::desc>},
    {PropType::ArmourPart, Read<&armour_parts_def::name>, Read<&armour_parts_def::desc>},
    {PropType::TripleTileTool, Read<&remove_item_def::name>, Read<&remove_item_def::desc>},
    {PropType::GrownPet, Read<&pet_add_attribute::name>, [](int) { return std::string_view(); }},
};

/// A text of an item as it is shown. Some types have one row for all ids, or name their row in another table.
static std::string Describe(int type, int id, ReadText Description::*text) {
	// The remade world has no texts for equipment, in keeping with EquipRules, which gives it
	// neither type nor worth there.
	if (type == PropType::Equipment && !RemakeMap::MapManager::OnMainIsland()) return "";
	switch (type) {
	case PropType::GameTalent:
	case PropType::GameRoleSkin:
	case PropType::GameHeadFrame:
	// One subtraction serves all four, which holds only while each of these codes lies as far from
	// its plain counterpart as GameTalent does from Talent. Changing one of the codes alone would
	// show the texts of another type.
	case PropType::GameHomeSkin: type -= PropType::GameTalent - PropType::Talent; break;
	// Has to happen before the test for currencies below, which uses the type as the row's id;
	// free diamonds thus show the texts of diamonds.
	case PropType::FreeDiamond: type = PropType::Diamond; break;
	case PropType::ForeverEquipment:
		// The id may be that of a drop row, which names the row holding the texts. An id without a
		// drop row is used as it is.
		if (auto *drop = forever_equipment_drop_def::Find(id)) id = drop->name_id();
		break;
	}

	const Description *from = nullptr;
	// The order decides: general types first, then the range of currencies, then buildings, and
	// the list last. Types up to 4 count as general here even where IsGeneral does not list them,
	// such as 0.
	if (type <= 4 || IsGeneral(type))
		from = &General;
	else if (type >= PropType::Diamond && type <= PropType::HeroAttribute)
		from = &Money, id = type;
	else if (PropType::IsBuilding(type))
		from = &Building;
	else
		for (const Description &one : Descriptions)
			if (one.type == type) from = &one;
	// A type that nothing has claimed gives an empty text. The chosen reader gets the id as
	// changed above, not the one that was passed in.
	return from ? DescFormat::GetDesc((from->*text)(id)) : "";
}

std::string PropCatalogue::GetPropName(int type, int ID) {
	std::string name = Describe(type, ID, &Description::name);
	// The addition is left out when there is no name, so that an unknown fragment stays empty and
	// does not show the addition alone.
	if (type == PropType::ChestFragment && !name.empty()) name += DescFormat::GetWorldStockDesc(1979);
	return name;
}

std::string PropCatalogue::GetPropDesc(int type, int ID) { return Describe(type, ID, &Description::desc); }

std::string PropCatalogue::GetPropTypeDesc(int PropType) {
	// Within this function PropType is the number passed in and hides the type codes of that name.
	auto *row = item_type_def::Find(PropType);
	return row ? DescFormat::GetDesc(row->type_tips3()) : "";
}

OrderedMap<int, std::string> PropCatalogue::GetPropGetWay(int type, int ID) {
	OrderedMap<int, std::string> ways;
	// Other types leave row null, which skips the loop and returns an empty map.
	auto *row = type == PropType::FestivalItem ? time_limited_items_def::Get(ID) : nullptr;
	// jump_page and jump_desc run side by side, so each page needs a text at the same place. The
	// page is the key: if one is listed twice, its last text remains.
	for (int i = 0; row && i < row->jump_page().size(); i++)
		ways[row->jump_page()[i]] = DescFormat::GetDesc(row->jump_desc()[i]);
	return ways;
}

int PropCatalogue::GetPropSellValue(int type, int ID) {
	// Comes before the switch, so a general type never reaches the cases below.
	if (IsGeneral(type)) return Read<&item_auxiliary_def::sell_value>(ID);
	if (PropType::IsBuilding(type)) return Read<&building_def::sell_value>(ID);
	switch (type) {
	case PropType::ChoiceChest: return Read<&optional_box_def::sell_value>(ID);
	case PropType::Food: return Read<&food_def::sell_value>(ID);
	case PropType::Medicine: return Read<&drug_def::sell_value>(ID);
	case PropType::Equipment: return RemakeMap::MapManager::OnMainIsland() ? Read<&equipment_def::sell_value>(ID) : 0;
	case PropType::Pet: return Read<&pet_def::sell_value>(ID);
	// 0 means that there is no price. ItemProtection::IsForSale refuses such items, and
	// ItemLimits::RoomForGoldOf sets no limit for them.
	default: return 0;
	}
}

float PropCatalogue::GetPropWeight(int pType, int pID) {
	switch (pType) {
	case PropType::Food: return Read<&food_def::weight>(pID);
	case PropType::Medicine: return Read<&drug_def::weight>(pID);
	// Unlike the price, the weight does not depend on the island.
	case PropType::Equipment: return Read<&equipment_def::weight>(pID);
	// Other types, buildings included, are looked up by id alone among the auxiliary items and
	// weigh nothing if there is no such row.
	default: auto *row = item_auxiliary_def::Find(pID); return row ? row->weight() : 0;
	}
}

int PropCatalogue::GetPropLv(int pType, int pID) {
	if (pType == PropType::Food) {
		if (auto *food = food_def::Get(pID)) return food->food_lvl();
	} else if (pType == PropType::Medicine) {
		if (auto *drug = drug_def::Get(pID)) return drug->drug_lvl();
	} else if (PropType::IsBuilding(pType)) {
		if (auto *building = building_def::Get(pID)) return building->building_lvl();
	}
	// Serves types without levels as well as ids without a row, so callers get 1 and not 0 for the
	// unknown.
	return 1;
}

int PropCatalogue::GetEquivalenceDiamond(int type, int id, int count) {
	constexpr float GoldForDiamond = 53.33f;
	if (count <= 0) return 0;
	// Rounds up, so that even a single coin costs a diamond: 100 gold is 1.875 and becomes 2.
	if (type == PropType::Gold) return Truncate(std::ceil(float(count) / GoldForDiamond));
	// 703 and 801 are general types, but are given no worth in diamonds.
	if (!IsGeneral(type) || type == 703 || type == 801) return 0;
	float each = Read<&item_auxiliary_def::converted_to_diamonds>(id);
	// The whole amount is rounded up once, not each piece: 5 pieces at 0.3 make 1.5 and so 2
	// diamonds, where rounding singly would make 5.
	return each > 0 ? Truncate(std::ceil(each * float(count))) : 0;
}

int PropCatalogue::PropIsStack(int type, int ID) {
	int stacks = PropIsStack(type);
	// Only a riddle whose type does not stack is asked for its own row. A 1 or -1 of the type is
	// passed on unchanged.
	if (stacks != 0 || type != PropType::Riddle) return stacks;
	auto *riddle = riddle_def::Find(ID);
	return riddle && riddle->is_stack() == 1;
}

int PropCatalogue::PropIsStack(int type) {
	auto *row = item_type_def::Find(type);
	// Has three results: 1 stacks, 0 does not, -1 is an unknown type. As -1 counts as true in a
	// condition, callers have to compare with 1.
	return row ? row->is_stack() == 1 : -1;
}

std::shared_ptr<PropInfo> PropCatalogue::CreatProp(int type, int id, int num) {
	PropInfo prop{.ID = id, .Type = type, .Num = num};
	// Only equipment is checked against its table and given a durability. Other types are made
	// from any id and number, and their Durable keeps its default.
	if (type == PropType::Equipment && (RemakeMap::MapManager::OnMainIsland() || ADSuccedaneumPanel::Me)) {
		// Without a row there is no piece, so callers must be ready for null.
		if (!equipment_def::Get(id)) {
			Log::Error("物品数据出错，无法生成物品");
			return nullptr;
		}
		// Takes the durability with the player's bonuses as they are now; bonuses won later do not
		// change this piece.
		prop.Durable = PropModule::GetEquipAbrasion(id);
	}
	return std::make_shared<PropInfo>(prop);
}

Snares PropCatalogue::CreatSnares(int ID, int SceneID) {
	Snares snares;
	snares.ID = ID;
	snares.SceneID = SceneID;
	// The time is taken here, so the snare should be created when it is placed, not ahead of it.
	snares.PlaceTime = TimeFormat::GetNowSecondsTime();
	return snares;
}

void PropCatalogue::ShowPropInfo(int PType, int PID, int PNum) { PropInfoPanel::Show(PType, PID, PNum); }
