/*
 * Keeps the player's one list of home buildings: creates records from rows of device_def, adds
 * those that fall due, drops surpassed ones, and works out durability and attributes. A record is
 * known by its row id, and an upgrade puts the next level's id into the same record, so pointers
 * to it stay good. BuildLvUp ties these together: it changes the building, brings in what depends
 * on it, tells the task bar and has an open home screen drawn anew.
 */
#include "game/home/buildings/BuildGenerate.h"

#include "engine/base/Texts.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "tables/device_def.h"
#include "tables/home_strengthen_def.h"

#include <algorithm>

using CSV::device_def;

namespace {

enum Joins { FromTheStart = 2, AfterAnother = 3 }; ///< disp_type
enum Comes { Unbuilt = 1, WithDependants = 2 };    ///< disp_type_para1
enum { FirstTypeName = 1933, DefenceWorkshopBuilt = 2279 };
constexpr int FirstDefenceWorkshop = 1003;
constexpr int StoredAttributes = 36;

Records<FunctionBuild> &Buildings() { return PlayerData::Me->FunctonBuildList; }

template<class Test> FunctionBuild *FindBuilding(Test test) {
	auto found = std::ranges::find_if(Buildings(), [&](auto &build) { return test(*build); });
	return found == Buildings().end() ? nullptr : found->get();
}

// A higher id of the same type answers for a lower one: if 1103 is of the type of 1003, having it
// counts as having 1003, so an upgraded building is not added again at its first level.
bool HasLevel(int BuildID, bool mustStand) {
	auto *row = device_def::Get(BuildID);
	return row && FindBuilding([&](const FunctionBuild &build) {
		       return build.Type == row->device_type() && build.ID >= BuildID && (build.IsBuild || !mustStand);
	       });
}

void Reveal(const device_def &row) {
	// The record goes into the list before its dependants are looked for. FunctionListIsHaveBuild
	// then sees it, which ends the recursion between this and FunctionBuildRelation even if rows
	// name each other.
	Buildings().push_back(BuildGenerate::CreateFunctionBuild(row.id()));
	if (row.disp_type_para1() == WithDependants) BuildGenerate::FunctionBuildRelation(row.id());
}

float Stored(const FunctionBuild &build, int AttribID) {
	// Attribute ids count from 1, slots from 0. An id outside the list, or a list from before the
	// attribute existed, gives 0.
	return AttribID >= 1 && AttribID <= int(build.AttribList.size()) ? ToFloat(build.AttribList[AttribID - 1]) : 0;
}

} // namespace

std::shared_ptr<FunctionBuild> BuildGenerate::CreateFunctionBuild(int BuildID) {
	auto *row = device_def::Get(BuildID);
	if (!row) return nullptr;
	auto build = std::make_shared<FunctionBuild>();
	build->ID = BuildID;
	build->Type = row->device_type();
	build->IsBuild = row->disp_type_para1() != Unbuilt;
	bool isCrystal = build->Type == DeviceType::Crystal;
	for (int id = 1; id <= StoredAttributes; id++)
		build->AttribList.push_back(isCrystal ? AsText(Hero::GetHeroAttrib(id, true)) : "0");
	// The crystal's durability is its health, which GetBuildAttrib reads from AttribList, so the
	// list must be filled first.
	build->Durable = isCrystal ? Truncate(GetBuildAttrib(build.get(), Attributes::Hp)) : GetBuildAbrasion(BuildID);
	return build;
}

void BuildGenerate::InitFunctionBuild() {
	for (const device_def &row : device_def::ms_table) {
		if (row.disp_type() != FromTheStart) continue;
		// Nothing is looked up before adding, so the list has to be empty beforehand or its
		// buildings would be doubled.
		Buildings().push_back(CreateFunctionBuild(row.id()));
		if (Buildings().back()->IsBuild) FunctionBuildRelation(row.id());
	}
}

void BuildGenerate::FunctionBuildRelation(int BuildID) {
	// Here the dependants must name exactly this id, whereas AddLeaveOutBuild also accepts a
	// higher level of the building they name.
	for (const device_def &row : device_def::ms_table)
		if (row.disp_type() == AfterAnother && row.disp_type_para2() == BuildID && !FunctionListIsHaveBuild(row.id()))
			Reveal(row);
}

void BuildGenerate::AddLeaveOutBuild() {
	// One without a row could never be used, and would keep a sound one of its type out.
	std::erase_if(Buildings(), [](auto &build) { return !device_def::Get(build->ID); });
	for (const device_def &row : device_def::ms_table) {
		// Rows above 1099 are later levels, which are reached by upgrading and not added on their
		// own.
		if (row.id() > LastOfFirstLevel || FunctionListIsHaveBuild(row.id())) continue;
		if (row.disp_type() == FromTheStart || (row.disp_type() == AfterAnother && IsHaveBuild(row.disp_type_para2())))
			Reveal(row);
	}
}

void BuildGenerate::DeleteRepeatBuild() {
	Records<FunctionBuild> &all = Buildings();
	for (auto at = all.begin(); at != all.end();) {
		// Of equal ids the earlier goes and the last stays: 1001, 1001 and 1101 of one type leave
		// 1101. The test compares addresses, as a record would otherwise surpass itself.
		bool isSurpassed = FindBuilding([&build = **at](const FunctionBuild &other) {
			return &other != &build && other.Type == build.Type && other.ID >= build.ID;
		});
		at = isSurpassed ? all.erase(at) : at + 1;
	}
}

