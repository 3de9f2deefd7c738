/*
 * Asks UnLcokCondition whether conditions hold, one at a time and in lists, and which text a lock
 * shows for them. SetUp gives the player a known state in many systems, and the numbers in the
 * cases lie just at and just beyond that state. A condition is a type with up to three parameters
 * whose meaning depends on the type, and the place passed along decides which bag is counted.
 * Lists are read from table columns, once with whole numbers and once with decimals.
 */
#include "game/tasks/UnLcokCondition.h"

#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_map.h"
#include "tables/animal_attack_skill.h"
#include "tables/holiday_exchange_def.h"
#include "tables/holiday_task_list_def.h"
#include "tables/maintask_def.h"
#include "tables/part_respond_event_def.h"
#include "tables/word_stock.h"
#include "tests/game/items/ItemWorld.h"

namespace {

using enum OperationPlace;

/// A player who has got somewhere everywhere.
class UnLcokConditionTest : public ItemWorld {
protected:
	OnlyRows map{CSV::animal_attack_map::ms_table, R"([{"id": 1, "map_name": "Yard", "level_id": [11, 12, 13]}])"};
	// Each level adds the same share of exploration, so with 11 and 12 passed the map is at two
	// thirds: 66 percent is met and 67 is not.
	OnlyRows levels{CSV::animal_attack_level::ms_table, R"([{"id": 11, "name": "Gate", "level_exploration": 1},
		{"id": 12, "level_exploration": 1}, {"id": 13, "level_exploration": 1}])"};
	OnlyRows skills{CSV::animal_attack_skill::ms_table, R"([{"id": 5, "skill_name": "Aim"}])"};
	// Only widget 70 names a scene, and its record is filed under that scene in SetUp.
	OnlyRows widgets{CSV::part_respond_event_def::ms_table, R"([{"id": 70, "instance_id": 1001}, {"id": 71}])"};

	void SetUp() override {
		ItemWorld::SetUp();
		HomeInvasionInfo &invasion = *PlayerData::Me->homeInvasion;
		invasion.PassLvList = {11, 12};
		// Level 11 has been scored twice, and the better result counts: 4 stars are met and 5 are
		// not.
		invasion.ScoringStarList = {"11_2", "11_4"};
		// Skill 5 stands at level 3, so the cases ask for levels 3 and 4.
		invasion.SkillDic["5"] = std::make_shared<SkillInfo>(SkillInfo{5, 3, true});
		ExplorationSchedule &progress = *PlayerData::Me->explorationSchedule;
		progress.OpenFunctionList = {2};
		progress.PassSceneID = {1001};
		PlayerData::Me->eventHappenTimes->PlaceSnaresTimes = 2;
		// Task 6 is the current one, so 5 counts as finished and 6 does not yet.
		PlayerData::Me->mainTaskInfo->TaskID = 6;
		// The last second before day 11, so rounding up or counting a second too many would show
		// as a wrong day.
		world->TheWorldTimeLong = 11 * 86400 - 1; // day 10
		hero->NowOpenChapterID = 2;
		// Three and four pieces of type 1 lie in the home bag, while the single piece of id 12
		// goes into the expedition's bag. No id lies in both, so a look into the wrong bag is
		// noticed.
		Put(1, 10, 3);
		Put(1, 11, 4);
		OutMapSystem::Instance->outBackpack.propList.push_back(
		    std::make_shared<PropInfo>(PropInfo{.ID = 12, .Type = 1, .Num = 1}));
		auto widget = std::make_shared<MapWidgetNature>();
		widget->UseTimes = 3;
		PlayerData::Me->MapWidgetDic["1001"]["70"] = widget;
		Wear(0, 11);
	}
};

} // namespace

