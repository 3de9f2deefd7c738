#include "game/pets/PetAttributes.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/AttributeBonus.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/modes/museum/Museum.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tables/animal_attack_items.h"
#include "tables/pet_awake_def.h"
#include "tables/pet_def.h"
#include "tables/pet_star_strengthen_def.h"
#include "tables/pet_strengthen2_def.h"
#include "tables/pet_strengthen_def.h"
#include "tables/role_attribute_def.h"

#include <algorithm>
#include <cmath>

using namespace Attributes;

static constexpr int TargetPets = 2; // whom a bonus is for: 1 the hero, 2 pets

// What a pet brings along

float PetAttributes::GetTabAttrib(int petID, int AttribID) {
	auto *kind = CSV::pet_def::Find(petID);
	if (!kind) return 0;
	return AttribID == GroupVision ? float(kind->group_attack_vision()) : Column(*kind, AttribID);
}

/// Whether the attribute grows with the pet. An attack that its species does not have never does.
static bool IsFighting(int id, float base) {
	return id == Hp || IsDefence(id) || id == AttackSpeed || (IsAttack(id) && base > 0);
}

/// The growth value; that of the species where the pet has none yet.
static float GrowthOf(Pet &pet) {
	float growth = ToFloat(pet.StarGrowVauleString);
	if (growth != 0) return growth;
	auto *kind = CSV::pet_def::Find(pet.ID);
	if (!kind) return 0;
	pet.StarGrowVauleString = AsText(kind->grow_value());
	return kind->grow_value();
}

/// The factor of the star level; that of the species where the pet has none yet.
static float StarValueOf(Pet &pet) {
	if (pet.StarLv == 0)
		if (auto *kind = CSV::pet_def::Find(pet.ID)) pet.StarLv = kind->star_level();
	auto *star = pet.StarLv ? CSV::pet_star_strengthen_def::Find(pet.StarLv) : nullptr;
	return star ? star->star_level_value() : 1;
}

/// What a strengthen level adds to an attribute in one of the three bands.
static float PerLevel(int id, int band) {
	auto *row = CSV::pet_strengthen2_def::Find(band);
	if (!row) return 0;
	if (id == Hp) return row->strengthen_value_para2();
	if (IsAttack(id)) return row->strengthen_value_para();
	return IsDefence(id) ? row->strengthen_value_para1() : row->strengthen_value_para6();
}

float PetAttributes::GePetStarStrengthenAttrib(int AttribID, int lv) {
	if (lv <= 50) return float(lv) * PerLevel(AttribID, 1);
	float first = 50 * PerLevel(AttribID, 1), second = PerLevel(AttribID, 2);
	if (lv <= 120) return first + float(lv - 50) * second;
	// Breaking through counts the second band as if it had begun at level 0.
	return first + 120 * second + float(lv - 120) * PerLevel(AttribID, 3);
}

float PetAttributes::GetPetAwakenAttribNum(int AttribID, const Pet &pet, int awakeLv, int starStrengthenLV) {
	auto *kind = CSV::pet_def::Find(pet.ID);
	if (!kind) return 0;
	int level = std::min(awakeLv, 5);
	float base = GetTabAttrib(pet.ID, AttribID);
	if (IsFighting(AttribID, base)) {
		auto *row = CSV::pet_awake_def::Find(level);
		float share = row ? row->awake_para() : 0;
		float trained = starStrengthenLV > 50 ? PerLevel(AttribID, 2) * float(starStrengthenLV - 50) * share : 0;
		return base * share + trained;
	}
	bool isReach = AttribID == GroupVision ? kind->type() != 2 : AttribID == HomeVision && kind->type() != 1;
	float reach = 0;
	for (int step = 0; isReach && step < level; step++)
		if (auto *row = CSV::pet_awake_def::Find(step))
			for (int i = 0; i < row->awake_effect_type().size(); i++)
				if (row->awake_effect_type()[i] == 2) reach += float(row->awake_effect_para()[i]);
	return reach;
}