bool BuildGenerate::FunctionListIsHaveBuild(int BuildID) { return HasLevel(BuildID, false); }
bool BuildGenerate::IsHaveBuild(int BuildID) { return HasLevel(BuildID, true); }

FunctionBuild *BuildGenerate::GetFunctionBuild(int BuildID) {
	return FindBuilding([=](const FunctionBuild &build) { return build.ID == BuildID; });
}

FunctionBuild *BuildGenerate::GetFunctionBuildByType(int BuildType) {
	return FindBuilding([=](const FunctionBuild &build) { return build.IsBuild && build.Type == BuildType; });
}

// The pointer is compared by address and not read through. The shared record stays alive for the
// holder even when DeleteRepeatBuild drops it from the list meanwhile.
std::shared_ptr<FunctionBuild> BuildGenerate::Hold(const FunctionBuild *build) {
	for (auto &listed : Buildings())
		if (listed.get() == build && device_def::Get(listed->ID)) return listed;
	return nullptr;
}

void BuildGenerate::BuildLvUp(FunctionBuild &build) {
	auto *row = device_def::Get(build.ID);
	if (!row) return;
	if (build.IsBuild) {
		// Without a row for the next level nothing changes at all, neither the list nor the tasks.
		if (!device_def::Get(row->upgrade_device_id())) return;
		WithDurability([&] { build.ID = row->upgrade_device_id(); });
	} else {
		FunctionBuildDevice(build);
		if (build.ID == FirstDefenceWorkshop) Toast(DefenceWorkshopBuilt);
	}
	// The id is copied because InitBuildList runs DeleteRepeatBuild, which may drop the record
	// behind build. Dependants are added before that redraw so that they appear in it.
	int reached = build.ID;
	FunctionBuildRelation(reached);
	TaskbarModule::UpdateTaskbarState_Type1(reached);
	if (HomeFunctionPanel::Me) HomeFunctionPanel::Me->InitBuildList();
	if (row->device_type() == DeviceType::DefenceWorkshop) PlayerData::Me->homeInvasion->TowerIsBuild = true;
}

void BuildGenerate::FunctionBuildDevice(FunctionBuild &build) { build.IsBuild = true; }

int BuildGenerate::GetBuildAbrasion(int DeviceID) {
	auto *row = device_def::Get(DeviceID);
	if (!row) return 0;
	int grade = StrengthenMoudle::GetBuildProtection();
	auto *home = grade > 0 ? CSV::home_strengthen_def::Get(grade) : nullptr;
	// The fraction is cut off: 101 at a factor of 1.5 gives 151. At grade 0, or without a row for
	// the grade, the base holds.
	return home ? Truncate(float(row->base_abrasion()) * home->strengthen_device_abrasion()) : row->base_abrasion();
}

// Capacities are paired with buildings by index, so the step must not remove or reorder any. Those
// it adds at the end are left as they are.
void BuildGenerate::WithDurability(const std::function<void()> &step) {
	std::vector<int> before;
	for (const auto &build : Buildings()) before.push_back(GetBuildAbrasion(build->ID));
	step();
	for (size_t i = 0; i < before.size(); i++) {
		FunctionBuild &build = *Buildings()[i];
		int capacity = GetBuildAbrasion(build.ID);
		if (build.Type == DeviceType::Crystal || capacity == before[i]) continue;
		// With 30 of 60 left and a new capacity of 90, the building gets 45. One that had no
		// capacity before counts as whole.
		float left = before[i] > 0 ? float(build.Durable) / float(before[i]) : 1;
		build.Durable = Truncate(left * float(capacity));
	}
}

float BuildGenerate::GetBuildAttrib(const FunctionBuild *build, int AttribID) {
	using namespace Attributes;
	auto *row = build ? device_def::Get(build->ID) : nullptr;
	if (!row) return 0;
	float value = Stored(*build, AttribID);
	// These three are taken as stored; a percentage on top would change the pace or the range.
	if (AttribID == AttackSpeed || AttribID == HomeAttack || AttribID == HomeVision) return value;
	// The bonuses are added to each other before multiplying: 200 with 0.5 and 0.25 gives 350.
	return value * (1 + row->device_para() + float(FileSaveData::Me->GProperty.functionAccess.CrystalPara));
}

void BuildGenerate::SetBuildAttrib(FunctionBuild *build, int AttribID) {
	if (!build || AttribID < 1 || AttribID > StoredAttributes) return;
	// Shorter lists are filled up with zeros, so that the slot written below exists.
	if (build->AttribList.size() < StoredAttributes) build->AttribList.resize(StoredAttributes, "0");
	float heros = Hero::GetHeroAttrib(AttribID, true);
	// Compared is the stored value without the bonuses of GetBuildAttrib, since those are put on
	// at each reading.
	if (heros > Stored(*build, AttribID)) build->AttribList[AttribID - 1] = AsText(heros);
}

void BuildGenerate::RetSetBuidAttrib(FunctionBuild *build) {
	for (int id = 1; id <= Attributes::HomeVision; id++) SetBuildAttrib(build, id);
}

std::string BuildGenerate::GetBuildTypeDesc(int Type) {
	// The names lie in a row: type 1 is word 1933, type 6 is 1938. The crystal and unknown types
	// get an empty text.
	return Type >= DeviceType::Bed && Type <= DeviceType::Workbench ? Word(FirstTypeName + Type - 1) : "";
}
