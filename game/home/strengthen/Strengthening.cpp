/*
 * Works out and carries out one step of strengthening in the same way for the hero, the home,
 * equipment and pets. Of copies the columns of the fitting table into a common shape and points at
 * the level, grade and fed count in the game's records, so a step changes those directly. NextStep
 * decides between a level and an advance, and costs, fodder and the next bonus follow from its
 * answer. TakeStep checks costs and feeding, pays, and only then raises the level or the grade.
 */
#include "game/home/strengthen/Strengthening.h"

#include "engine/base/Texts.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/strengthen/OutPutBuildModule.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/HeroInfo.h"
#include "tables/equipment_strengthen_def.h"
#include "tables/home_strengthen_def.h"
#include "tables/pet_strengthen_def.h"
#include "tables/role_def.h"

#include <algorithm>

namespace {

using Tables = Strengthening::Tables;

// Serves equipment, pets and the hero, whose columns share these names. The role's columns for the
// home are named otherwise and need HomeTablesOf.
template<class Row> std::optional<Tables> TablesOf(const Row *row) {
	if (!row) return {};
	return Tables{
	    row->strengthen_attribute_id(),
	    {row->strengthen_attribute_base_value1(), row->strengthen_attribute_base_value2(),
	     row->strengthen_attribute_base_value3()},
	    {row->strengthen_attribute_grade_value1(), row->strengthen_attribute_grade_value2(),
	     row->strengthen_attribute_grade_value3()},
	    {row->strengthen_material_type(),
	     row->strengthen_material_id(),
	     {row->strengthen_material_num1(), row->strengthen_material_num2(), row->strengthen_material_num3()}},
	    {row->strengthen_grade_material_type(),
	     row->strengthen_grade_material_id(),
	     {row->strengthen_grade_material_num1(), row->strengthen_grade_material_num2(),
	      row->strengthen_grade_material_num3()}},
	};
}

std::optional<Tables> HomeTablesOf(const CSV::role_def *row) {
	if (!row) return {};
	return Tables{
	    row->home_strengthen_attribute_id(),
	    {row->home_strengthen_attribute_base_value1(), row->home_strengthen_attribute_base_value2(),
	     row->home_strengthen_attribute_base_value3()},
	    {row->home_strengthen_attribute_grade_value1(), row->home_strengthen_attribute_grade_value2(),
	     row->home_strengthen_attribute_grade_value3()},
	    {row->home_strengthen_material_type(),
	     row->home_strengthen_material_id(),
	     {row->home_strengthen_material_num1(), row->home_strengthen_material_num2(),
	      row->home_strengthen_material_num3()}},
	    {row->home_strengthen_grade_material_type(),
	     row->home_strengthen_grade_material_id(),
	     {row->home_strengthen_grade_material_num1(), row->home_strengthen_grade_material_num2(),
	      row->home_strengthen_grade_material_num3()}},
	};
}

const CSV::role_def *Role() { return CSV::role_def::Get(PlayerData::GetHero()->ID); }

std::optional<Tables> TablesOf(int kind, int ID) {
	switch (kind) {
	case StrengthenKind::Equipment: return TablesOf(CSV::equipment_strengthen_def::Find(ID));
	case StrengthenKind::Pet: return TablesOf(CSV::pet_strengthen_def::Find(ID));
	case StrengthenKind::Home: return HomeTablesOf(Role());
	case Strengthening::OfHero: return TablesOf(Role());
	default: return {};
	}
}

/// What is left of a count when artifacts have taken off their pieces and their percent.
int Reduced(int kind, const Cost &cost) {
	using enum StrengthenWayEnum;
	auto way = kind == StrengthenKind::Equipment ? 装备强化
	           : kind == StrengthenKind::Pet     ? 伙伴强化
	           : kind == StrengthenKind::Home    ? 家园强化
	                                             : 主角强化;
	auto count = float(cost.count);
	// Both savings are capped so that they cannot push the count below 0. Pieces come off first,
	// then the percent of what is left, and the fraction is dropped: 10 with 3 pieces and 50
	// percent off is 0.5 * 7 = 3.5, so 3.
	float pieces = std::min(ArtifactModule::GetArtifactAddPara_28(way, cost.type, cost.id, 0), count);
	float percent = std::min(ArtifactModule::GetArtifactAddPara_28(way, cost.type, cost.id, 1), 100.0f);
	return Truncate((1 - percent / 100) * (count - pieces));
}

} // namespace

