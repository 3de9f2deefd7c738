#pragma once

#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/drop_def.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"
#include "tables/lostland_map_def.h"
#include "tables/lostland_skill_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

/// A player in a small Lost Land: map 1 with the boxes 1 to 5, a round of 100 seconds that costs 10, and a hero who
/// goes one box at a time. Each stop gives 5 points for the box that is left, and 3 timber for the one that is reached.
class LostLandTest : public PlayingTest {
protected:
	static constexpr int Round = 100, Timber = 10002, Points = 1;

	void SetUp() override {
		PlayingTest::SetUp();
		game.Begin("settled");
		Change(CSV::lostland_map_def::ms_table, R"([{"id": 1, "time_round": 100, "max_time": 60, "grids_start_id": 1,
			"grids_stop_id": 5, "step_nums": [2], "step_chances": [10000], "energy_cost_per_round": 10, "exp_id": 1,
			"materials_limit": 1000, "min_round_num": 2, "satiation_material_rate": 1, "materials_rate": [4, 4, 8],
			"materials_carried_type": [1, 1, 1], "materials_carried_ids": [10002, 10000, 10009],
			"speedup_items_types": [1], "speedup_items_ids": [703001], "speedup_items_values": [5]}])");
		Change(CSV::drop_def::ms_table, Drop(9001, Timber, 3));
		Change(CSV::lostland_event_def::ms_table, R"([{"id": 9001, "event_type": 1, "drop_id": 9001, "term_ids": [0],
			"event_paras1": [0], "event_paras2": [0], "event_paras3": [0], "event_paras4": [0]}])");
		for (int id = 1; id <= 5; id++)
			ChangeBox(id, R"("event_levels_ids": [9001, 9001, 9001, 9001, 9001], "exp_types": [500, 500, 500, 500, 500],
				"exp_ids": [1, 1, 1, 1, 1], "exp_values": [5, 5, 5, 5, 5], "unlock_term_ids": [0], "map_id": 1,
				"limit_time": -1, "route_xs": [0], "route_ys": [0], "map_x": )" +
			                  AsText(id * 100));
		land().IsFirstExplore = false;
		PlayerData::Me->explorationSchedule->IsFinishLostLandGuide = true;
		BackpackModule::ResetPropNum(PropType::Material, Timber, 0);
	}
	void TearDown() override {
		while (!rows.empty()) rows.pop_back();
	}

	static LostLandInfo &land() { return *PlayerData::Me->ThisLostLandInfo; }
	void Change(CSV::CSVTable &table, const std::string &json) {
		rows.push_back(std::make_shared<ChangedRows>(table, json));
	}
	void ChangeBox(int id, const std::string &columns) {
		Change(CSV::lostland_grid_def::ms_table, "[{\"id\": " + AsText(id) + ", " + columns + "}]");
	}
	/// A row of drop_def that always gives so much of a material.
	static std::string Drop(int id, int item, int count) {
		return "[{" +
		       Format(R"("id": {0}, "item_type": [1], "item_id": [{1}], "min_item_num": [{2}], "max_item_num": [{2}],
			"min_rand_pos": [0], "max_rand_pos": [10000])",
		              id, item, count) +
		       "}]";
	}
	/// Lets something else happen on every box. It has the drop 9001, unless the columns say otherwise.
	void PutEverywhere(int kind, const std::string &columns) {
		Change(CSV::lostland_event_def::ms_table,
		       "[{" + Format(R"("id": 9001, "event_type": {0}, )", kind) + columns + "}]");
	}
	/// Sets out with so much resource value, without a screen.
	void SetOut(double value) {
		land().ResourceValue = value;
		LostLandModule::InitLostLandInfo(1);
	}
	/// The clock goes on while nothing of the game runs.
	static void Later(double seconds) { Clock::Skip(seconds); }
	static int Owned(int type, int id) { return BackpackModule::GetPropNum(type, id); }

private:
	std::vector<std::shared_ptr<ChangedRows>> rows;
};
