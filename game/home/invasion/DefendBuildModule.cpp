/*
 * Works out what defence buildings can do and moves them between backpack and grid. Attributes are
 * computed from the table row, the home's grade and the common effects whenever they are asked
 * for, but Hp and MaxHp are stored in each building, so ResetBuildHp has to carry a raised limit
 * over. Placing, recycling and repairing work on the one list that Defences() returns. Recycle and
 * Demolish report to InvasionRebuild, from which Place takes the PlaceTime.
 */
#include "game/home/invasion/DefendBuildModule.h"

#include "engine/base/Texts.h"
#include "game/fight/engine/skills/Effects.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/rules/HomeObstacles.h"
#include "game/home/invasion/rules/InvasionRebuild.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/strengthen/Curves.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/save/PlayerData.h"
#include "game/save/Records.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "tables/building_def.h"

#include <algorithm>

using namespace InvasionRecords;

namespace {

enum Effects { AttributeOfType = 17, LongerRest, LongerHold, ExplosionRange, AttributeOfBuilding, StrongerFrost };
/// `effect_ids` of a building
enum Abilities { Detects = 1, Freezes, Shackles, Explodes };

// A ruin, with Hp 0, is not damaged in this sense, so the functions that repair all pass over it.
bool IsDamaged(const std::shared_ptr<DefenseBuild> &build) { return build->Hp > 0 && build->Hp < build->MaxHp; }

void FreeCells(const DefenseBuild &build) {
	if (HomeObstacles::Me) HomeObstacles::Me->ChangeDefendBuildObstacles(build);
}

} // namespace

float DefendBuildModule::GetDefendBuildAttrib(int BuildID, int AttribID) {
	auto *row = CSV::building_def::Get(BuildID);
	if (!row) return 0;
	auto both = [&](auto effect) {
		return effect(AttributeOfType, row->building_type(), AttribID) + effect(AttributeOfBuilding, BuildID, AttribID);
	};
	float own = Attributes::Column(*row, AttribID) + GetHomeAdvanceAttrib(BuildID, AttribID);
	// Flat bonuses come before the share: an own value of 100 with 20 added and a share of 0.5
	// gives (100 + 20) * 1.5 = 180.
	return (own + both(CommonEffectModule::GetAllEffectAddNum)) * (1 + both(CommonEffectModule::GetAllEffectAddPara));
}

float DefendBuildModule::GetHomeAdvanceAttrib(int BuildID, int AttribID) {
	auto *row = CSV::building_def::Get(BuildID);
	if (!row) return 0;
	Curves byGrade{row->strengthen_attribute_grade_value1(), row->strengthen_attribute_grade_value2(),
	               row->strengthen_attribute_grade_value3()};
	// The index of the first match also picks the curve among the grade values. An attribute that
	// is not listed gains nothing.
	for (int i = 0; i < row->strengthen_attribute_id().size(); i++)
		if (row->strengthen_attribute_id()[i] == AttribID)
			return byGrade.FromFirst(i, StrengthenMoudle::GetBuildProtection());
	return 0;
}

int DefendBuildModule::GetBuildNum(int mapID, int buildID) {
	auto *builds = PlayerData::Me->DefenseBuildDic.Find(AsText(mapID));
	if (!builds) return 0;
	return int(std::ranges::count(*builds, buildID, [](auto &build) { return build->ID; }));
}

int DefendBuildModule::TypeOf(int BuildID) {
	auto *row = CSV::building_def::Find(BuildID);
	return row ? row->building_type() : 0;
}

void DefendBuildModule::InitDefendBuff(DefenseBuild &build) {
	auto *row = CSV::building_def::Get(build.ID);
	auto added = [&](int effect) { return CommonEffectModule::GetAllEffectAddNum(effect, build.ID, 0); };
	// Starting from a default DefendBuff also clears the times of the last freeze and shackle, and
	// leaves a building without a row with no abilities.
	DefendBuff &can = build.defendBuff = {};
	// The three parameter columns are read at the index of the effect, so each must be at least as
	// long as effect_ids.
	for (int i = 0; row && i < row->effect_ids().size(); i++) {
		float strength = row->effect_paras1()[i], hold = row->effect_paras2()[i] + added(LongerHold),
		      rest = row->effect_paras3()[i] + added(LongerRest);
		switch (row->effect_ids()[i]) {
		case Detects:
			can.IsDetect = true;
			can.DetectPara = strength;
			break;
		case Freezes:
			can.IsCanFreezing = true;
			// The bonus only strengthens an existing frost; a strength of 0 stays 0.
			can.Freezing = strength > 0 ? strength + added(StrongerFrost) : 0;
			can.FreezingTime = hold;
			can.FreezingCDTime = rest;
			break;
		case Shackles:
			can.IsCanManacle = true;
			can.ManacleTarget = strength;
			can.ManacleTime = hold;
			can.ManacleCDTime = rest;
			break;
		case Explodes:
			can.IsCanExplosion = true;
			can.ExplosionRange = strength + added(ExplosionRange);
			break;
		}
	}
}

