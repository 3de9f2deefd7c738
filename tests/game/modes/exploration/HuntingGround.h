#pragma once

#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "tables/map_data.h"
#include "tables/survive_instance_event.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

/// The winter map, on which stands only what the test puts there. The hero comes in at the box 5, 4.
class HuntingGround : public testing::Test {
protected:
	static constexpr int Winter = 100000;
	using Boxes = NewMap_2::AStarFindPath;

	Game game;

	void SetUp() override { game.Begin("settled"); }
	template<class Table> void Rows(std::string_view json) {
		rows.push_back(std::make_unique<ChangedRows>(Table::ms_table, json));
	}
	/// With one event that stands there so many times in its row of map_data.
	void Enter(Coordinate box, int event, const std::string &columns) {
		things.reset();
		things = std::make_unique<OnlyRows>(
		    CSV::map_data::ms_table,
		    Format(R"([{"id": 1, "map_id": {0}, "type": 3, "box_postion": "{1}", "name": "{2}", {3}}])", Winter,
		           box.Text(), event, columns));
		MapEntry::Prepare(Winter);
		OutMapUtil::IntoMap(Winter);
		Game::Pass(0.2);
	}
	/// The record of that event, and its unit.
	static OutMapUnitData &Thing() { return **Visit().EventDataDic.Find("1"); }
	template<class T> static Ref<T> Unit() {
		auto units = NewMap_2::NewSceneMapPanel::Me->Objects()->All<T>();
		return units.empty() ? Ref<T>() : units.back();
	}
	template<class T> static Vec2 PlaceOf() { return Unit<T>()->node->LocalPos(); }
	static bool Until(const std::function<bool()> &test, double seconds) {
		for (double passed = 0; passed < seconds && !test(); passed += 0.1) Game::Pass(0.1);
		return test();
	}
	/// The hero walks there.
	static void Walk(Coordinate box) {
		Hero().Target(NewMap_2::Coordinates{box});
		EXPECT_TRUE(Until([&] { return Hero().GetBox() == box && !Hero().IsMoving(); }, 30));
	}
	static OutMapSystem &Visit() { return *OutMapSystem::Instance; }
	static NewMap_2::RoleController &Hero() { return **NewMap_2::RoleController::Me; }
	static HeroInfo &TheHero() { return *PlayerData::GetHero(); }

private:
	std::vector<std::unique_ptr<ChangedRows>> rows;
	std::unique_ptr<OnlyRows> things;
};