std::optional<Strengthening> Strengthening::Of(int kind, int ID) {
	auto tables = TablesOf(kind, ID);
	if (!tables) return {};
	Strengthening it(kind, ID, *tables);
	if (kind == OfHero) {
		// The hero's level and grade lie in his own record. His fed stays null, so Fed gives 0 and
		// Feed does nothing.
		it.level = &PlayerData::GetHero()->StrengthenLv;
		it.grade = &PlayerData::GetHero()->AdvancedLv;
		it.levelCap = Role()->strengthen_lv_max();
		it.gradeCap = Role()->strengthen_grade_max();
		return it;
	}
	// Tables were found, so the kind is one of the three that have records and the pointer is not
	// null.
	StrengthenAttrib &record = *StrengthenMoudle::GetStrengthenAttrib(kind, ID);
	it.level = &record.StrengthenLv;
	it.grade = &record.AdvancedLv;
	it.fed = &record.PutMaterialNum;
	it.levelCap = StrengthenMoudle::GetStrengthenLvMax(kind, ID);
	it.gradeCap = StrengthenMoudle::GetAdvancedLvMax(kind, ID);
	it.share = StrengthenMoudle::GetDamageShare(kind, ID);
	return it;
}

// Grade 0 reaches to 20 and grade 2 to 60, but with a level cap of 50 grade 2 ends at 50.
int Strengthening::TopOf(int grade) const { return std::min(LevelsOfGrade * (grade + 1), levelCap); }

// The level first limits the grade, then the grade limits the level, and the order matters. Level
// 45 with grade 5 becomes grade 2, since 45 / 20 is 2, and keeps its level; level 45 with grade 0
// drops to level 20.
void Strengthening::Repair() {
	constexpr int Highest = 1000000; // keeps the sums of a damaged save within an int
	*level = std::clamp(*level, 0, Highest);
	*grade = std::clamp(*grade, 0, *level / LevelsOfGrade);
	*level = std::min(*level, LevelsOfGrade * (*grade + 1));
	if (fed) *fed = std::max(*fed, 0);
}

/// Pets are done with their last advance, everything else with the last level after it.
Strengthening::Step Strengthening::NextStep() const {
	bool isLastGrade = *grade >= gradeCap;
	if (isLastGrade && (kind == StrengthenKind::Pet || *level >= TopOf(*grade))) return Step::None;
	// Level 40 at grade 1 asks for an advance, level 39 for another level. The test is for
	// equality, so it counts on a level that does not exceed its grade, as Repair leaves it.
	return *level == LevelsOfGrade * (*grade + 1) ? Step::Advance : Step::Strengthen;
}

float Strengthening::PlainBonus(int entry) const {
	// At level 0 the grade's part is left out as well.
	return *level < 1 ? 0 : tables.byLevel.At(entry, *level) + tables.byGrade.FromFirst(entry, *grade);
}

float Strengthening::Bonus(int entry) const { return PlainBonus(entry) * (1 + share); }

float Strengthening::NextBonus(int entry) const {
	bool isAdvance = NextStep() == Step::Advance;
	// Grades may be left although the level cap comes before the grade's last level; the bonus
	// then stays as it is.
	if (!isAdvance && *level >= levelCap) return Bonus(entry);
	float next = isAdvance ? tables.byLevel.At(entry, *level) + tables.byGrade.At(entry, *grade + 1)
	                       : tables.byLevel.At(entry, *level + 1) + tables.byGrade.FromFirst(entry, *grade);
	return next * (1 + share);
}