// What the player adds

/// Whether what raises `raised` raises that attribute of a species. What raises all attacks raises the one that it has:
/// against armour a little of another kind does nothing.
static bool Raises(int raised, int id, const CSV::pet_def &kind) {
	return raised == id || (raised == AllAttacks && id == FirstAttack + kind.atk_type() - 1);
}

/// What the line of a species in the strengthen room adds, by three columns of numbers, at the level that its record
/// says: a × level² + b × level + c.
static float OfLine(int id, int petID, int StrengthenAttrib::*level, CSV::Floats (CSV::pet_strengthen_def::*a)() const,
                    CSV::Floats (CSV::pet_strengthen_def::*b)() const,
                    CSV::Floats (CSV::pet_strengthen_def::*c)() const) {
	auto *kind = CSV::pet_def::Find(petID);
	auto *line = kind ? CSV::pet_strengthen_def::Find(kind->strengthen_id()) : nullptr;
	if (!line) return 0;
	CSV::Ints raised = line->strengthen_attribute_id();
	auto entry = std::ranges::find_if(raised, [&](int each) { return Raises(each, id, *kind); });
	auto at = int(std::distance(raised.begin(), entry));
	if (at == raised.size()) return 0;
	auto n = float(StrengthenMoudle::GetStrengthenAttrib(2, line->id())->*level);
	return n > 0 ? n * n * (line->*a)()[at] + (line->*b)()[at] * n + (line->*c)()[at] : 0;
}

float PetAttributes::GePetStrengthenAttrib(int AttribID, int petID) {
	using Line = CSV::pet_strengthen_def;
	return OfLine(AttribID, petID, &StrengthenAttrib::StrengthenLv, &Line::strengthen_attribute_base_value1,
	              &Line::strengthen_attribute_base_value2, &Line::strengthen_attribute_base_value3);
}

float PetAttributes::GetPetAdvanceAttrib(int AttribID, int petID) {
	using Line = CSV::pet_strengthen_def;
	return OfLine(AttribID, petID, &StrengthenAttrib::AdvancedLv, &Line::strengthen_attribute_grade_value1,
	              &Line::strengthen_attribute_grade_value2, &Line::strengthen_attribute_grade_value3);
}

float PetAttributes::GetPetDamageAttrib(int AttribID, int petID) {
	auto *kind = CSV::pet_def::Find(petID);
	return kind ? StrengthenMoudle::GetDamageShare(StrengthenKind::Pet, kind->strengthen_id()) : 0;
}

static float OfStrengthenRoom(int id, int petID) {
	float added = PetData::GePetStrengthenAttrib(id, petID) + PetData::GetPetAdvanceAttrib(id, petID);
	return added != 0 ? added * (1 + PetData::GetPetDamageAttrib(id, petID)) : 0;
}

/// Calls with each effect of the strengthen items that the pet was given: the item's row, the effect's place in it, and
/// how many there were.
template<class Do> static void ForItemEffects(const Pet &pet, int effect, Do &&act) {
	for (const auto &[item, count] : pet.UseStrengthenPropDic)
		if (auto *row = CSV::animal_attack_items::Find(ToInt(item)))
			for (int i = 0; i < row->effect_ids().size(); i++)
				if (row->effect_ids()[i] == effect) act(*row, i, float(count));
}

float PetAttributes::GetStrengthenPropAddAttrib(const Pet &pet, int AttribID, int TargetType) {
	auto *kind = CSV::pet_def::Find(pet.ID);
	if (!kind) return 0;
	float added = 0;
	ForItemEffects(pet, 1, [&](const CSV::animal_attack_items &item, int i, float count) {
		if (int(item.effect_paras1()[i]) == TargetType && Raises(int(item.effect_paras2()[i]), AttribID, *kind))
			added += item.effect_paras3()[i] * count;
	});
	return added;
}