TEST_F(UnLcokConditionTest, AsksForWhatThePlayerHasDone) {
	constexpr int Past = 20211227, Future = 20991231;
	// Most types come in pairs, one that just holds and one that just fails. In type 7 para1
	// chooses the comparison with day 10: 1 is later than para3, 2 is earlier and 3 is the same
	// day. In type 36 para2 tells whether the scene should have been passed, so 1001 holds with 1
	// and 1002 with 0. Type 41 wants more uses than para3: 3 uses meet 2 but not 3.
	struct {
		int type, para1, para2, para3;
		bool holds;
	} cases[] = {
	    {0, 0, 0, 0, true},   {1, 1, 0, 66, true},    {1, 1, 0, 67, false},    {1, 9, 0, 1, false},
	    {2, 0, 11, 4, true},  {2, 0, 11, 5, false},   {3, 5, 0, 0, true},      {3, 6, 0, 0, false},
	    {4, 5, 0, 3, true},   {4, 5, 0, 4, false},    {5, 1, 10, 3, true},     {5, 1, 10, 4, false},
	    {7, 1, 0, 9, true},   {7, 1, 0, 10, false},   {7, 2, 0, 11, true},     {7, 3, 0, 10, true},
	    {7, 4, 0, 10, false}, {8, 0, 0, 5, true},     {8, 0, 0, 6, false},     {11, 0, 0, 0, true},
	    {13, 0, 0, 0, false}, {22, 0, 0, 0, true},    {27, 2, 0, 0, true},     {27, 3, 0, 0, false},
	    {28, 1, 0, 7, true},  {28, 1, 0, 8, false},   {29, Past, 0, 0, true},  {29, Future, 0, 0, false},
	    {31, 0, 0, 0, false}, {32, 0, 0, 0, false},   {33, 1, 11, 4, true},    {34, 2, 0, 0, true},
	    {34, 1, 0, 0, false}, {36, 1001, 1, 0, true}, {36, 1001, 0, 0, false}, {36, 1002, 0, 0, true},
	    {37, 1, 0, 0, true},  {37, 2, 0, 0, false},   {40, 11, 0, 0, true},    {40, 12, 0, 0, false},
	    {41, 70, 0, 2, true}, {41, 70, 0, 3, false},  {41, 71, 0, 0, true},    {42, 0, 0, 0, false},
	};
	for (auto &c : cases)
		EXPECT_EQ(UnLcokCondition::ConditionIsFinish(c.type, c.para1, c.para2, c.para3, Normal), c.holds)
		    << c.type << ": " << c.para1 << " " << c.para2 << " " << c.para3;
	EXPECT_TRUE(UnLcokCondition::ConditionIsFinish(5, 1, 12, 1, NewMap)) << "the expedition's own bag";
	EXPECT_FALSE(UnLcokCondition::ConditionIsFinish(5, 1, 10, 1, NewMap));

	constexpr int WholeSuit = 25, Suit = 1;
	GameInfoData::Me->technologySystem->IsLookOpenHlot = true;
	// Fills all places of the suit with the same value: 0 leaves them empty, and an id makes the
	// suit whole.
	for (int part : {0, 704001}) {
		ArmorModule::PartsOf(Suit).fill(part);
		EXPECT_EQ(UnLcokCondition::ConditionIsFinish(WholeSuit, 0, 0, 0, Normal), part != 0);
	}
}

// The bound differs by one between the two: the hero must exceed the value, while for a pet
// reaching it is enough.
TEST_F(UnLcokConditionTest, TheHeroNeedsMoreAndPetsJustAsMuch) {
	constexpr int Attribute = 35, Hp = 1, HeroOnly = 1, PetsOnly = 2, Both = 3;
	auto holds = [](int who, int value) {
		return UnLcokCondition::ConditionIsFinish(Attribute, who, Hp, value, Normal);
	};
	int most = int(Hero::GetHeroAttrib(Hp, true));
	EXPECT_FALSE(holds(HeroOnly, most));
	EXPECT_TRUE(holds(HeroOnly, most - 1));
	// Holds because there is no pet to fall short. It also shows that the house is empty, so the
	// pet added next is the one at index 0.
	EXPECT_TRUE(holds(PetsOnly, most)) << "there are none";
	PlayerData::GetPetHouse().push_back(std::make_shared<Pet>());
	int pet = int(PetData::GetBaseAttrib(*PlayerData::GetPetHouse()[0], Hp, true));
	EXPECT_TRUE(holds(PetsOnly, pet));
	EXPECT_FALSE(holds(PetsOnly, pet + 1));
	// The pet is one short, so this has to fail whatever the hero has.
	EXPECT_FALSE(holds(Both, pet + 1));
	// 4 names nobody and fails even for a value of 0.
	EXPECT_FALSE(holds(4, 0));
}