// Costs

Costs Strengthening::AllCosts() const {
	if (NextStep() == Step::None) return {};
	bool isAdvance = NextStep() == Step::Advance;
	const Tables::Materials &materials = isAdvance ? tables.ofGrade : tables.ofLevel;
	Costs costs;
	// Types, IDs and counts run side by side. The count is read at the present level or grade, not
	// at the one to be reached: going from level 5 to 6 costs what the curve gives for 5.
	for (int i = 0; i < materials.types.size(); i++)
		costs.push_back(
		    {materials.types[i], materials.ids[i], Truncate(materials.counts.At(i, isAdvance ? *grade : *level))});
	return costs;
}

// Only an advance asks for fodder, equipment for equipment and pets for pets. It is counted
// through Feed and kept out of the costs that TakeStep pays.
bool Strengthening::IsFodder(const Cost &cost) const {
	return NextStep() == Step::Advance && ((kind == StrengthenKind::Equipment && cost.type == PropType::Equipment) ||
	                                       (kind == StrengthenKind::Pet && cost.type == PropType::Pet));
}

Costs Strengthening::TableCosts() const {
	Costs costs = AllCosts();
	std::erase_if(costs, [this](const Cost &cost) { return IsFodder(cost); });
	return costs;
}

Costs Strengthening::StepCosts() const {
	// Fodder is already left out here, so the artifacts' savings do not lower it. Costs brought
	// below 1 are dropped.
	Costs costs = TableCosts();
	for (Cost &cost : costs) cost.count = Reduced(kind, cost);
	std::erase_if(costs, [](const Cost &cost) { return cost.count < 1; });
	return costs;
}

std::optional<Cost> Strengthening::Fodder() const {
	for (const Cost &cost : AllCosts())
		if (IsFodder(cost)) return cost;
	return {};
}

bool Strengthening::IsHungry() const { return Fodder() && Fed() < Fodder()->count; }

void Strengthening::Feed(int count) {
	if (fed) *fed += count;
}

// Steps

Strengthening::Outcome Strengthening::TakeStep(bool isMadeUpFor) {
	Step step = NextStep();
	// NextStep still says Strengthen when the level cap lies below the grade's last level, so the
	// cap is tested here too.
	if (step == Step::None || (step == Step::Strengthen && *level >= levelCap)) return Outcome::AtTop;
	Costs costs = StepCosts();
	// Nothing has been changed yet, so a refused step costs nothing. Missing fodder refuses it
	// even when the rest is made up for.
	if (IsHungry() || (!isMadeUpFor && !costs.AreMet())) return Outcome::Lacking;
	// An advance of equipment or pets only has to see what is no plain material.
	if (step == Step::Advance && (kind == StrengthenKind::Equipment || kind == StrengthenKind::Pet))
		std::erase_if(costs, [](const Cost &cost) { return cost.type != PropType::Material; });
	costs.Take();
	step == Step::Advance ? RaiseGrade() : RaiseLevel();
	// The kept step is used because the raise changes what NextStep would answer.
	return step == Step::Advance ? Outcome::Advanced : Outcome::Strengthened;
}

void Strengthening::RaiseLevel() {
	++*level;
	if (kind == OfHero) TaskbarModule::UpdateTaskbarState_Type233();
	if (kind == StrengthenKind::Pet) TaskbarModule::UpdateTaskbarState_Type237();
}

void Strengthening::RaiseGrade() {
	BuildGenerate::WithDurability([this] { ++*grade; });
	// Each advance is fed from nothing: pieces beyond what was asked are not carried over.
	if (fed) *fed = 0;
	// The row is that of the grade just reached, so this has to follow the raise.
	if (auto *home = kind == StrengthenKind::Home ? CSV::home_strengthen_def::Get(*grade) : nullptr)
		OutPutBuildModule::CreateOutputBuild(home->strengthen_unlock_function_id());
}