namespace {

/// What the things that the player owns add to one attribute of a pet.
struct Possessions {
	float shown, flat, share;

	Possessions(const Pet &pet, int id) {
		auto *kind = CSV::pet_def::Find(pet.ID);
		AttributeBonus bonus = AttributeBonus::ForPets(kind ? kind->type() : 0, id);
		shown = bonus.shown;
		flat = PetData::GetStrengthenPropAddAttrib(pet, id, TargetPets) + bonus.effects + bonus.pieces;
		share = bonus.share;
	}
};

}

/// The flags of the museum and, if asked for, the buffs of the day come on top of everything.
static float WithFlagsAndBuffs(float value, int id, bool IsAddDailyBuff) {
	using Museum::Museum;
	value = (value + float(Museum::GetFlagAttribute(TargetPets, id))) *
	        (1 + Museum::GetFlagAttributePercent(TargetPets, id));
	if (!IsAddDailyBuff) return value;
	auto &buffs = *DailyBuff::DailyBuffModule::Instance;
	return (value + float(buffs.GetBuffEffect(id, TargetPets, 0))) *
	       (1 + float(buffs.GetBuffEffect(id, TargetPets, 1)) / 100);
}

// The attribute

/// A table value as it has grown.
static float Grown(int id, float base, float growth, float star, int level) {
	if (id == AttackSpeed) return base + PetData::GePetStarStrengthenAttrib(id, level);
	if (!IsFighting(id, base)) return base;
	return base * growth * star + growth * star * PetData::GePetStarStrengthenAttrib(id, level);
}

namespace {

/// How far a pet has grown, or would have.
struct Growth {
	float value, star; ///< the factors of its growth and of its stars
	int level, awakening;
};

/// Whether what the player owns adds only whole numbers.
enum class Lent { Whole, Exactly };

}

static float ValueOf(const Pet &pet, const Growth &growth, int id, Lent lent, bool IsAddDailyBuff) {
	float value = Grown(id, PetData::GetTabAttrib(pet.ID, id), growth.value, growth.star, growth.level);
	value += PetData::GetPetAwakenAttribNum(id, pet, growth.awakening, growth.level);
	value += OfStrengthenRoom(id, pet.ID);
	Possessions owned(pet, id);
	if (lent == Lent::Whole) {
		value += std::trunc(owned.shown + owned.flat * (1 + owned.share));
	} else {
		value += owned.shown;
		value += owned.flat * (1 + owned.share);
	}
	return WithFlagsAndBuffs(value, id, IsAddDailyBuff);
}

static Lent WaysOf(int petID, int id) {
	return IsFighting(id, PetData::GetTabAttrib(petID, id)) ? Lent::Whole : Lent::Exactly;
}

static float WithArtifact(int id, float value) {
	// Looking it up would take longer than all the rest.
	for (auto &[key, artifact] : PlayerData::Me->artifactBag->ArtifactDic)
		if (key == "20002") value *= 2;
	return Bounded(id, value);
}

static Growth GrowthNow(Pet &pet) { return {GrowthOf(pet), StarValueOf(pet), pet.StarStrengthenLV, pet.awakenLv}; }

float PetAttributes::GetFightBaseAttrib(Pet &pet, int AttribID, bool IsAddDailyBuff) {
	if (PlayerData::GetHero()->MoveState.MapID == 100002) return GetTabAttrib(pet.ID, AttribID);
	return Bounded(AttribID, ValueOf(pet, GrowthNow(pet), AttribID, Lent::Whole, IsAddDailyBuff));
}

/// By the same rules as the value itself, or a level would bring less or more than was promised.
float PetAttributes::GetNextLvFightBaseAttrib(Pet &pet, int StrengthLv, int StarLv, float StarGrowVaule, int awakeLV,
                                              int AttribID, bool IsAddDailyBuff) {
	auto *star = CSV::pet_star_strengthen_def::Find(StarLv);
	Growth then{StarGrowVaule, star ? star->star_level_value() : 1, StrengthLv, awakeLV};
	return WithArtifact(AttribID, ValueOf(pet, then, AttribID, WaysOf(pet.ID, AttribID), IsAddDailyBuff));
}

