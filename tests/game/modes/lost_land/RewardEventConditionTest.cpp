/*
 * Weighs numbered conditions against a player whose save and tables hold known numbers. The same
 * conditions are asked in two ways: RewardEventCondition tells progress and state for events,
 * while ArtifactModule tells whether an effect is open and how often it counts. The first test
 * covers the conditions that compare a value with a threshold, the second those that answer
 * differently. The last one joins several conditions in one event row. Expected values follow from
 * the fixture, so a change there must be carried into the case lists.
 */
#include "game/modes/lost_land/RewardEventCondition.h"

#include "game/items/Backpack.h"
#include "game/items/PropModule.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/artifact_def.h"
#include "tables/equipment_def.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"
#include "tables/lostland_map_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

namespace {

using Condition = RewardEventCondition;

/// A player who has a little of everything.
class RewardEventConditions : public testing::Test {
protected:
	static constexpr int Day = 86400, Wood = 10002, Club = 1021;
	Game game;

	// The table members below are built before this body runs, so the game begins with those rows
	// already in place. The local name artifacts hides the member of the same name.
	RewardEventConditions() {
		game.Begin("ashore");
		// One second short of eleven full days, so condition 3 has to round down: (11 * 86400 - 1)
		// / 86400 is 10.
		PlayerData::GetWorldInfo()->TheWorldTimeLong = 11 * Day - 1;
		PlayerData::GetbackpackInfo()->PropList = {PropModule::CreatProp(1, Wood, 9)};
		auto &artifacts = PlayerData::Me->artifactBag->ArtifactDic;
		for (auto [id, stars] : {std::pair{1, 3}, {2, 4}, {3, 5}})
			artifacts[std::to_string(id)] = std::make_shared<ArtifactInfo>(ArtifactInfo{.ID = id, .AdvanceLv = stars});
		GameInfoData::Me->miningSystem->depthInt = 75;
		LostLandInfo &land = *PlayerData::Me->ThisLostLandInfo;
		land.MapID = 1;
		// This is a percentage on top of materials_limit: 1000 and 20 percent more make the 1200
		// that condition 10 expects.
		land.AddResourceValueLimit = 20;
		land.ExploreBoxNumDic["1"] = 7;
		land.ExploreBoxNumDic["2"] = 5;
		land.AllExpendsDic["3"] = 40;
		land.WinBossTimes["9"] = 4;
		land.SkillsLearnedList = {21};
		land.UnLockBox = {101};
		land.lostLandAltars.Lv = 6;
	}
	OnlyRows artifacts{CSV::artifact_def::ms_table, R"([{"id": 1, "color": 2}, {"id": 2, "color": 3}])"}; // none of 3
	OnlyRows maps{CSV::lostland_map_def::ms_table, R"([{"id": 1, "materials_limit": 1000}])"};
	OnlyRows boxes{
	    CSV::lostland_grid_def::ms_table,
	    R"([{"id": 101, "map_id": 1, "is_locked": 1}, {"id": 102, "map_id": 1}, {"id": 103, "map_id": 2, "is_locked": 1}])"};
};

} // namespace

