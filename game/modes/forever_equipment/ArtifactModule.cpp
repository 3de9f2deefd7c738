/*
 * Works out what the player's artifacts give and takes them from shards to their last star. The
 * two GetArtifactAddPara functions pick the matching effects, add Growth and multiply by TimesOf,
 * which asks the effect's condition. NextStep tells what an artifact can do next, StepCosts and
 * GetNeedCommonChipsNum price it, TakeStep pays and carries it out, and IsShowRedPoint tells
 * whether it can be paid. The artifacts live in the bag of PlayerData::Me, which must be there
 * before any of them is looked up.
 */
#include "game/modes/forever_equipment/ArtifactModule.h"

#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/modes/forever_equipment/GrowthCurve.h"
#include "game/modes/lost_land/RewardEventCondition.h"
#include "game/save/PlayerData.h"
#include "tables/artifact_def.h"
#include "tables/item_id_redefine_def.h"

#include <algorithm>
#include <optional>

static RecordMap<ArtifactInfo> &Artifacts() { return PlayerData::Me->artifactBag->ArtifactDic; }

// Effects

namespace {

enum ArtifactEffects { HerdSize = 23, CheaperStrengthening = 28 };

// An effect beyond the end of the list has condition 0, which is none.
int TermOf(const CSV::artifact_def &row, int effect) {
	return effect < row.term_ids().size() ? row.term_ids()[effect] : 0;
}

/// These conditions look at numbers that artifacts raise. While one of them is being asked, no effect that has one
/// counts: it would ask itself without end.
class Asking {
public:
	static bool Loops(int term) {
		constexpr int HeroAttribute = 1, EquipmentAttribute = 2, ResourceLimit = 10;
		return term == HeroAttribute || term == EquipmentAttribute || term == ResourceLimit;
	}
	static bool IsHeldBack(int term) { return *now && Loops(term); }

	// TimesOf turns away a second looping condition before it gets here, so two firsts are never
	// nested and the destructor can simply clear the flag. Other conditions leave it untouched.
	explicit Asking(int term) : isFirst(Loops(term)) {
		if (isFirst) now = true;
	}
	~Asking() {
		if (isFirst) now = false;
	}
	Asking(const Asking &) = delete;
	Asking &operator=(const Asking &) = delete;

private:
	static inline Global<bool> now;
	bool isFirst;
};

/// How often the effect counts as things are: once for one without a condition, at most effect_max times. Nothing where
/// its condition does not let it work.
std::optional<float> TimesOf(const CSV::artifact_def &row, int effect) {
	int term = TermOf(row, effect);
	// effect_max is not applied on this path; for HerdSize, GetArtifactAddPara does it.
	if (!term) return 1;
	if (Asking::IsHeldBack(term)) return {};
	// Must live to the end of the function, because both calls below may look at numbers that
	// artifacts raise.
	Asking asking(term);
	int para1 = row.term_paras1()[effect], para2 = row.term_paras2()[effect], para3 = row.term_paras3()[effect];
	if (!ArtifactModule::ConditionIsEnough(term, para1, para2, para3)) return {};
	// A measure of 25 with para3 10 counts twice, or 1.5 times if effect_max is 1.5.
	return std::min(row.effect_max()[effect], float(ArtifactModule::GetConditionPara(term, para1, para2, para3)));
}

// An item_id of -1 takes in each id of its type. A group that is not in the table holds nothing.
bool IsInGroup(int group, int type, int id) {
	auto *row = CSV::item_id_redefine_def::Find(group);
	for (int i = 0; row && i < row->item_type().size(); i++)
		if (row->item_type()[i] == type && (row->item_id()[i] == id || row->item_id()[i] == -1)) return true;
	return false;
}

} // namespace

// Level and stars have a curve each, and the two are added. Both are handed in, so the result need
// not be for an artifact as it is now.
float ArtifactModule::Growth(const CSV::artifact_def &row, int effect, int lv, int stars) {
	return GrowthCurve(lv, row.effect_lv_paras1()[effect], row.effect_lv_paras2()[effect],
	                   row.effect_lv_paras3()[effect]) +
	       GrowthCurve(stars, row.effect_grade_paras1()[effect], row.effect_grade_paras2()[effect],
	                   row.effect_grade_paras3()[effect]);
}

