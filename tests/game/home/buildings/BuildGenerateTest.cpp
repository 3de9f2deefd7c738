/*
 * Tests the rules behind the home's buildings without opening their panels: which buildings enter
 * the save's list and when, what raising one does to its ID and durability, and how the crystal
 * and the defences derive their attributes. Each test replaces or changes table rows first, so
 * that the expected numbers follow from values in view, then calls BuildGenerate or
 * DefendBuildModule on the player's own records. The list is shared by all these calls, and its
 * order matters to the checks.
 */
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/units/Hero.h"
#include "tables/building_def.h"
#include "tables/device_def.h"
#include "tables/home_strengthen_def.h"
#include "tests/game/home/AtHome.h"

using testing::ElementsAre;

namespace {

class BuildGenerateTest : public AtHome {
protected:
	// The list of the running save itself, not a copy, so clearing or shortening it here is seen
	// by BuildGenerate.
	static Records<FunctionBuild> &List() { return PlayerData::Me->FunctonBuildList; }
	static std::vector<int> Ids() {
		std::vector<int> ids;
		for (auto &build : List()) ids.push_back(build->ID);
		return ids;
	}
};

TEST_F(BuildGenerateTest, BuildingsBringTheirDependants) {
	// disp_type_para2 names the building that must be there first, which makes a chain from 1000
	// to 1105.
	OnlyRows devices(CSV::device_def::ms_table, R"([
		{"id": 1000, "device_type": 1, "disp_type": 2},
		{"id": 1001, "device_type": 2, "disp_type": 3, "disp_type_para1": 2, "disp_type_para2": 1000},
		{"id": 1002, "device_type": 3, "disp_type": 3, "disp_type_para1": 1, "disp_type_para2": 1001},
		{"id": 1004, "device_type": 5, "disp_type": 3, "disp_type_para1": 1, "disp_type_para2": 1002},
		{"id": 1105, "device_type": 6, "disp_type": 3, "disp_type_para2": 1004}])");
	List().clear();
	BuildGenerate::InitFunctionBuild();
	EXPECT_THAT(Ids(), ElementsAre(1000, 1001, 1002));
	BuildGenerate::AddLeaveOutBuild();
	EXPECT_THAT(Ids(), ElementsAre(1000, 1001, 1002)) << "the last one is only a site";
	// Looking up by ID also finds a mere site, while looking up by type wants a building that
	// stands.
	EXPECT_TRUE(BuildGenerate::GetFunctionBuild(1002));
	EXPECT_FALSE(BuildGenerate::GetFunctionBuildByType(3));

	// Building 1002 brings 1004 at once, without a separate call.
	BuildGenerate::BuildLvUp(*List()[2]);
	EXPECT_THAT(Ids(), ElementsAre(1000, 1001, 1002, 1004));
	// Drops 1004 again to show that AddLeaveOutBuild makes up for what is missing from the list.
	List().pop_back();
	BuildGenerate::AddLeaveOutBuild();
	BuildGenerate::FunctionBuildDevice(*List()[3]);
	BuildGenerate::AddLeaveOutBuild();
	EXPECT_THAT(Ids(), ElementsAre(1000, 1001, 1002, 1004)) << "higher levels are never added";
}

TEST_F(BuildGenerateTest, OnlyTheHighestOfATypeStays) {
	List().clear();
	// 1000 and 1100 are two levels of one type, the hundreds giving the level. Of equals the one
	// added last survives, which the pointer comparison below proves, and the rest keep their
	// order.
	for (int id : {1000, 1100, 1004, 1100}) List().push_back(BuildGenerate::CreateFunctionBuild(id));
	auto last = List().back();
	BuildGenerate::DeleteRepeatBuild();
	EXPECT_THAT(Ids(), ElementsAre(1004, 1100));
	EXPECT_EQ(List().back(), last);
}