TEST_F(RewardEventConditions, CompareAndCountTheSameValues) {
	ChangedRows club(CSV::equipment_def::ms_table, R"([{"id": 1021, "harm": 12}])");
	struct {
		int id, para1, para2, value;
		bool isCounted; ///< by the effects of artifacts
	} const cases[] = {
	    {1, 0, Attributes::Hp, int(Hero::GetHeroAttrib(Attributes::Hp)), false},
	    {2, Club, Attributes::FirstAttack, 12, false},
	    {3, 0, 0, 10, true},
	    {4, 1, 0, 7, true},
	    {4, -1, 0, 12, true},
	    {4, 8, 0, 0, true},
	    {5, 0, 3, 40, true},
	    {6, 0, 0, 12, true},
	    {7, 0, 0, 1, true},
	    {8, 0, 0, 1, true},
	    {9, 0, 0, 3, true},
	    {10, 0, 0, 1200, true},
	    {11, 1, Wood, 9, false},
	    {12, 2, 0, 4, false},
	    {13, 9, 0, 4, true},
	    {15, 0, 0, 6, false},
	};
	for (auto [id, para1, para2, value, isCounted] : cases) {
		SCOPED_TRACE(id);
		EXPECT_EQ(Condition::GetConditionProgress(id, para1, para2, 0), float(value));
		EXPECT_TRUE(Condition::GetConditionState(id, para1, para2, value));
		// The value itself is enough and one more is too much, which pins the comparison to "at
		// least".
		EXPECT_FALSE(Condition::GetConditionState(id, para1, para2, value + 1));
		// A counted condition tells how often the last parameter fits into the value, so 40 with a
		// parameter of 3 gives 13. The others give 1.
		EXPECT_EQ(ArtifactModule::GetConditionPara(id, para1, para2, 3), isCounted ? value / 3 : 1);
		// A last parameter of 0 must not be divided by. Condition 13 then gives its plain value 4,
		// and the other counted ones give 0.
		EXPECT_EQ(ArtifactModule::GetConditionPara(id, para1, para2, 0), id == 13 ? 4 : isCounted ? 0 : 1);
	}
}

// State and progress may disagree here. Condition 14 holds for the learned skill 21 although its
// progress 1 is below the 5 asked for, and condition 24 does not hold although 75 is above 10, yet
// it counts 75 / 10 = 7 times.
TEST_F(RewardEventConditions, SomeHoldInWaysOfTheirOwn) {
	struct {
		int id, para1, para2, para3;
		bool holds;
		float progress;
		bool isOpen; ///< for an effect of an artifact
		int count;
	} const cases[] = {
	    // Nothing of that kind is less than 0.
	    {5, 0, 8, 0, false, 0, true, 0},
	    {12, 8, 0, 0, false, 0, false, 1},
	    {13, 8, 0, -1, false, 0, true, 0},
	    {14, 21, 0, 5, true, 1, true, 1},
	    {14, 22, 0, 0, false, 0, false, 1},
	    // Boxes that are locked from the start: one that was opened, one that was not, none.
	    {16, 1, 0, 0, true, 0, true, 1},
	    {16, 2, 0, 0, false, 0, true, 1},
	    {16, 3, 0, 0, true, 0, true, 1},
	    {24, 0, 0, 10, false, 75, true, 7},
	    {0, 0, 0, 0, false, 0, true, 1},
	    {17, 0, 0, 0, false, 0, true, 1},
	};
	for (auto [id, para1, para2, para3, holds, progress, isOpen, count] : cases) {
		SCOPED_TRACE(testing::Message() << id << " " << para1);
		EXPECT_EQ(Condition::GetConditionState(id, para1, para2, para3), holds);
		EXPECT_EQ(Condition::GetConditionProgress(id, para1, para2, para3), progress);
		// Being open for an effect is not the same as the state: conditions 0, 16 and 17 are open
		// even in the rows where they do not hold.
		EXPECT_EQ(ArtifactModule::ConditionIsEnough(id, para1, para2, para3), isOpen);
		EXPECT_EQ(ArtifactModule::GetConditionPara(id, para1, para2, para3), count);
	}
}

TEST_F(RewardEventConditions, AnEventWantsAllOfItsTerms) {
	auto gives = [](const std::string &terms) {
		OnlyRows events(CSV::lostland_event_def::ms_table,
		                R"([{"id": 1, "event_paras1": [0, 0], "event_paras2": [0, 0])" + terms + "}]");
		return Condition::GetEventState(1);
	};
	EXPECT_TRUE(gives(R"(, "term_ids": [3, 9], "event_paras3": [10.9, 3.2])")) << "whole numbers count";
	// The first term is met with 10, but condition 9 has only 3 of the 4 wanted, and one failing
	// term is enough.
	EXPECT_FALSE(gives(R"(, "term_ids": [3, 9], "event_paras3": [10, 4])"));
	// Condition 0 does not hold, so a listed term of 0 keeps the event back, unlike a row without
	// terms.
	EXPECT_FALSE(gives(R"(, "term_ids": [0], "event_paras3": [0])"));
	EXPECT_TRUE(gives(""));
}
