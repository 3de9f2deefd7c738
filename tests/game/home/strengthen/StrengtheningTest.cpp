#include "game/home/strengthen/Strengthening.h"
#include "game/home/strengthen/OutPutBuildModule.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/items/EquipRules.h"
#include "game/items/PropModule.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/PetData.h"
#include "tables/equipment_def.h"
#include "tables/equipment_strengthen_def.h"
#include "tables/home_strengthen_function_def.h"
#include "tables/maintask_def.h"
#include "tables/pet_def.h"
#include "tables/pet_strengthen_def.h"
#include "tables/role_def.h"
#include "tests/game/home/AtHome.h"

using Step = Strengthening::Step;
using Outcome = Strengthening::Outcome;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class StrengtheningTest : public AtHome {
protected:
	static Strengthening At(int kind, int level, int grade) {
		StrengthenAttrib &record = *StrengthenMoudle::GetStrengthenAttrib(kind, 1);
		record.StrengthenLv = level;
		record.AdvancedLv = grade;
		return *Strengthening::Of(kind, 1);
	}
	/// Takes every step, each for exactly what it shows, and expects to arrive at both caps.
	static void RaiseToTheTop(int kind, int id) {
		SCOPED_TRACE(Format("kind {0}, line {1}", kind, id));
		Strengthening it = *Strengthening::Of(kind, id);
		while (it.NextStep() != Step::None) {
			EmptyBag();
			Costs costs = it.StepCosts();
			ASSERT_EQ(it.TakeStep(), Outcome::Lacking);
			for (auto [type, item, count] : costs)
				if (kind != StrengthenKind::Home)
					ASSERT_GT(PropModule::GetEquivalenceDiamond(type, item, count), 0) << item;
			Give(costs);
			if (it.IsHungry()) {
				ASSERT_EQ(it.TakeStep(true), Outcome::Lacking) << "diamonds feed nobody";
				it.Feed(it.Fodder()->count);
			}
			ASSERT_THAT(it.TakeStep(), testing::AnyOf(Outcome::Strengthened, Outcome::Advanced));
			ASSERT_THAT(Owned(), IsEmpty());
			ASSERT_EQ(it.Fed(), 0);
		}
		EXPECT_EQ(std::pair(it.Level(), it.Grade()), std::pair(it.LevelCap(), it.GradeCap()));
		EXPECT_EQ(it.TakeStep(true), Outcome::AtTop);
	}
};

TEST_F(StrengtheningTest, EveryLineEndsAtItsCapsAlsoAfterTheyWereRaised) {
	for (int bought : {0, 2}) {
		Rights().AddEquipType_1_AdvanceLimit = Rights().AddPetType_1_AdvanceLimit = bought;
		Rights().AddEquipType_1_LvLimit = Rights().AddPetType_1_LvLimit = 20 * bought;
		for (const auto &row : CSV::equipment_strengthen_def::ms_table)
			RaiseToTheTop(StrengthenKind::Equipment, row.id());
		for (const auto &row : CSV::pet_strengthen_def::ms_table) RaiseToTheTop(StrengthenKind::Pet, row.id());
	}
	EXPECT_EQ(Strengthening::Of(StrengthenKind::Pet, 1)->Level(), 140);

	Rights() = {};
	StrengthenMoudle::CorrectStrengthenAndAdvanced(StrengthenKind::Pet);
	EXPECT_EQ(Strengthening::Of(StrengthenKind::Pet, 1)->Level(), 100);
	EXPECT_EQ(Strengthening::Of(StrengthenKind::Pet, 1)->Grade(), 5);
}

TEST_F(StrengtheningTest, EveryRoleAndItsHomeEndAtTheirCaps) {
	for (const auto &role : CSV::role_def::ms_table) {
		TheHero().ID = role.id();
		TheHero().StrengthenLv = TheHero().AdvancedLv = 0;
		*PlayerData::Me->GStregthen = {};
		RaiseToTheTop(Strengthening::OfHero, 1);
		RaiseToTheTop(StrengthenKind::Home, 1);
		for (const auto &row : CSV::home_strengthen_function_def::ms_table) {
			ASSERT_TRUE(OutPutBuildModule::Find(row.id())) << row.id();
			EXPECT_FALSE(OutPutBuildModule::Products(*OutPutBuildModule::Find(row.id())).empty()) << row.id();
		}
	}
}

TEST_F(StrengtheningTest, LevelAndGradeAreBroughtTogether) {
	struct {
		int level, grade, soundLevel, soundGrade;
		Step next;
	} cases[] = {{25, 2, 25, 1, Step::Strengthen},
	             {45, 1, 40, 1, Step::Advance},
	             {20, 1, 20, 1, Step::Strengthen},
	             {-5, -1, 0, 0, Step::Strengthen},
	             {2147483647, 2147483647, 1000000, 50000, Step::None}};
	for (auto c : cases) {
		Strengthening it = At(StrengthenKind::Equipment, c.level, c.grade);
		it.Repair();
		EXPECT_EQ(std::pair(it.Level(), it.Grade()), std::pair(c.soundLevel, c.soundGrade)) << c.level;
		EXPECT_EQ(it.NextStep(), c.next) << c.level;
	}
}

