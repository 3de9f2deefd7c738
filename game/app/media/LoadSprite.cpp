/*
 * Finds the picture for an item, usually from its type and id. GetMaterialSprite sends each type
 * to a getter, to an Art, which joins its folder with a name, or to a table row that holds the
 * picture's number. Two kinds of failure differ for callers: a missing row mostly gives null,
 * while a missing picture mostly gives a placeholder. Callers therefore have to be ready for null.
 * Only Getitem remembers what it found, in `items`.
 */
#include "game/app/media/LoadSprite.h"

#include "engine/base/Global.h"
#include "engine/draw/Pictures.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "game/app/Log.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "tables/armour_parts_def.h"
#include "tables/box_def.h"
#include "tables/decoration_def.h"
#include "tables/drug_def.h"
#include "tables/equipment_def.h"
#include "tables/food_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/forever_equipment_drop_def.h"
#include "tables/item_auxiliary_def.h"
#include "tables/partner_def.h"
#include "tables/partner_equipment_def.h"
#include "tables/pet_add_attribute.h"
#include "tables/pet_def.h"
#include "tables/riddle_def.h"
#include "tables/system_mall_diamond_def.h"
#include "tables/time_limited_items_def.h"

#include <algorithm>
#include <unordered_map>

namespace {

/// Items whose picture was found; they keep it even if their table changes.
Global<std::unordered_map<int, const Sprite *>> items;

/// The picture for which a row stands. A missing picture is logged under `told`.
const Sprite *Load(const std::string &path, const char *message, int told) {
	if (const Sprite *sprite = Pictures::Find(path)) return sprite;
	// A null message keeps a missing picture out of the log; the placeholder is returned either
	// way.
	if (message) Log::Error(message + AsText(told));
	return Pictures::Placeholder(path);
}

template<class Row> const Row *GetRow(int id, const char *message) {
	const Row *row = Row::Get(id);
	if (!row) Log::Error(message + AsText(id));
	return row;
}

const Sprite *ForeverEquipment(int id, int star) {
	// A star of -1 means that the id is a row of the drop table, which names the equipment and the
	// star it starts with.
	if (star == -1) {
		const auto *drop = CSV::forever_equipment_drop_def::Get(id);
		if (!drop) return nullptr;
		id = drop->name_id(), star = drop->initial_star();
	}
	const auto *equipment = CSV::forever_equipment_def::Get(id);
	// The star is an index from 0 into the list of pictures: star 2 needs at least three entries.
	// Outside the list there is no picture.
	if (!equipment || star < 0 || star >= equipment->res().size()) return nullptr;
	return LoadSprite::GetForeverEquipIcon(equipment->res()[star]);
}

/// Item types whose ids are rows of item_auxiliary_def.
constexpr int GeneralItems[] = {1, 2, 3, 4, 8, 9, 10, 207, 503, 504, 505, 509, 601, 603, 703, 801};

/// Item types whose ids are the names of their pictures.
constexpr struct {
	int type;
	// A reference, so the table holds no copies of the Arts and relies on them to live as long as
	// it does.
	const Art &art;
} ArtById[] = {
    {5, LoadSprite::GetSnaresIcon},
    {6, LoadSprite::GetOptional_box_def},
    {107, LoadSprite::GetTalismanImage},
    {108, LoadSprite::GetArcaneWeaponIcon},
    {300, LoadSprite::GetBuildIcon},
    {301, LoadSprite::GetBuildIcon},
    {302, LoadSprite::GetBuildIcon},
    {303, LoadSprite::GetBuildIcon},
    {304, LoadSprite::GetBuildIcon},
    {305, LoadSprite::GetBuildIcon},
    {400, LoadSprite::GetRoleFunction},
    {401, LoadSprite::GetRoleHeadSquare},
    {402, LoadSprite::GetTalent},
    {1402, LoadSprite::GetTalent},
    {404, LoadSprite::GetHeadFrame},
    {1404, LoadSprite::GetHeadFrame},
    {405, LoadSprite::GetHomeSkinIcon},
    {1405, LoadSprite::GetHomeSkinIcon},
    {406, LoadSprite::GetDeviceSkinIcon},
    {500, LoadSprite::GetLostLandExpIcon},
    {501, LoadSprite::GetArtifactIcon},
    {502, LoadSprite::GetArtifactChipIcon},
    {602, LoadSprite::GetHomePetStrenghItem},
    {701, LoadSprite::GetThreeConsumerFunctionBtnIcon},
};

/// The picture whose number stands in a column of the item's row.
template<class Row> const Sprite *ByRow(int id, const Art &art, int (Row::*number)() const) {
	// The column is given as a pointer to its getter, which lets one function serve many tables. A
	// missing row gives null and is not logged.
	const Row *row = Row::Get(id);
	return row ? art((row->*number)()) : nullptr;
}

} // namespace

