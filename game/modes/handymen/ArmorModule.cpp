/*
 * Works out what the armour suit is worth from the parts in its places and the levels of those
 * places, and changes both. Nearly all numbers go through Sum, which adds up one attribute over a
 * form; hero bonuses, the score and the limits of the pit are built on it. The state lies in the
 * save's armorSystem, and wearing a part or correcting data also reaches into the mining state,
 * because hull and tank come from the suit. Tables count places from 1, the arrays from 0.
 */
#include "game/modes/handymen/ArmorModule.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/modes/handymen/armour/StrengthenCost.h"
#include "game/modes/handymen/mining/Drilling.h"
#include "game/modes/handymen/mining/MiningEvents.h"
#include "game/save/GameInfoData.h"
#include "tables/armour_attribute_def.h"
#include "tables/armour_parts_def.h"
#include "tables/armour_suit_def.h"
#include "tables/science_city_def.h"
#include "tables/science_city_project.h"

#include <algorithm>
#include <utility>

using CSV::armour_attribute_def;
using CSV::armour_parts_def;
using CSV::armour_suit_def;

namespace {

ArmorSystem &Armour() { return *GameInfoData::Me->armorSystem; }
const CSV::science_city_def *Settings() { return CSV::science_city_def::Get(1); }

bool IsPlace(int place) { return place >= 1 && place <= ArmorModule::Places; }

/// By how much a level multiplies what lies in its place, on top of 1.
float Growth(int level) {
	// With parameters 0.01, 0.05 and 0, level 10 gives 1 + 0.5 = 1.5, so a part with 100 counts as
	// 250. Without the settings row nothing is added. The level is widened before it is squared,
	// so that the product cannot overflow an int.
	auto *row = Settings();
	if (!row) return 0;
	return row->amplification_para1() * float(int64_t(level) * level) + row->amplification_para2() * float(level) +
	       float(row->amplification_para3());
}

/// How much of one attribute the parts of a form have.
int Sum(const std::array<int, ArmorModule::Places> &parts, int attribute) {
	// Added up as a fraction and cut only once at the end: two parts of 10.6 make 21, not 20.
	float sum = 0;
	for (int place = 0; place < ArmorModule::Places; place++) {
		auto *part = parts[place] ? armour_parts_def::Find(parts[place]) : nullptr;
		if (!part) continue;
		// The level belongs to the place, so every form uses the same one here.
		int level = Armour().EquipBoxLvList[place];
		CSV::Ints ids = part->armour_attribute_id(), amounts = part->armour_attribute_num();
		for (int i = 0; i < std::min(ids.size(), amounts.size()); i++)
			if (ids[i] == attribute) sum += level < 1 ? float(amounts[i]) : (Growth(level) + 1) * float(amounts[i]);
	}
	return Truncate(sum);
}

// Null for a form that has no entry, which the callers treat as a form without parts.
const std::array<int, ArmorModule::Places> *Worn(int form) { return Armour().EquipDic.Find(AsText(form)); }

/// A text for each, from the first on.
std::string OneOf(int first, int count, int number) {
	// Numbers count from 1, and one out of range gives an empty text: form 2 of the texts from
	// 2062 on is 2063.
	return number >= 1 && number <= count ? Word(first + number - 1) : "";
}

} // namespace

int ArmorModule::GetArmorAttrib(int form, int attribute) {
	auto *parts = Worn(form);
	return parts ? Sum(*parts, attribute) : 0;
}

int ArmorModule::GetArmorHeroAttrib(int AttribID) {
	float sum = 0;
	// Several armour attributes may feed the same hero attribute, so the whole table is gone
	// through. Only the suit, form 1, counts.
	for (const auto &row : armour_attribute_def::ms_table)
		if (row.role_attribute_id() == AttribID)
			sum += row.attribute_transform_rate() * float(GetArmorAttrib(Suit, row.id()));
	return Truncate(sum);
}

int ArmorModule::GetArmorScoring(int form) {
	float sum = 0;
	for (const auto &row : armour_attribute_def::ms_table)
		sum += row.score_transform_rate() * float(GetArmorAttrib(form, row.id()));
	return Truncate(sum);
}