TEST_F(StrengtheningTest, BonusesAndCostsFollowTheirCurvesUpToTheCap) {
	ChangedRows line(CSV::equipment_strengthen_def::ms_table,
	                 R"([{"id": 1, "strengthen_lv_max": 50, "strengthen_grade_max": 3,
		"strengthen_attribute_base_value1": [1], "strengthen_attribute_base_value2": [2], "strengthen_attribute_base_value3": [3],
		"strengthen_attribute_grade_value2": [1000], "strengthen_material_type": [1], "strengthen_material_id": [10002],
		"strengthen_material_num1": [0.5], "strengthen_material_num2": [0], "strengthen_material_num3": [1]}])");
	struct {
		int level, grade;
		float now, next;
	} cases[] = {{0, 0, 0, 6}, {20, 0, 443, 1443}, {20, 1, 1443, 1486}, {50, 2, 4603, 4603}};
	for (auto c : cases) {
		Strengthening it = At(StrengthenKind::Equipment, c.level, c.grade);
		EXPECT_EQ(std::pair(it.Bonus(0), it.NextBonus(0)), std::pair(c.now, c.next)) << c.level;
	}
	EXPECT_THAT(At(StrengthenKind::Equipment, 3, 0).StepCosts(), ElementsAre(Cost{1, Timber, 5}));
	Give({{1, Timber, 9999}});
	EXPECT_EQ(At(StrengthenKind::Equipment, 50, 2).TakeStep(), Outcome::AtTop);
	EXPECT_EQ(Owned(), BagOf({{1, Timber, 9999}}));
}

TEST_F(StrengtheningTest, TheRoomsTellWhatPiecesAndPetsGainAlsoWithABoughtShare) {
	for (const char *share : {"0", "0.2"}) {
		Rights().AddEquipType_1_Damage = Rights().AddEquipType_4_Damage = Rights().AddPetType_2_Damage = share;
		auto expect = [](int kind, int line, auto &&gained) {
			StrengthenAttrib &record = *StrengthenMoudle::GetStrengthenAttrib(kind, line);
			record.StrengthenLv = 27, record.AdvancedLv = 1;
			Strengthening it = *Strengthening::Of(kind, line);
			for (int i = 0; i < it.Attributes().size(); i++)
				EXPECT_FLOAT_EQ(it.Bonus(i), gained(it.Attributes()[i])) << kind << " " << line;
		};
		for (const auto &piece : CSV::equipment_def::ms_table)
			if (piece.strengthen_id())
				expect(StrengthenKind::Equipment, piece.strengthen_id(),
				       [&](int id) { return EquipRules::GetEquipStrengthenAttrib(piece.id(), id); });
		for (const auto &pet : CSV::pet_def::ms_table)
			if (pet.strengthen_id())
				expect(StrengthenKind::Pet, pet.strengthen_id(), [&](int id) {
					float own =
					    PetData::GePetStrengthenAttrib(id, pet.id()) + PetData::GetPetAdvanceAttrib(id, pet.id());
					return own * (1 + PetData::GetPetDamageAttrib(id, pet.id()));
				});
	}
}

TEST_F(StrengtheningTest, ABuildingProducesOnceForEachWaitUntilItsStoreIsFull) {
	OnlyRows rows(CSV::home_strengthen_function_def::ms_table, R"([{"id": 100, "produce_time": [0, 30],
		"produce_material_type_1": 1, "produce_material_id_1": 10002, "produce_material_num_1": [0, 4],
		"produce_material_rand_1": [0, 10000], "produce_material_num_max_1": [0, 10],
		"produce_material_type_2": 1, "produce_material_id_2": 10000, "produce_material_num_2": [0, 1],
		"produce_material_rand_2": [0, 1], "produce_material_num_max_2": [0, 10],
		"produce_material_num_3": [0, 0], "produce_material_rand_3": [0, 0], "produce_material_num_max_3": [0, 0]}])");
	EXPECT_FALSE(OutPutBuildModule::CreateOutputBuild(0));
	OutputBuildInfo &yard = *OutPutBuildModule::CreateOutputBuild(100);
	for (auto [wait, added] : {std::pair(6000, ""), {1, "+4"}, {900000, "+4"}, {10, ""}, {6000, "+2"}, {6001, ""}}) {
		WorldTime() += wait;
		std::string told = Join(OutPutBuildModule::UpdateOutput()[100], " ");
		EXPECT_EQ(told, *added ? PropModule::GetPropName(1, Timber) + added : "") << wait;
	}
	OnlyRows tasks(CSV::maintask_def::ms_table, R"([{"id": 1, "task_type": 223, "type_para1": 1, "type_para4": 99}])");
	MainTaskInfo &bringMaterials = *PlayerData::Me->mainTaskInfo;
	bringMaterials.TaskID = 1, bringMaterials.TaskState = MainTaskInfo::Runs;
	EXPECT_TRUE(OutPutBuildModule::Collect(yard));
	EXPECT_EQ(bringMaterials.FinishNum, 10);
	EXPECT_FALSE(OutPutBuildModule::Collect(yard));
	EXPECT_EQ(Owned(), BagOf({{1, Timber, 10}}));
}

} // namespace