float ArtifactModule::GetArtifactAddPara(int effectType, int para1, int para2, int isPercent) {
	float sum = 0;
	for (auto &[key, artifact] : Artifacts()) {
		auto *row = CSV::artifact_def::Find(artifact->ID);
		if (!row) continue;
		CommonEffectModule::ForEffects(*row, {effectType, isPercent, para1, para2}, [&](int i, float value) {
			auto times = TimesOf(*row, i);
			if (!times) return;
			value += Growth(*row, i, artifact->Lv, artifact->AdvanceLv);
			// Where there is a condition, effect_max limits the times. For herd size without one
			// it limits the value: 7 with a maximum of 5 adds 5.
			if (!TermOf(*row, i) && effectType == HerdSize) value = std::min(value, row->effect_max()[i]);
			sum += value * *times;
		});
	}
	return sum;
}

// One owned effect of this type with a condition outside the list makes the answer false. If no
// owned artifact has such an effect, it is true.
bool ArtifactModule::IsSteady(int effectType) {
	constexpr int OfArtifacts[] = {0, 6, 7, 8, 9, 12}; // conditions; 0 is none
	return std::ranges::none_of(Artifacts(), [=](auto &entry) {
		auto *row = CSV::artifact_def::Find(entry.second->ID);
		for (int i = 0; row && i < row->effect_ids().size(); i++)
			if (row->effect_ids()[i] == effectType && !std::ranges::count(OfArtifacts, TermOf(*row, i))) return true;
		return false;
	});
}

float ArtifactModule::GetArtifactAddPara_28(StrengthenWayEnum way, int type, int ID, int isPercent) {
	float saved = 0;
	for (auto &[key, artifact] : Artifacts()) {
		auto *row = CSV::artifact_def::Find(artifact->ID);
		for (int i = 0; row && i < row->effect_ids().size(); i++) {
			// For this effect the first parameter is the way of strengthening and the second a
			// group in item_id_redefine_def; the third is the value before growth.
			if (row->effect_ids()[i] != CheaperStrengthening || row->is_percent()[i] != isPercent ||
			    Truncate(row->effect_paras1()[i]) != int(way) ||
			    !IsInGroup(Truncate(row->effect_paras2()[i]), type, ID))
				continue;
			auto times = TimesOf(*row, i);
			if (!times) continue;
			float value = row->effect_paras3()[i] + Growth(*row, i, artifact->Lv, artifact->AdvanceLv);
			// The limit holds for the sum so far, not for this effect alone: 0.25 saved and 0.125
			// more with a maximum of 0.3 give 0.3.
			saved = std::min(saved + value * *times, row->effect_max()[i]);
		}
	}
	return std::max(saved, 0.0f);
}

// Type 2 asks whether para1 is the smaller, so 3 and 5 give true. A type other than 1, 2 or 3
// gives false.
bool ArtifactModule::ComparisonDate(int para1, int para2, int type) {
	enum { Equal = 1, Smaller, Larger };
	return type == Equal ? para1 == para2 : type == Smaller ? para1 < para2 : type == Larger && para1 > para2;
}

// The next step

std::shared_ptr<ArtifactInfo> ArtifactModule::Owned(int ArtifactID) {
	// Hands out the saved artifact itself, not a copy, and TakeStep raises its level through it.
	// Null means that the player does not own it.
	auto *artifact = Artifacts().Find(AsText(ArtifactID));
	return artifact ? *artifact : nullptr;
}