int ArmorModule::GetArmorSuitID(int form) {
	auto *parts = Worn(form);
	int suit = 0;
	for (int place = 0; parts && place < Places; place++) {
		auto *part = (*parts)[place] ? armour_parts_def::Find((*parts)[place]) : nullptr;
		// An empty place, an unknown part, a part of no suit or one of another suit ends it: five
		// parts of suit 3 and one of suit 4 make none. The first part has nothing to agree with
		// yet.
		if (!part || !part->suit_id() || (suit && part->suit_id() != suit)) return 0;
		suit = part->suit_id();
	}
	return suit;
}

int ArmorModule::GetSuitEffect(int type) {
	int id = GetArmorSuitID(Suit), sum = 0;
	auto *suit = id ? armour_suit_def::Find(id) : nullptr;
	if (!suit || type < SoonerRepaired || type > SoonerGathered) return 0;
	for (int i = 0; i < std::min(suit->suit_effect_type().size(), suit->suit_effect_para1().size()); i++)
		if (suit->suit_effect_type()[i] == type) sum += suit->suit_effect_para1()[i];
	return sum;
}

int ArmorModule::GetPartStrengthMaxLimit(int place) {
	auto *row = Settings();
	// Research raises the limit place by place, on top of the cap that all places share.
	return (row ? row->level_cap() : 0) + ScienceCityModule::GetAdvanceGrowth(place);
}

float ArmorModule::GetStrengthPara(int place) {
	// Falls by one percent with each level: from level 30 to 31 it is 70. Strengthen rolls against
	// the same number, so the two must change together.
	return IsPlace(place) ? 100 - float(Armour().EquipBoxLvList[place - 1]) : 0;
}

int ArmorModule::GetStrengthGrowth(int level) { return Truncate(Growth(level) * 100); }

// The level is the one to be reached, not the present one.
Costs StrengthenCost(int level) {
	Costs costs;
	auto *row = Settings();
	for (int i = 0; row && i < row->materials_type().size(); i++) {
		// With 2, 3 and 5 as parameters, level 4 costs 32 + 12 + 5 = 49 of this material.
		float count = row->materials_para1()[i] * float(int64_t(level) * level) +
		              float(row->materials_para2()[i]) * float(level) + float(row->materials_para3()[i]);
		costs.push_back({row->materials_type()[i], row->materials_id()[i], Truncate(count)});
	}
	return costs;
}

bool ArmorModule::IsHaveArmorPair(int part) {
	// Parts lying in forms 2 to 4 are not looked at.
	auto *parts = Worn(Suit);
	return BackpackModule::GetPropNum(PropType::ArmourPart, part) > 0 ||
	       (parts && std::ranges::find(*parts, part) != parts->end());
}

bool ArmorModule::IsComplete() {
	auto *parts = Worn(Suit);
	return parts && std::ranges::find(*parts, 0) == parts->end();
}

// A reference into the save: writing through it changes what is worn, without the bag being
// touched.
std::array<int, ArmorModule::Places> &ArmorModule::PartsOf(int form) { return Armour().EquipDic[AsText(form)]; }

bool ArmorModule::Equip(int part) {
	auto *row = armour_parts_def::Get(part);
	// Everything that can refuse the part is asked before anything changes, so a false leaves bag
	// and suit as they were.
	if (!row || !IsPlace(row->part_type()) || BackpackModule::GetPropNum(PropType::ArmourPart, part) < 1) return false;
	Drilling::FinishRepair(); // the old suit may have been mended sooner than the new one would be
	MiningEvents::KeepDone();
	BackpackModule::DeleteProp(PropType::ArmourPart, part, 1);
	// Puts the new part in and takes the old one out in one step; 0 means that the place was empty
	// and nothing goes back to the bag.
	int old = std::exchange(PartsOf(row->form_type())[row->part_type() - 1], part);
	if (old > 0) DropModule::AddDropProp(PropType::ArmourPart, old, 1, DropPropWay::其他);
	return true;
}

int ArmorModule::Strengthen(int place) {
	enum : int { AtItsLimit = 753, Strengthened = 768, Failed = 2133 };
	if (!IsPlace(place)) return AtItsLimit;
	// A reference, so that raising it below writes straight into the save.
	int &level = Armour().EquipBoxLvList[place - 1];
	if (level >= GetPartStrengthMaxLimit(place)) return AtItsLimit;
	if (!StrengthenCost(level + 1).Pay()) return Costs::NotEnough;
	// At level 30 a roll of 70 or more fails. The materials are already paid by then, and the
	// level stays.
	if (100 - level <= Random::Range(0, 100)) return Failed;
	level++;
	return Strengthened;
}