TEST_F(BuildGenerateTest, DurabilityFollowsLevelAndHomeGrade) {
	ChangedRows devices(CSV::device_def::ms_table,
	                    R"([{"id": 1003, "base_abrasion": 100}, {"id": 1103, "base_abrasion": 150}])");
	ChangedRows grades(CSV::home_strengthen_def::ms_table, R"([{"id": 2, "strengthen_device_abrasion": 1.5}])");
	FunctionBuild &workshop = Building(DeviceType::DefenceWorkshop);
	workshop.Durable = 50;
	// The first call only turns the site into a building: ID and durability stay as they are, but
	// TowerIsBuild is set.
	BuildGenerate::BuildLvUp(workshop);
	EXPECT_EQ(std::pair(workshop.ID, workshop.Durable), std::pair(1003, 50));
	EXPECT_TRUE(PlayerData::Me->homeInvasion->TowerIsBuild);
	BuildGenerate::BuildLvUp(workshop);
	// Raising keeps the share of wear, not the number: 50 of 100 becomes 75 of 150.
	EXPECT_EQ(std::pair(workshop.ID, workshop.Durable), std::pair(1103, 75));
	// A building of a higher level counts as having the lower ones, but not the other way round.
	EXPECT_TRUE(BuildGenerate::IsHaveBuild(1003));
	EXPECT_FALSE(BuildGenerate::IsHaveBuild(1203));
	StrengthenMoudle::GetStrengthenAttrib(StrengthenKind::Home, 1)->AdvancedLv = 2;
	// The home's second grade multiplies the base value: 150 * 1.5 = 225.
	EXPECT_EQ(BuildGenerate::GetBuildAbrasion(1103), 225);
}

TEST_F(BuildGenerateTest, TheCrystalKeepsTheHerosBest) {
	ChangedRows devices(CSV::device_def::ms_table, R"([{"id": 1006, "device_para": 0.5}])");
	Rights().CrystalPara = 0.25;
	FunctionBuild &crystal = Building(DeviceType::Crystal);
	// Attribute n is kept as text at index n - 1, so this is attribute 4 and the next line
	// attribute 14.
	crystal.AttribList[3] = "100";
	crystal.AttribList[13] = "1.2";
	EXPECT_EQ(BuildGenerate::GetBuildAttrib(&crystal, 14), 1.2f);
	Hero::ChangeAttrib(4, 1);
	// The hero is still below the stored 100, so that best stays and is raised by both shares: 100
	// * (1 + 0.5 + 0.25) = 175. Attribute 14 above is passed on without them.
	EXPECT_EQ(BuildGenerate::GetBuildAttrib(&crystal, 4), 175);
	// ChangeAttrib takes a difference, hence the subtraction to arrive at 200. That is a new best,
	// and 200 * 1.75 = 350.
	Hero::ChangeAttrib(4, 200 - Hero::GetHeroAttrib(4));
	EXPECT_EQ(BuildGenerate::GetBuildAttrib(&crystal, 4), 350);
}

TEST_F(BuildGenerateTest, DefencesGrowWithTheHomesGrade) {
	ChangedRows towers(CSV::building_def::ms_table, R"([{"id": 2200, "hp": 500, "strengthen_attribute_id": [1],
		"strengthen_attribute_grade_value1": [2], "strengthen_attribute_grade_value2": [10], "strengthen_attribute_grade_value3": [5]}])");
	EXPECT_EQ(DefendBuildModule::GetDefendBuildAttrib(2200, 1), 500);
	StrengthenMoudle::GetStrengthenAttrib(StrengthenKind::Home, 1)->AdvancedLv = 3;
	// The three values are the factors of a square, a linear and a constant part: 2 * 9 + 10 * 3 +
	// 5 = 53 on top of 500 at grade 3.
	EXPECT_EQ(DefendBuildModule::GetDefendBuildAttrib(2200, 1), 553);
	// An attribute the row does not list comes out as 0.
	EXPECT_EQ(DefendBuildModule::GetDefendBuildAttrib(2200, 36), 0);
}

} // namespace