// On the chosen map

std::shared_ptr<DefenseBuild> DefendBuildModule::Create(int BuildID, int x, int y) {
	auto *row = CSV::building_def::Get(BuildID);
	if (!row) return {};
	int life = Truncate(GetDefendBuildAttrib(BuildID, Attributes::Hp));
	// Type holds the item type, not the building type: a Tower, 3, is stored as 302. Add therefore
	// looks the building type up by ID.
	return std::make_shared<DefenseBuild>(DefenseBuild{.ID = BuildID,
	                                                   .Type = BuildingType::ItemType(row->building_type()),
	                                                   .Hp = life,
	                                                   .MaxHp = life,
	                                                   .x = x,
	                                                   .y = y});
}

void DefendBuildModule::Add(const std::shared_ptr<DefenseBuild> &build) {
	auto &builds = Defences();
	// What can be walked over goes to the front and the rest to the end, so additions keep the
	// ground buildings ahead of doors, walls and towers.
	builds.insert(BuildingType::LiesOnGround(TypeOf(build->ID)) ? builds.begin() : builds.end(), build);
}

bool DefendBuildModule::Place(int BuildID, int x, int y) {
	auto build = Create(BuildID, x, y);
	// The building is created before the payment, so an id without a row costs nothing.
	if (!build || !Costs{{build->Type, BuildID, 1}}.Pay()) return false;
	build->PlaceTime = InvasionRebuild::GetOldPlaceTimes(x, y, BuildID);
	Add(build);
	TaskbarModule::UpdateTaskbarState_Type70(BuildID, Invasion().MapID);
	return true;
}

void DefendBuildModule::Recycle(std::shared_ptr<DefenseBuild> build) {
	// A building that is no longer in the list ends here; otherwise a second call would put a
	// second item into the backpack. The pointer is taken by value, so the building outlives its
	// removal and can still be read below.
	if (std::erase(Defences(), build) == 0) return;
	BackpackModule::PutInBackpack(PropModule::CreatProp(build->Type, build->ID, 1));
	FreeCells(*build);
	InvasionRebuild::NoteAsGone(*build);
}

void DefendBuildModule::RecyclingAllBuild() {
	// Walks a copy of the list, because Recycle erases from the real one.
	for (const auto &build : Records<DefenseBuild>(Defences()))
		if (build->Hp == build->MaxHp) Recycle(build);
}

float DefendBuildModule::DestroyGold(const DefenseBuild &build) {
	auto *row = CSV::building_def::Get(build.ID);
	return row ? std::max(LifeShare(build), 0.0f) * float(row->destroy_to_gold()) : 0;
}

int DefendBuildModule::Demolish(DefenseBuild &build) {
	// The gold depends on the life that is left, so it is worked out before Hp is cleared.
	int gold = Truncate(DestroyGold(build));
	build.Hp = 0;
	Hero::ChangeGold(gold);
	TaskbarModule::UpdateTaskbarState_Type222();
	TaskbarModule::UpdateTaskbarState_Type223(PropType::Gold, gold);
	FreeCells(build);
	InvasionRebuild::NoteAsGone(build);
	// Comes last because the list may hold the last owner of the building; the reference must not
	// be used after this.
	std::erase_if(Defences(), [&](auto &other) { return other.get() == &build; });
	return gold;
}

void DefendBuildModule::ResetBuildHp() {
	for (const auto &build : Defences()) {
		int life = Truncate(GetDefendBuildAttrib(build->ID, Attributes::Hp));
		if (build->MaxHp >= life) continue;
		// Keeps the share of life, taken under the old limit: 50 of 100 becomes 60 of 120. A limit
		// that has fallen is not followed.
		build->Hp = Truncate(LifeShare(*build) * float(life));
		build->MaxHp = life;
	}
}

int DefendBuildModule::GetRepairNeedGold(const DefenseBuild &build) {
	auto *row = CSV::building_def::Get(build.ID);
	if (!row || build.Hp >= build.MaxHp) return 0;
	// The price follows the missing life but is at least 1: a share of 0.999 at a full price of
	// 100 truncates to 0 and still costs 1.
	return std::max(Truncate((1 - LifeShare(build)) * float(row->repair_to_gold())), 1);
}

int DefendBuildModule::GetRepairAllBuildNeedGold() {
	int gold = 0;
	for (const auto &build : Defences())
		if (IsDamaged(build)) gold += GetRepairNeedGold(*build);
	return gold;
}

bool DefendBuildModule::IsHaveRepairBuild() { return std::ranges::any_of(Defences(), IsDamaged); }

void DefendBuildModule::RepairAllBuild() {
	// Takes no gold. GetRepairAllBuildNeedGold returns 0 afterwards, so the price has to be read
	// before.
	for (const auto &build : Defences())
		if (IsDamaged(build)) build->Hp = build->MaxHp;
}