// Levels and stars take turns: without a star the level rises to 10, then 进阶 is due, and one star
// opens the levels up to 20. At strengthen_lv_max only stars are left.
ArtifactModule::Step ArtifactModule::NextStep(const CSV::artifact_def &row) {
	constexpr int LevelsAStar = 10;
	auto artifact = Owned(row.id());
	if (!artifact) return 合成;
	if (artifact->Lv < row.strengthen_lv_max())
		return artifact->Lv < LevelsAStar * (artifact->AdvanceLv + 1) ? 升级 : 进阶;
	return artifact->AdvanceLv < row.strengthen_grade_max() ? 进阶 : 达到上限;
}

Costs ArtifactModule::StepCosts(const CSV::artifact_def &row) {
	Costs costs;
	// Each material follows its own curve over the present level or stars. Entries of type 0 are
	// left out, and a curve below zero costs 0.
	auto add = [&costs](int step, CSV::Ints types, CSV::Ints ids, CSV::Floats a, CSV::Floats b, CSV::Floats c) {
		for (int i = 0; i < types.size(); i++)
			if (types[i])
				costs.push_back({types[i], ids[i], std::max(Truncate(GrowthCurve(step, a[i], b[i], c[i])), 0)});
	};
	auto artifact = Owned(row.id());
	switch (NextStep(row)) {
	case 合成: costs.push_back({PropType::ArtifactShard, row.id(), row.fragment_num()}); break;
	case 升级:
		add(artifact->Lv, row.lv_material_types(), row.lv_material_ids(), row.lv_material_paras1(),
		    row.lv_material_paras2(), row.lv_material_paras3());
		break;
	case 进阶:
		add(artifact->AdvanceLv, row.grade_material_types(), row.grade_material_ids(), row.grade_material_paras1(),
		    row.grade_material_paras2(), row.grade_material_paras3());
		// The entry goes by the stars held now, so the first star takes entry 0.
		costs.push_back({PropType::ArtifactShard, row.id(), row.grade_material_chip()[artifact->AdvanceLv]});
		break;
	case 达到上限: break;
	}
	return costs;
}

int ArtifactModule::GetNeedCommonChipsNum(const CSV::artifact_def &row) {
	constexpr int FirstStar = 3; ///< from which on a star takes them
	auto artifact = Owned(row.id());
	// With 3 stars, on the way to the fourth, this is entry 0, and with 5 stars entry 2. An
	// artifact not owned gets -1 and needs none.
	int entry = artifact ? artifact->AdvanceLv - FirstStar : -1;
	bool needs = NextStep(row) == 进阶 && entry >= 0 && entry < row.grade_material_chip_current().size();
	return needs ? row.grade_material_chip_current()[entry] : 0;
}

// The shards in common are chosen by the caller. They must be of artifacts of the same colour and
// add up to exactly the number needed, so the list has to be empty where none are.
bool ArtifactModule::TakeStep(const CSV::artifact_def &row, const Costs &common) {
	Step step = NextStep(row);
	int chips = 0;
	for (const Cost &cost : common) {
		auto *other = cost.type == PropType::ArtifactShard ? CSV::artifact_def::Find(cost.id) : nullptr;
		if (!other || other->color() != row.color() || cost.count < 1) return false;
		chips = NumFormat::Sum(chips, cost.count);
	}
	if (step == 达到上限 || chips != GetNeedCommonChipsNum(row)) return false;
	Costs costs = StepCosts(row);
	// Both parts go into a single payment, as two could take the first and then fail at the
	// second.
	costs.insert(costs.end(), common.begin(), common.end());
	if (!costs.Pay()) return false;
	// A new artifact starts at level 0 without stars, under its id as text, which is the key that
	// Owned looks for.
	if (step == 合成)
		Artifacts()[AsText(row.id())] =
		    std::make_shared<ArtifactInfo>(ArtifactInfo{.ID = row.id(), .type = row.type(), .Num = 1});
	else
		(step == 升级 ? Owned(row.id())->Lv : Owned(row.id())->AdvanceLv)++;
	return true;
}