Art::Name::Name(int number) : text(AsText(number)) {}

const Sprite *Art::operator()(const Name &name) const {
	std::string_view under = folder;
	// Folders under "Animation/" are complete as they stand, the others lie in "ImagePref/":
	// "Recommend" and 3 make "ImagePref/Recommend/3".
	std::string path = (under.starts_with("Animation/") ? "" : "ImagePref/") + std::string(under) + "/" + name.text;
	if (!name.text.empty())
		if (const Sprite *sprite = Pictures::Find(path)) return sprite;
	// Three cases: no message at all logs a text built from the folder, without its "Animation/"
	// of 10 characters; an empty message logs nothing; another one is logged with the name.
	if (!message)
		Log::Error(std::string(under.substr(under.starts_with("Animation/") ? 10 : 0)) + "未查找到图片" + name.text);
	else if (*message)
		Log::Error(message + name.text);
	// An empty name gives null even where the Art has a placeholder for missing pictures.
	return otherwise == None || name.text.empty() ? nullptr : Pictures::Placeholder(path);
}

const Sprite *LoadSprite::Getitem(int id) {
	constexpr int Traditional = 1; // "10225_1" bears the word of 10225 in that Chinese
	// Comes before the remembered pictures and is not stored among them: they are kept by id
	// alone, and a stored one would outlast a change of language.
	if (System().language == Traditional)
		if (const Sprite *written = Pictures::FindOwn(Format("ImagePref/item/{0}_1", id))) return written;
	if (auto found = items->find(id); found != items->end()) return found->second;
	if (!GetRow<CSV::item_auxiliary_def>(id, "item_auxiliary_def不存在当前ID")) return nullptr;
	std::string path = "ImagePref/item/" + AsText(id);
	// Only a picture that was found is remembered. A placeholder is not, so the next call looks
	// again.
	if (const Sprite *sprite = Pictures::Find(path)) return (*items)[id] = sprite;
	return Load(path, "item未查找到图片", id);
}

const Sprite *LoadSprite::Getfood(int id) {
	const auto *row = GetRow<CSV::food_def>(id, "food_def不存在当前ID");
	// The picture goes by res_id, not by the food's own id, so several rows can share one.
	return row ? Load("ImagePref/food/" + AsText(row->res_id()), "food未查找到图片", row->res_id()) : nullptr;
}

const Sprite *LoadSprite::Getdrug(int id) {
	const auto *row = CSV::drug_def::Get(id);
	return row ? Load("ImagePref/drug/" + AsText(row->res_id()), "drug未查找到图片", row->res_id()) : nullptr;
}

const Sprite *LoadSprite::Getequipment(int id) {
	const auto *row = GetRow<CSV::equipment_def>(id, "equipment_def不存在当前ID");
	return row ? GetequipmentByResId(row->equip_res()) : nullptr;
}

const Sprite *LoadSprite::GetRiddle(int id) {
	const auto *row = GetRow<CSV::riddle_def>(id, "riddle_def不存在当前ID");
	// The path uses res_id but the log names the riddle's id, which leads back to the row.
	return row ? Load("ImagePref/Riddle_def/" + AsText(row->res_id()), "Riddle_def未查找到图片", id) : nullptr;
}

const Sprite *LoadSprite::GetRiddlePic(int id) {
	const auto *row = GetRow<CSV::riddle_def>(id, "riddle_def不存在当前ID");
	return row ? Load("ImagePref/Riddle_Picture/" + AsText(row->res_id()), "RiddlePic未查找到图片", id) : nullptr;
}

// Quiet in both failures: a missing row gives null and a missing picture the placeholder, with
// nothing logged. GetSystemMallDiamondDefPic logs both.
const Sprite *LoadSprite::GetSystemMallDiamondDef(int id) {
	if (!CSV::system_mall_diamond_def::Find(id)) return nullptr;
	return Load("ImagePref/SystemMallDiamondDef/" + AsText(id), nullptr, id);
}