TEST_F(UnLcokConditionTest, SeveralConditionsJoin) {
	// Type 0 holds and type 31 does not, whatever their parameters. They are kept as text because
	// they are pasted into the rows below.
	constexpr const char *Yes = "0", *No = "31";
	// The last case is where the two kinds part: behind a type of -1, a 34 that holds is enough
	// for one of whole numbers but not for one of decimals.
	struct {
		std::string types;
		bool all, one;   ///< with whole numbers
		bool allF, oneF; ///< where they have decimals
	} cases[] = {
	    {Format("{0}, {1}", Yes, No), true, true, true, true}, ///< a first 0 is enough
	    {Format("34, {0}", No), false, true, false, true},
	    {Format("{0}, {1}", No, No), false, false, false, false},
	    {"34, 34", true, true, true, true},
	    {"-1, 34", false, true, false, false},
	};
	for (auto &c : cases) {
		// Only para1 is given, so the lists for para2 and para3 stay empty and the check has to
		// manage without an entry for each type.
		OnlyRows whole(CSV::holiday_task_list_def::ms_table,
		               Format(R"([{"id": 1, "task_unlock_type": [{0}], "task_unlock_para1": [2, 2]}])", c.types));
		// 2.9 stands where the whole numbers have 2, and type 34 has to hold for it as well.
		OnlyRows decimal(CSV::holiday_exchange_def::ms_table,
		                 Format(R"([{"id": 1, "unlock_type": [{0}], "unlock_para1": [2.9, 2.9]}])", c.types));
		// With true all conditions of the list are asked for, with false a single one is enough.
		for (bool isAll : {true, false}) {
			auto *a = CSV::holiday_task_list_def::Get(1);
			auto *b = CSV::holiday_exchange_def::Get(1);
			EXPECT_EQ(UnLcokCondition::ConditionIsFinish(a->task_unlock_type(), a->task_unlock_para1(),
			                                             a->task_unlock_para2(), a->task_unlock_para3(), isAll, Normal),
			          isAll ? c.all : c.one)
			    << c.types;
			EXPECT_EQ(UnLcokCondition::ConditionIsFinish(b->unlock_type(), b->unlock_para1(), b->unlock_para2(),
			                                             b->unlock_para3(), isAll, Normal),
			          isAll ? c.allF : c.oneF)
			    << c.types;
		}
	}
}

TEST_F(UnLcokConditionTest, LocksShowWhatIsMissing) {
	// The texts are put together from these pieces. For a finished task, "Finish {0}" takes the
	// name Tea and "!" follows; for an unfinished one "not yet" follows in colour.
	OnlyRows words(CSV::word_stock::ms_table, R"([{"id": 544, "desc": "!"}, {"id": 545, "desc": "not yet"},
		{"id": 1637, "desc": "Finish {0}"}, {"id": 1784, "desc": "Learn "}, {"id": 1785, "desc": "Raise "},
		{"id": 1786, "desc": "Own "}, {"id": 2381, "desc": "after "}, {"id": 2384, "desc": "Day "}])");
	OnlyRows tasks(CSV::maintask_def::ms_table, R"([{"id": 5, "task_name": "Tea"}, {"id": 6, "task_name": "Toast"}])");
	OnlyRows things(CSV::item_auxiliary_def::ms_table, R"([{"id": 10, "auxiliary_name": "Wood"}])");
	// A prop shows as name, amount wanted and then owned against wanted, so 3 of 4 pieces of Wood
	// end in "(3/4)", coloured as long as it is too little. Skill 6 has no row, so its name is
	// simply left out.
	struct {
		int type, para1, para2, para3;
		const char *text;
	} cases[] = {
	    {1, 1, 0, 60, "Yard探索度达到60%(66/60)"},
	    {1, 1, 0, 70, "Yard探索度达到70%<color=#ab0e0e>(66/70)</color>"},
	    {2, 0, 11, 5, "Gate达到5星<color=#ab0e0e>(4/5)</color>"},
	    {3, 5, 0, 0, "Learn Aim(1/1)"},
	    {3, 6, 0, 0, "Learn (<color=#ab0e0e>(0/1)</color>"},
	    {4, 5, 0, 4, "Raise Aim达到4级(<color=#ab0e0e>(3/4)</color>"},
	    {5, 1, 10, 3, "Own Wood*3(3/3)"},
	    {5, 1, 10, 4, "Own Wood*4(<color=#ab0e0e>(3/4)</color>"},
	    {7, 1, 0, 9, "Day after 9(10/9)"},
	    {7, 1, 0, 20, "Day after 20(<color=#ab0e0e>10/20</color>)"},
	    {8, 0, 0, 5, "Finish Tea!"},
	    {8, 0, 0, 6, "Finish Toast<color=#ab0e0e>not yet</color>"},
	    {22, 0, 0, 0, ""},
	};
	for (auto &c : cases) EXPECT_EQ(UnLcokCondition::GetConditionDesc(c.type, c.para1, c.para2, c.para3), c.text);
	// In this language a space comes before the bracket, and a missing amount is coloured without
	// the extra bracket in front.
	FileSaveData::Me->GSystem.language = 2;
	EXPECT_EQ(UnLcokCondition::GetConditionDesc(5, 1, 10, 3), "Own Wood*3 (3/3)");
	EXPECT_EQ(UnLcokCondition::GetConditionDesc(5, 1, 10, 4), "Own Wood*4<color=#ab0e0e> (3/4)</color>");
}