bool ArtifactModule::IsShowRedPoint(int ArtifactID) {
	auto *row = CSV::artifact_def::Find(ArtifactID);
	if (!row || NextStep(*row) == 达到上限) return false;
	Costs costs = StepCosts(*row);
	if (!costs.AreMet()) return false;
	int need = GetNeedCommonChipsNum(*row);
	if (need < 1) return true;
	// The artifact's own shards count as common ones too, but not those that the step itself
	// takes. With 30 of its own, 20 of them taken, and 15 others of its colour, 25 are held. Owned
	// cannot be null here, since need is above 0 only for an owned artifact.
	int64_t held = -row->grade_material_chip()[Owned(ArtifactID)->AdvanceLv];
	for (auto &[key, count] : PlayerData::Me->artifactBag->ArtifactShardsDic)
		if (auto *other = CSV::artifact_def::Find(ToInt(key)); other && other->color() == row->color()) held += count;
	return held >= need;
}

bool ArtifactModule::IsShowMainPanlRedPoint() {
	return std::ranges::any_of(CSV::artifact_def::ms_table, [](const CSV::artifact_def &row) {
		// Artifacts that are displayed only once owned do not light the main point.
		return row.only_disaplay_if_own() == 0 && IsShowRedPoint(row.id());
	});
}

// What others count

bool ArtifactModule::IsGetAllArtifact() {
	return std::ranges::all_of(CSV::artifact_def::ms_table,
	                           [](const CSV::artifact_def &row) { return row.is_display() != 1 || Owned(row.id()); });
}

bool ArtifactModule::AllArtifactIsLvMax() {
	return std::ranges::all_of(CSV::artifact_def::ms_table, [](const CSV::artifact_def &row) {
		auto artifact = Owned(row.id());
		// Goes by stars alone; Lv is not looked at.
		return row.is_display() != 1 || (artifact && artifact->AdvanceLv >= row.strengthen_grade_max());
	});
}

int ArtifactModule::GetArtifactStarByID(int ArtifactID) {
	auto artifact = Owned(ArtifactID);
	return artifact ? artifact->AdvanceLv : 0;
}

int ArtifactModule::GetArtifactMaxStar() {
	int most = 0;
	for (auto &[id, artifact] : Artifacts()) most = std::max(most, artifact->AdvanceLv);
	return most;
}

// The sum of all stars, where GetArtifactMaxStar takes the highest: artifacts with 2, 3 and 5 give
// 10 here and 5 there.
int ArtifactModule::GetArtifactStart() {
	int stars = 0;
	for (auto &[id, artifact] : Artifacts()) stars = NumFormat::Sum(stars, artifact->AdvanceLv);
	return stars;
}

int ArtifactModule::GetColorArtifact(int color) {
	return int(std::ranges::count_if(Artifacts(), [color](auto &entry) {
		auto *row = CSV::artifact_def::Find(entry.second->ID);
		return row && row->color() == color;
	}));
}

// Only the listed conditions can fail here. The others pass, and GetConditionPara may still make
// them count 0 times.
bool ArtifactModule::ConditionIsEnough(int ConditionID, int Para1, int Para2, int Para3) {
	constexpr int Gates[] = {1, 2, 11, 12, 14};
	return std::ranges::find(Gates, ConditionID) == std::end(Gates) ||
	       RewardEventCondition::GetConditionState(ConditionID, Para1, Para2, Para3);
}

// Conditions that are not counted give 1. The rest give whole multiples of Para3, so 25 with Para3
// 10 is 2. A Para3 of 0 gives 0 instead of a division by zero, except for BossWins, where the bare
// count stands.
int ArtifactModule::GetConditionPara(int ConditionID, int Para1, int Para2, int Para3) {
	constexpr int BossWins = 13;
	constexpr int Counted[] = {3, 4, 5, 6, 7, 8, 9, 10, BossWins, 24};
	if (std::ranges::find(Counted, ConditionID) == std::end(Counted)) return 1;
	auto count = int64_t(RewardEventCondition::Measure(ConditionID, Para1, Para2).value_or(0));
	if (ConditionID == BossWins && Para3 < 1) return NumFormat::Count(count);
	return Para3 ? NumFormat::Count(count / Para3) : 0;
}
