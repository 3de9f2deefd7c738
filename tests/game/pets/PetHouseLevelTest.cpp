/*
 * Checks what the level of the pet house opens: places for pets, places for assistants, and the
 * conditions under which pets are unlocked. Each test replaces a table with a few rows, sets the
 * player's progress directly and asks PetData for the result. The last one goes through the
 * condition types one by one, including pets whose conditions refer to other pets.
 */
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/pet_array_def.h"
#include "tables/pet_home_strengthen_def.h"
#include "tests/game/pets/PetWorld.h"

using PetHouseLevelTest = PetWorld;

TEST_F(PetHouseLevelTest, GivesPlacesOnceItsRewardsAreTaken) {
	OnlyRows levels(CSV::pet_home_strengthen_def::ms_table, R"([
		{"id": 1, "level_up_reward_type": [0, 1], "level_up_reward_para1": [0, 100]},
		{"id": 2, "level_up_reward_type": [1, 3], "level_up_reward_para1": [2, 50]},
		{"id": 3, "level_up_reward_type": [3, 1], "level_up_reward_para1": [50, 4]},
		{"id": 4, "level_up_reward_type": [1], "level_up_reward_para1": [8]}])");
	ExplorationSchedule &progress = *PlayerData::Me->explorationSchedule;
	// Rewards of type 1 grant places, and they count only if the house has reached the level and
	// its reward was taken. At level 3 with 2 and 4 taken, only the 2 places of level 2 count, and
	// level 3 still waits. At level 4 with all taken it is 2 + 4 + 8 = 14. Level 1 has nothing to
	// collect, so it never waits.
	struct {
		int level;
		std::vector<int> taken;
		int places;
		bool waits;
	} cases[] = {{1, {}, 0, false},    {2, {}, 0, true},         {2, {2}, 2, false},
	             {3, {2, 4}, 2, true}, {3, {2, 3, 4}, 6, false}, {4, {2, 3, 4}, 14, false}};
	for (auto &c : cases) {
		progress.PetHouseLv = c.level;
		progress.GetRewardLv = c.taken;
		EXPECT_EQ(PetData::PetHouseAddPetLimit(), c.places) << c.level;
		EXPECT_EQ(PetData::PetHouseHaveReward(), c.waits) << c.level;
	}
}

TEST_F(PetHouseLevelTest, OpensPlacesForAssistants) {
	OnlyRows places(CSV::pet_array_def::ms_table, R"([{"id": 1}, {"id": 2, "unlock_type": 1, "unlock_para1": 3},
		{"id": 3, "unlock_type": 1, "unlock_para1": 5}, {"id": 4, "unlock_type": 2}])");
	// The first place has no condition, the next two open at house levels 3 and 5, and the fourth,
	// of another type, stays shut throughout.
	for (auto [level, open] : {std::pair(0, 1), std::pair(3, 2), std::pair(5, 3)}) {
		PlayerData::Me->explorationSchedule->PetHouseLv = level;
		EXPECT_EQ(PetData::GetPetAssistLimit(), open) << level;
	}
}

TEST_F(PetHouseLevelTest, ConditionsOfPetsAndPlaces) {
	OnlyRows pets(CSV::pet_def::ms_table, R"([
		{"id": 1, "unlock_type": [3, 1], "unlock_para1": [2, 2]}, {"id": 2, "unlock_type": [3], "unlock_para1": [3]},
		{"id": 3}, {"id": 4, "unlock_type": [3], "unlock_para1": [5]}, {"id": 5, "unlock_type": [3], "unlock_para1": [4]}])");
	ExplorationSchedule &progress = *PlayerData::Me->explorationSchedule;
	// Each kind of progress gets a number of its own, so a condition that looked in the wrong list
	// would give the wrong answer.
	progress.PetHouseLv = 2;
	progress.HadSnaresList = {6};
	progress.PassEventID = {7};
	progress.PassSceneID = {8};
	PlayerData::Me->eventHappenTimes->PlotPlayed = {9};
	PlayerData::Me->mainTaskInfo->TaskID = 10;
	// World time is in seconds, so this is three full days: a condition of type 13 holds for 3 and
	// fails for 4.
	PlayerData::GetWorldInfo()->TheWorldTimeLong = 3 * 86400;
	// An earlier chapter is passed whatever the level asked for, the current one only up to level
	// 4, and a later one not even at 0.
	GameInfoData::Me->newFightTypeSystem->towerSystem = {.NowChapter = 2, .Lv = 4};
	// Type 3 asks whether another pet is unlocked and follows its conditions in turn: pet 1 needs
	// pet 2, which needs pet 3, which needs nothing. Pets 4 and 5 need each other, which must end
	// in a no and not in endless recursion. The parameters are fractions, so 2.5 is not met by
	// house level 2.
	struct {
		int type;
		float para1, para2;
		bool open;
	} cases[] = {
	    {-1, 0, 0, true},    {0, 0, 0, false},  {4, 0, 0, false},  {1, 2, 0, true},
	    {1, 2.5f, 0, false}, {2, 6, 0, true},   {2, 7, 0, false},  {3, 1, 0, true},
	    {3, 99, 0, false},   {3, 4, 0, false}, // 4 and 5 wait for each other
	    {5, 1, 1, false},    {7, 10, 0, true},  {7, 11, 0, false}, {8, 7, 0, true},
	    {9, 8, 0, true},     {9, 9, 0, false},  {10, 9, 0, true},  {11, 1, 0, false},
	    {12, 0, 0, false},   {13, 3, 0, true},  {13, 4, 0, false}, {14, 1, 0, false},
	    {15, 1, 0, false},   {16, 1, 99, true}, {16, 2, 4, true},  {16, 2, 5, false},
	    {16, 3, 0, false},
	};
	for (auto &c : cases)
		EXPECT_EQ(PetData::UnLockConditionIsFinish(c.type, c.para1, c.para2), c.open) << c.type << " " << c.para1;
	// Pet 2 is still unlocked, so it is the required house level of 2 alone that now keeps pet 1
	// shut.
	progress.PetHouseLv = 1;
	EXPECT_FALSE(PetData::UnLockConditionIsFinish(3, 1, 0)) << "all conditions of a pet count";
}
