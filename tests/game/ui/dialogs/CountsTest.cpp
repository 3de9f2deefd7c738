/*
 * Checks the dialogs that ask for a count, a choice or an unlocking by what they tell their
 * caller. Tables of starting values and button presses drive most of the tests, and the callback
 * leaves its name and count in told for comparison with the row. The unlocking test also replaces
 * table rows and fills the backpack, because there the result is what remains of the materials.
 */
#include "engine/draw/Sprite.h"
#include "engine/ui/Image.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/dialogs/CommonUnLockPanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/dialogs/InputCountPanel.h"
#include "game/ui/dialogs/QuantityControlPanel.h"
#include "game/ui/dialogs/SelectOperationPanel.h"
#include "tables/instance_slot_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

namespace {

class CountsTest : public PlayingTest {
protected:
	std::string told;
	std::function<void(int)> Tell(const char *by) {
		// Replaces told instead of adding to it, so the last call is what counts. Where told was
		// cleared before, an empty string means that no callback ran.
		return [this, by](int count) { told = by + std::to_string(count); };
	}
	/// Presses one after the other; an entry with a blank types what follows it.
	void Press(const std::string &panel, std::initializer_list<const char *> buttons) {
		// The blank stays in what substr(4) returns: "type 9" becomes "type
		// QuantityControlPanel/Center/InputField 9".
		for (std::string button : buttons)
			Do(button.starts_with("type ") ? "type " + panel + "/Center/InputField" + button.substr(4)
			                               : "tap " + panel + "/" + button);
	}
};

TEST_F(CountsTest, StayWithinTheirBounds) {
	// Covers values outside the bounds: 7 of 1 to 5 is told as 5, and when most is 0 and least 1,
	// most wins. Text that is no number keeps the 3 from before. False and Ret tell nothing.
	struct {
		int start, least, most;
		std::initializer_list<const char *> pressed;
		const char *told;
	} cases[] = {
	    {1, 1, 5, {"Center/Delete", "True"}, "yes1"},
	    {1, 1, 5, {"Center/Add", "Center/Add", "Center/Delete", "True"}, "yes2"},
	    {1, 1, 5, {"type 9", "True"}, "yes5"},
	    {3, 1, 5, {"type abc", "True"}, "yes3"},
	    {1, 1, 5, {"Center/Max", "Center/Add", "True"}, "yes5"},
	    {7, 1, 5, {"True"}, "yes5"},
	    {1, 1, 0, {"True"}, "yes0"},
	    {1, 1, 5, {"False"}, ""},
	    {1, 1, 5, {"Ret"}, ""},
	};
	for (auto &c : cases) {
		told.clear();
		LoadPanel::AddPanel("QuantityControlPanel");
		QuantityControlPanel::Instance->Init("", c.start, c.least, c.most, Tell("yes"));
		// The field shows the start as it was given, even the 7 that is later told as 5, so the
		// bounds are applied after Init.
		EXPECT_EQ(Read("QuantityControlPanel/Center/InputField/Text"), std::to_string(c.start));
		Press("QuantityControlPanel", c.pressed);
		EXPECT_EQ(told, c.told) << c.start << " of " << c.least << " to " << c.most;
		EXPECT_FALSE(IsOpen("QuantityControlPanel"));
	}
}

TEST_F(CountsTest, WhatWouldChangeNothingLooksGrey) {
	// Judges by the end of the sprite's name, so the pictures must keep the ending "Disabled". At
	// 1 of 1 to 3 Delete has it, at 3 Add and Max have it.
	auto grey = [](const std::string &button) {
		auto image = Canvas::Node()->Find<Image>("QuantityControlPanel/Center/" + button);
		return image->sprite->name.ends_with("Disabled");
	};
	LoadPanel::AddPanel("QuantityControlPanel");
	QuantityControlPanel::Instance->Init("", 1, 1, 3, Tell("yes"));
	game.Pass(0.1);
	EXPECT_TRUE(grey("Delete") && !grey("Add") && !grey("Max"));
	Press("QuantityControlPanel", {"Center/Max"});
	EXPECT_TRUE(!grey("Delete") && grey("Add") && grey("Max"));
}

TEST_F(CountsTest, CancellingTellsTheCountToo) {
	// No least count is passed here and 0 is the floor: -4 is told as 0, a start of 9 as 3. False
	// and Ret both run the second callback, with the count brought within bounds.
	struct {
		int start, most;
		std::initializer_list<const char *> pressed;
		const char *told;
	} cases[] = {
	    {0, 3, {"Center/Delete", "True"}, "yes0"},
	    {0, 3, {"Center/Add", "Center/Add", "Center/Add", "Center/Add", "True"}, "yes3"},
	    {0, 3, {"type -4", "Ret"}, "no0"},
	    {9, 3, {"False"}, "no3"},
	};
	for (auto &c : cases) {
		LoadPanel::AddPanel("InputCountPanel");
		// Filled twice, a button still counts once.
		for (int times = 0; times < 2; times++)
			InputCountPanel::Instance->Init("", c.start, c.most, Tell("yes"), Tell("no"));
		Press("InputCountPanel", c.pressed);
		EXPECT_EQ(told, c.told);
		EXPECT_FALSE(IsOpen("InputCountPanel"));
	}
}

TEST_F(CountsTest, OnlyOneOperationIsChosen) {
	// With slow set, the first operation calls back only after a while; the second has no such
	// setting and answers at once.
	auto open = [&](bool slow) {
		told.clear();
		LoadPanel::AddPanel("SelectOperationPanel");
		SelectOperationPanel::Instance->Init(
		    "", {{"first", [&] { told += "first"; }, 2, slow}, {"second", [&] { told += "second"; }}}, true);
	};
	open(false);
	Do("tap \"second\"");
	EXPECT_EQ(told, "second");
	EXPECT_FALSE(IsOpen("SelectOperationPanel"));

	open(true);
	Do("tap \"first\"");
	// The second tap must neither start its own operation nor replace the one that is running.
	Do("tap \"second\"");
	game.Pass(0.5);
	EXPECT_EQ(told, "") << "the first still runs";
	game.Pass(1);
	EXPECT_EQ(told, "first");
	EXPECT_FALSE(IsOpen("SelectOperationPanel"));

	open(true);
	Do("tap \"first\"");
	// Closing the panel drops the running operation, so its callback must not come later.
	Do("tap SelectOperationPanel/Ret");
	game.Pass(2);
	EXPECT_EQ(told, "") << "closed before its end";
}

TEST_F(CountsTest, UnlockingTakesItsMaterials) {
	// The need is cut to a whole number: 3.9 wood costs 3. Of two conditions the first alone is
	// paid, unless unlock_type_is_all is set; then both are. The same wood asked for twice is
	// added up, so 2 + 2 is more than the 3 there are and it stays locked. A condition of type 0
	// costs nothing, even beside one that could be paid.
	struct {
		const char *conditions;
		const char *left; ///< of the 3 wood and 2 stone there are; nothing when it stays locked
	} cases[] = {
	    {R"("unlock_type": [5], "unlock_para1": [1], "unlock_para2": [10002], "unlock_para3": [4])", nullptr},
	    {R"("unlock_type": [5], "unlock_para1": [1], "unlock_para2": [10002], "unlock_para3": [3.9])", "0 2"},
	    {R"("unlock_type": [5, 5], "unlock_para1": [1, 1], "unlock_para2": [10002, 10004], "unlock_para3": [1, 1])",
	     "2 2"},
	    {R"("unlock_type": [5, 5], "unlock_para1": [1, 1], "unlock_para2": [10002, 10004], "unlock_para3": [1, 1],
	        "unlock_type_is_all": 1)",
	     "2 1"},
	    {R"("unlock_type": [5, 5], "unlock_para1": [1, 1], "unlock_para2": [10002, 10002], "unlock_para3": [2, 2],
	        "unlock_type_is_all": 1)",
	     nullptr},
	    {R"("unlock_type": [5, 0], "unlock_para1": [1, 0], "unlock_para2": [10002, 0], "unlock_para3": [1, 0])", "3 2"},
	};
	for (auto &c : cases) {
		SCOPED_TRACE(c.conditions);
		// Filled anew in each round, since a row that unlocks uses some of it up.
		PlayerData::GetbackpackInfo()->PropList = {PropModule::CreatProp(1, 10002, 3),
		                                           PropModule::CreatProp(1, 10004, 2)};
		// Makes the conditions the table's single row, with id 1. The object lives to the end of
		// the round, because the panel is given that row.
		OnlyRows rows(CSV::instance_slot_def::ms_table, std::string(R"([{"id": 1, )") + c.conditions + "}]");
		told.clear();
		LoadPanel::AddPanel("CommonUnLockPanel");
		CommonUnLockPanel::Me->Init(*CSV::instance_slot_def::Get(1), 8, Tell("unlocked"));
		Do("tap CommonUnLockPanel/TrueBtn");
		EXPECT_EQ(told, c.left ? "unlocked8" : "");
		EXPECT_EQ(IsOpen("CommonUnLockPanel"), !c.left);
		if (!c.left) Do("see CommonUnLockPanel/Materials/1/Num 3/");
		// A row that stays locked must cost nothing, so the full "3 2" is expected.
		EXPECT_EQ(std::to_string(BackpackModule::GetPropNum(1, 10002)) + " " +
		              std::to_string(BackpackModule::GetPropNum(1, 10004)),
		          c.left ? c.left : "3 2");
	}
}

} // namespace