float PetAttributes::GetBaseAttrib(Pet &pet, int AttribID, bool IsAddDailyBuff) {
	Lent lent = WaysOf(pet.ID, AttribID);
	return WithArtifact(AttribID, lent == Lent::Whole ? GetFightBaseAttrib(pet, AttribID, IsAddDailyBuff)
	                                                  : ValueOf(pet, GrowthNow(pet), AttribID, lent, IsAddDailyBuff));
}

float PetAttributes::GetBookBaseAttrib(Pet &pet, int AttribID) {
	float growth = GrowthOf(pet), star = StarValueOf(pet);
	return Grown(AttribID, GetTabAttrib(pet.ID, AttribID), growth, star, pet.StarStrengthenLV);
}

// Values besides the attributes

int PetAttributes::GetPetWeight(Pet &p) { return GetPetWeight(p, p.StarStrengthenLV); }

int PetAttributes::GetPetWeight(Pet &p, int Lv) {
	auto *kind = CSV::pet_def::Find(p.ID);
	auto *first = CSV::pet_strengthen2_def::Find(1), *second = CSV::pet_strengthen2_def::Find(2);
	if (!kind || !first || !second) return 0;
	auto *awake = CSV::pet_awake_def::Find(p.awakenLv);
	float share = awake ? awake->awake_para() : 1, carry = float(kind->carry());
	float trained = second->strengthen_value_para7() * float(std::max(Lv - 50, 0));
	float all = first->strengthen_value_para7() * float(std::min(Lv, 50)) + carry + trained;
	return Truncate(StarValueOf(p) * GrowthOf(p) * all + share * (trained + carry));
}

int PetAttributes::GetPetGroupAttackVision(const Pet &pet) {
	auto *kind = CSV::pet_def::Find(pet.ID);
	auto *bounds = CSV::role_attribute_def::Find(GroupVision);
	if (!kind || !bounds) return 0;
	return std::min(kind->group_attack_vision() + pet.awakenLv, Truncate(bounds->attribute_max()));
}

int PetAttributes::GetPetPatrolRange(const Pet &pet) {
	auto *kind = CSV::pet_def::Find(pet.ID);
	if (!kind || kind->home_patrol_range() < 1) return kind ? kind->home_patrol_range() : 0;
	float range = CommonEffectModule::GetAllEffectAddNum(14, 0, 0) + float(kind->home_patrol_range()) +
	              GetStrengthenPropAddRange(pet);
	return Truncate(range * (1 + CommonEffectModule::GetAllEffectAddPara(14, 0, 0)));
}

float PetAttributes::GetStrengthenPropAddRange(const Pet &pet) {
	float added = 0;
	ForItemEffects(pet, 14, [&](const CSV::animal_attack_items &item, int i, float count) {
		added += item.effect_paras3()[i] * count;
	});
	return added;
}

std::vector<std::string> PetAttributes::GetGetStrengthenPropAddDesc(const Pet &pet, int propID, int useNum) {
	std::vector<std::string> lines;
	auto *item = CSV::animal_attack_items::Find(propID);
	for (int i = 0; item && i < item->effect_ids().size(); i++) {
		int effect = item->effect_ids()[i];
		if (effect != 1 && effect != 14) continue;
		std::string name;
		if (effect == 14)
			name = DescFormat::GetWorldStockDesc(1796);
		else if (auto *attribute = CSV::role_attribute_def::Find(int(item->effect_paras2()[i])))
			name = DescFormat::GetDesc(attribute->attribute_name());
		lines.push_back(Format("{0} + {1}", name, Truncate(item->effect_paras3()[i] * float(useNum))));
	}
	return lines;
}