const Sprite *LoadSprite::GetSystemMallDiamondDefPic(int id) {
	if (!GetRow<CSV::system_mall_diamond_def>(id, "SystemMallDiamondDef")) return nullptr;
	return Load("ImagePref/SystemMallDiamondDef/Pic_" + AsText(id), "SystemMallDiamondDef未查找到图片", id);
}

// Takes the picture's name itself and reads no riddle row. Unlike the overload by id it gives
// null, not a placeholder, for a missing picture.
const Sprite *LoadSprite::GetRiddlePic(std::string_view name) {
	return Art("Riddle_Picture", "RiddlePic未查找到图片", None)(name);
}
const Sprite *LoadSprite::GetRecommendImage(int index) { return Art("Recommend", Silent)(index); }
const Sprite *LoadSprite::GetRecommendImage(std::string_view name) { return Art("RecommendImage", Silent, None)(name); }
const Sprite *LoadSprite::GetSalvageImage(int salvageID, int type) {
	// Salvage 12 of type 3 has the picture "12-3".
	return Art("SalvageImage", Silent)(AsText(salvageID) + "-" + AsText(type));
}

const Sprite *LoadSprite::GetRoleSkinIcon(int spriteID) {
	const HeroInfo *hero = PlayerData::GetHero();
	// Each hero has pictures of his own for a skin: skin 5 on hero 2 is "5-2". Without a hero the
	// second number is 0.
	std::string name = AsText(spriteID) + "-" + AsText(hero ? hero->ID : 0);
	return Load("ImagePref/RoleSkinIcon/" + name, "RoleSkinIcon未查找到图片", spriteID);
}

const Sprite *LoadSprite::GetMaterialSprite(int MaterialType, int MaterialID, int para) {
	int type = MaterialType, id = MaterialID;
	// Type 2000 shares the picture of 200, which no list or case below names, so both end at
	// GetOtherDrop(200).
	if (type == 2000) type = 200;
	// The lists are asked before the switch, so a type entered in one of them no longer reaches a
	// case of its own below.
	if (std::ranges::count(GeneralItems, type)) return Getitem(id);
	for (const auto &[code, art] : ArtById)
		if (code == type) return art(id);

	switch (type) {
	case 100: return Getfood(id);
	case 101: return Getdrug(id);
	// Equipment has a picture here only while the map type is 0; otherwise the result is null.
	case 102: return int(RemakeMap::MapManager::GetMapType()) == 0 ? Getequipment(id) : nullptr;
	case 103:
	case 409: return ByRow<CSV::pet_def>(id, GetUnitIcon, &CSV::pet_def::res_id);
	case 106: return GetRiddle(id);
	case 206:
		return ByRow<CSV::time_limited_items_def>(id, GetTime_limited_items_defRes,
		                                          &CSV::time_limited_items_def::res_id);
	case 403:
	case 1403: return GetRoleSkinIcon(id);
	case 407: {
		const auto *decoration = CSV::decoration_def::Get(id);
		return decoration ? GetMuseumIcon("Decoration_" + AsText(decoration->res_id())) : nullptr;
	}
	case 408: return GetMuseumIcon("Element_" + AsText(id));
	case 410: return GetMuseumIcon("PatternIcon_" + AsText(id));
	case 506: return ByRow<CSV::partner_def>(id, GetHandymanIcon, &CSV::partner_def::res_id);
	case 507: return ByRow<CSV::partner_equipment_def>(id, GetHandymanEquipIcon, &CSV::partner_equipment_def::res_id);
	case 508: return ByRow<CSV::box_def>(id, GetBoxDebris, &CSV::box_def::res_id);
	// The one type that uses `para`: it is the star, or -1 for a row of the drop table.
	case 604: return ForeverEquipment(id, para);
	case 700: return ByRow<CSV::armour_parts_def>(id, GetArmorComponents, &CSV::armour_parts_def::res);
	case 1030: {
		const auto *added = CSV::pet_add_attribute::Find(id);
		// The row names a pet, so the call is made once more as type 103 with that pet's id. That
		// case reads pet_def and goes no deeper.
		return added ? GetMaterialSprite(103, added->pet_id()) : nullptr;
	}
	// The picture depends on the type alone here; the id is not used.
	default: return GetOtherDrop(type); // currencies, points, records
	}
}
