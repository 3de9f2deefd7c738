/*
 * Gives tests a settled game with one helper and short ways to hand out goods, count them and move
 * the clock. Change lays altered rows over a table and keeps them until TearDown.
 */
#pragma once

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/roster/Roster.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

/// A player after the story, with Old Hob in the hut.
class HelpersTest : public PlayingTest {
protected:
	enum Helper { Hob = 10001, Hawser, Shavings = 10005, Fathom = 10010, Engineer = 12001 };
	static constexpr int Timber = 10002, Gear = PropType::HandymanEquipment;

	void SetUp() override {
		PlayingTest::SetUp();
		game.Begin("settled");
		Take(Hob);
	}
	// Changes are undone from the newest to the oldest. Where two lie on the same table, the older
	// one must go last to bring back the first state; clearing the vector would not promise that
	// order.
	void TearDown() override {
		while (!rows.empty()) rows.pop_back();
	}

	static void Give(int type, int id, int num) { DropModule::AddDropProp(type, id, num, DropPropWay::其他); }
	static std::shared_ptr<Handyman> Take(int id) {
		Give(PropType::Handyman, id, 1);
		return HandyManModule::GetHandymanByID(id);
	}
	static std::shared_ptr<Handyman> TheCook() { return HandyManModule::GetHandymanByID(Hob); }
	static int Owned(int type, int id) { return BackpackModule::GetPropNum(type, id); }
	/// The clock goes on while nothing of the game runs.
	static void Later(double hours) { Clock::Skip(hours * 3600); }
	void Change(CSV::CSVTable &table, const std::string &json) {
		rows.push_back(std::make_shared<ChangedRows>(table, json));
	}

private:
	std::vector<std::shared_ptr<ChangedRows>> rows;
};
