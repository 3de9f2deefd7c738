/*
 * Checks the updates that bring a save in line with purchases, balances and tasks when the world
 * is entered. Each test fills tables and saved data with a few rows, calls one function of
 * EntryUpdates and compares what it left behind. Text() of ItemWorld writes the bag as type:id and
 * number, so a whole bag is compared in one line.
 */
#include "game/world/entry/EntryUpdates.h"
#include "game/save/GameInfoData.h"
#include "game/shop/ShoppingInformation.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/maintask_def.h"
#include "tables/sidetask_list.h"
#include "tests/game/items/ItemWorld.h"

namespace {

class EntryUpdatesTest : public ItemWorld {};

TEST_F(EntryUpdatesTest, BalancesOfTheGameServiceCountOnce) {
	// Balances may come as text or as a number: 101 becomes 30 of item 16002 and 100000 becomes 5
	// of item 16014. An amount or a key that is no number, and the key 3, which yields no item,
	// are passed over without spoiling the others.
	EntryUpdates::currency = *Json::Parse(R"({"101": "30", "102": "many", "x": "7", "100000": 5, "3": 4})");
	EntryUpdates::ReadCurrency();
	EXPECT_EQ(Text(), "505:16002x30 505:16014x5");
	// The bag is emptied so that a second reading of the same balances would show. It must add
	// nothing.
	Bag().clear();
	EntryUpdates::ReadCurrency();
	EXPECT_EQ(Text(), "");
}

// The list is built anew from the purchases, not just added to. Role 15 comes in because its pay
// id 1002 was bought; role 1 goes because 1001 was not, and role 16 goes because it has the pay id
// 0.
TEST_F(EntryUpdatesTest, AccountsHaveTheRolesThatTheyBought) {
	ChangedRows roles(CSV::role_def::ms_table, R"([{"id": 1, "initial_role_pay_id": 1001},
		{"id": 15, "initial_role_pay_id": 1002}, {"id": 16, "initial_role_pay_id": 0}])");
	FileSaveData::Me->GProperty.RoleList = {1, 16};
	FileSaveData::Me->GProperty.shopInfoList.push_back(
	    std::make_shared<ShoppingInformation>(ShoppingInformation{.ShopType = 2, .ShopID = 1002, .Num = 1}));
	EntryUpdates::ResetRoleList();
	EXPECT_EQ(FileSaveData::Me->GProperty.RoleList, std::vector{15});
}

TEST_F(EntryUpdatesTest, SideTasksBeginWhenTheirConditionsHold) {
	OnlyRows tasks(CSV::maintask_def::ms_table, R"([{"id": 10001}, {"id": 10011, "plot_trigger": 2}, {"id": 10021}])");
	// The three lists differ in their unlock type: 36 waits until scene 1001 has been passed, 0
	// begins at once, and -1 begins in neither call below. The state of a begun task follows its
	// row: 10011 with plot_trigger 2 starts in state 1, 10001 without one in state 0.
	OnlyRows lists(CSV::sidetask_list::ms_table, R"([
		{"id": 1, "start_id": 10001, "end_id": 10002, "unlock_type": [36], "unlock_para1": [1001], "unlock_para2": [1],
			"unlock_para3": [0]},
		{"id": 2, "start_id": 10011, "end_id": 10012, "unlock_type": [0], "unlock_para1": [0], "unlock_para2": [0],
			"unlock_para3": [0]},
		{"id": 3, "start_id": 10021, "end_id": 10022, "unlock_type": [-1], "unlock_para1": [0], "unlock_para2": [0],
			"unlock_para3": [0]}])");
	auto begun = [] {
		EntryUpdates::InitSideTask();
		std::string text;
		for (auto &[id, task] : GameInfoData::Me->SideTaskDic)
			text += Format("{0}:{1} ", task->TaskID, task->TaskState);
		return text;
	};
	EXPECT_EQ(begun(), "10011:1 ");
	PlayerData::Me->explorationSchedule->PassSceneID = {1001};
	// The second call must keep the task that is already running and add only the one whose
	// condition now holds.
	EXPECT_EQ(begun(), "10011:1 10001:0 ");
}

} // namespace
