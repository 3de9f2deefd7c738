/*
 * Works out what the next step and the repair of a building cost, and carries them out on the
 * record it is given. The step, its price and the test for the top rest on the same lookup of the
 * next row, so they agree on what comes next. Payment is the last condition tested, so a step
 * refused for another reason costs nothing.
 */
#include "game/home/buildings/BuildingWork.h"

#include "engine/base/Texts.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/units/Attributes.h"
#include "tables/device_def.h"

using CSV::device_def;

/// The row that its next step leads to; null at the top.
static const device_def *NextRow(const FunctionBuild &build) {
	auto *row = device_def::Get(build.ID);
	// An unbuilt one leads to its own row, so building it costs what that row lists; a standing
	// one leads to the row in upgrade_device_id, where 0 or less ends the chain.
	if (!row || !build.IsBuild) return row;
	return row->upgrade_device_id() > 0 ? device_def::Get(row->upgrade_device_id()) : nullptr;
}

bool BuildingWork::IsAtTop(const FunctionBuild &build) { return !NextRow(build); }

Costs BuildingWork::StepCosts(const FunctionBuild &build) {
	auto *next = NextRow(build);
	if (!next) return {};
	return Costs::Of(next->upgrade_material_type(), next->upgrade_material_id(), next->upgrade_material_num());
}

bool BuildingWork::TakeStep(FunctionBuild &build) {
	if (IsAtTop(build) || !StepCosts(build).Pay()) return false;
	BuildGenerate::BuildLvUp(build);
	return true;
}

float BuildingWork::Capacity(const FunctionBuild &build) {
	return build.Type == DeviceType::Crystal ? BuildGenerate::GetBuildAttrib(&build, Attributes::Hp)
	                                         : float(BuildGenerate::GetBuildAbrasion(build.ID));
}

float BuildingWork::Condition(const FunctionBuild &build) {
	int capacity = Truncate(Capacity(build));
	// A capacity of 0 counts as whole, which also keeps the division from having 0 below the line.
	return capacity > 0 ? float(build.Durable) / float(capacity) : 1;
}

bool BuildingWork::NeedsRepair(const FunctionBuild &build) {
	return build.Durable < BuildGenerate::GetBuildAbrasion(build.ID);
}

Costs BuildingWork::RepairCosts(const FunctionBuild &build) {
	auto *row = device_def::Get(build.ID);
	if (!row) return {};
	Costs costs = Costs::Of(row->repair_material_type(), row->repair_material_id(), row->repair_material_num());
	// With half of the durability left the factor is 1.5, so a count of 5 becomes 7.5 and then 7.
	// A condition above 2 would turn it negative, hence the floor of 0.
	for (Cost &cost : costs) cost.count = std::max(0, Truncate((2 - Condition(build)) * float(cost.count)));
	return costs;
}

bool BuildingWork::Repair(FunctionBuild &build) {
	if (build.Type == DeviceType::Crystal || !NeedsRepair(build) || !RepairCosts(build).Pay()) return false;
	Restore(build);
	return true;
}

void BuildingWork::Restore(FunctionBuild &build) {
	build.Durable = BuildGenerate::GetBuildAbrasion(build.ID);
	if (HomeFunctionPanel::Me) HomeFunctionPanel::Me->InitBuildList();
}