void ArmorModule::ResetBaseArmor() {
	for (auto &project : GameInfoData::Me->technologySystem->ProjectsList) {
		if (ScienceCityModule::GetProjectLv(project->ID) <= 1) continue;
		// Goes through the rows of the same hundred before the present one: project 305 looks at
		// 301 to 304. The present row is left out.
		for (int id = project->ID / 100 * 100 + 1; id < project->ID; id++) {
			auto *row = CSV::science_city_project::Find(id);
			for (int i = 0; row && i < row->advance_award_type().size(); i++)
				if (int part = row->advance_award_para2()[i];
				    row->advance_award_para1()[i] == PropType::ArmourPart && !IsHaveArmorPair(part))
					DropModule::AddDropProp(PropType::ArmourPart, part, 1, DropPropWay::其他);
		}
	}
}

void ArmorModule::CorrectionData() {
	// Levels are capped first, because the hull and tank limits below are computed from them.
	for (int place = 1; place <= Places; place++) {
		int &level = Armour().EquipBoxLvList[place - 1];
		level = std::min(level, GetPartStrengthMaxLimit(place));
	}
	MiningSystem &mining = *GameInfoData::Me->miningSystem;
	// Whoever has not been to the pit yet gets his first filling there.
	if (mining.MaxHp == 0 || mining.MaxOil == 0) return void(mining.IsWorking = false);
	mining.MaxHp = GetArmorAttrib(Suit, Hull);
	// A hull of 500 under a new limit of 400 becomes 400, and one below zero becomes 0.
	mining.Hp = std::max(std::min(mining.Hp, mining.MaxHp), 0);
	mining.MaxOil = GetArmorAttrib(Suit, Tank);
	mining.Oil = std::max(mining.Oil, 0);
	Drilling::EmptyTank();
}

std::string ArmorModule::GetName() {
	enum : int { AsItCame = 7451 };
	// Compared with a freshly made ArmorSystem, so a name that was never changed is shown as a
	// text in the player's language.
	if (Armour().Name == ArmorSystem().Name) return Word(AsItCame);
	return Replace(Armour().Name, "<", "<\x01"); // which is not drawn: a name may look like a tag, and is none
}

std::string ArmorModule::GetArmorFormDesc(int form) { return OneOf(2062, Forms, form); }

std::string ArmorModule::GetArmorPairDesc(int place) { return OneOf(2022, Places, place); }

// SoonerGathered is the last type and so also the number of texts, 2215 to 2217. Only the first
// parameter is put into the text.
std::string ArmorModule::GetSuitEffectDesc(int type, int para1, int, int) {
	return Format(OneOf(2215, SoonerGathered, type), para1);
}

std::string ArmorModule::GetPartDesc(const armour_parts_def &part) {
	enum : int { OfSuit = 2055, SuitEffects = 2218 };
	std::string text;
	// Lists the amounts as the table has them, without the growth from the level of a place.
	for (int i = 0; i < std::min(part.armour_attribute_id().size(), part.armour_attribute_num().size()); i++)
		if (auto *attribute = armour_attribute_def::Find(part.armour_attribute_id()[i]))
			text += DescFormat::GetDesc(attribute->name()) + Word(Words::Colon) +
			        AsText(part.armour_attribute_num()[i]) + "\n";
	auto *suit = part.suit_id() ? armour_suit_def::Find(part.suit_id()) : nullptr;
	text += Word(OfSuit) + (suit ? DescFormat::GetDesc(suit->name()) : Word(Words::None));
	// A 0 as the first effect means that the suit has none, and the heading is left out as well.
	if (!suit || suit->suit_effect_type().empty() || suit->suit_effect_type()[0] == 0) return text;
	text += "\n\n" + Word(SuitEffects);
	// Each effect takes one value from each of the four lists, so the shortest one sets how many
	// can be told.
	int effects = std::min({suit->suit_effect_type().size(), suit->suit_effect_para1().size(),
	                        suit->suit_effect_para2().size(), suit->suit_effect_para3().size()});
	for (int i = 0; i < effects; i++)
		text += "\n" + GetSuitEffectDesc(suit->suit_effect_type()[i], suit->suit_effect_para1()[i],
		                                 suit->suit_effect_para2()[i], suit->suit_effect_para3()[i]);
	return text;
}
