/*
 * Checks how herds of monsters are set up, die out, come back, breed and press on one another. A
 * test puts its own few rows into the tables through OnlyRows, then calls the steps of Monster by
 * hand and moves the world's time itself, so no clock has to run. The herds lie in the player's
 * RaceDic under their id as text. Most results are compared through Teams, which shows the herd's
 * total beside its teams, so a total that no longer fits them is noticed.
 */
#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/FileShopInfo.h"
#include "game/units/Monster.h"
#include "game/units/RaceInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/game_para.h"
#include "tables/holiday_def.h"
#include "tables/monster_grow.h"
#include "tables/monster_nameplate.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

class MonsterHerdsTest : public testing::Test {
protected:
	// Season 51 selects the first of the four values in the season columns, 52 the second. The
	// time of 1000 is what later appears as DeadTime "1000".
	MonsterHerdsTest() {
		PlayerData::Clear();
		PlayerData::GetWorldInfo()->SeasonID = 51;
		PlayerData::GetWorldInfo()->TheWorldTimeLong = 1000;
	}
	~MonsterHerdsTest() { ResetGlobals(); }

	// Use it for herds that exist; the entry is dereferenced without a check.
	static RaceInfo &Herd(int id) { return *PlayerData::Me->RaceDic[AsText(id)]; }
	/// A herd and its teams, each with its largest size: "5: 2/4 3/4".
	static std::string Teams(int id) {
		std::string text = Format("{0}:", Herd(id).Num);
		for (const auto &team : Herd(id).RaceModelList) text += Format(" {0}/{1}", team.Num, team.MaxNum);
		return text;
	}
	// Replaces a herd that is already there. Its total is not set here, so ResetRaceNum has to
	// follow to bring it in line with the teams.
	static void Make(int id, std::vector<RaceModelInfo> teams) {
		PlayerData::Me->RaceDic[AsText(id)] =
		    std::make_shared<RaceInfo>(RaceInfo{.ID = id, .RaceModelList = std::move(teams)});
		Monster::ResetRaceNum(id);
	}
};

TEST_F(MonsterHerdsTest, BeginAtTheirSize) {
	OnlyRows rows(CSV::monster_grow::ms_table, R"([
		{"id": 1, "base_unit_num": 5, "breed_probability": 1, "max_unit_num": 8, "monster_team_num": 2,
			"monster_team_include_num": [2, 3], "monster_team_max_num": [4, 12], "monster_grow_unit_position_x": [10, 20],
			"monster_grow_unit_position_y": [30, 40]},
		{"id": 2, "base_unit_num": 4, "max_unit_num": 9, "monster_team_num": 3, "monster_team_include_num": [2, 2],
			"monster_team_max_num": [2, 2]},
		{"id": 3, "base_unit_num": 4, "max_unit_num": 9}])");
	for (int id : {1, 2, 3, 4}) Monster::AddRace(id);
	// The second team's 12 is cut to the herd's max_unit_num of 8. In herd 2, 9 - 4 leaves 5 to
	// share, which is 2 more for each of two teams. Herd 3 describes no team and stays empty, and
	// id 4 has no row.
	EXPECT_EQ(Teams(1), "5: 2/4 3/8");
	EXPECT_EQ(Herd(1).RaceModelList[1].y, 40);
	EXPECT_EQ(Herd(1).DeadTime, "1000");
	EXPECT_EQ(Teams(2), "8: 4/4 4/4") << "what does not breed is complete: 5 more for the two teams that are described";
	EXPECT_EQ(Teams(3), "0:");
	EXPECT_EQ(Monster::GetRaceNum(4), 0);

	PlayerData::Me->ThisFileShopInfo->TalentList = {101, 105};
	// Each share is rounded down by itself: 1.8 becomes 1 and 0.9 becomes 0. Rounding their sum
	// would give 11.
	EXPECT_EQ(Monster::MonsterMaxNum(2), 10); // 9 and a fifth; a tenth of it is none
	// Sets a size and a place that the row does not allow. The 50 count as 9, which makes 12 with
	// the other team's 3, and the reset puts x back to 10.
	Herd(1).RaceModelList[0] = {.MaxNum = 99, .Num = 50, .x = 1};
	EXPECT_EQ(Monster::GetRaceNum(1), 12) << "9 at the most in a team";
	Monster::ResetMonsterPosition();
	EXPECT_EQ(Herd(1).RaceModelList[0].x, 10);
	// A missing team is put back by the reset as well.
	Herd(2).RaceModelList.pop_back();
	Monster::ResetMonsterPosition();
	EXPECT_EQ(Herd(2).RaceModelList.size(), 2u);
}

TEST_F(MonsterHerdsTest, ComeBackSomeDaysAfterTheLastWasKilled) {
	OnlyRows rows(CSV::monster_grow::ms_table, R"([{"id": 1, "base_unit_num": 2, "breed_probability": 1,
		"die_season_para": [0], "breed_season_para": [0], "max_unit_num": 2, "monster_team_num": 1,
		"monster_team_include_num": [2], "monster_team_max_num": [2], "renew": 2},
		{"id": 2, "base_unit_num": 1, "max_unit_num": 1, "monster_team_num": 1, "monster_team_include_num": [1],
			"monster_team_max_num": [1]},
		{"id": 3, "monster_name": "场景单位树"}])");
	OnlyRows plates(CSV::monster_nameplate::ms_table, R"([{"id": 1, "instance_id": 1001}])");
	// No herd was added before, so this step has to create them; row 3 must stay out.
	Monster::MonsterReLive();
	EXPECT_FALSE(PlayerData::Me->RaceDic.Contains("3"));
	int64_t &now = PlayerData::GetWorldInfo()->TheWorldTimeLong;
	now = 5000;
	// One blow more than the herd has members, then one with a 7 although the herd has a single
	// team. Neither may upset the count.
	for (int times = 0; times < 3; times++) Monster::KillMonster(1, 0);
	Monster::KillMonster(1, 7);
	Monster::KillMonster(2, 0);
	EXPECT_EQ(Herd(1).DeadTime, "5000");
	for (auto step : {Monster::MonsterReLive, Monster::MonsterGrow}) {
		// A copy of the dead herd, taken before the step revives it. It is put back at the end of
		// the round, so the second step starts from the same state.
		auto dead = std::make_shared<RaceInfo>(Herd(1));
		// Ten seconds before the two days are over the herd is still away; one second later it is
		// back. now is a reference, so writing it moves the world's time.
		now = 5000 + 2 * 86400 - 10;
		step();
		EXPECT_EQ(Monster::GetRaceNum(1), 0);
		EXPECT_EQ(Herd(1).MapID, 1001);
		now++;
		step();
		EXPECT_EQ(Monster::GetRaceNum(1), 2);
		EXPECT_EQ(Monster::GetRaceNum(2), 0) << "never renewed";
		PlayerData::Me->RaceDic["1"] = dead;
	}
}

TEST_F(MonsterHerdsTest, TellHowLongTheyAreAwayDuringAFestivalToo) {
	OnlyRows rows(CSV::monster_grow::ms_table, R"([{"id": 1, "base_unit_num": 1, "max_unit_num": 1,
		"monster_team_num": 1, "monster_team_include_num": [1], "monster_team_max_num": [1], "renew": 2}])");
	OnlyRows festival(CSV::holiday_def::ms_table, R"([{"id": 4, "start_time": [0, 6, 1], "end_time": [0, 8, 31]}])");
	OnlyRows quicker(CSV::game_para::ms_table, R"([{"id": 46, "para": 1.5}])");
	double tideFeast = double(DateTime{2026, 7, 1}.Seconds());
	// Shifts the real time by the distance between now and a day within the festival's row, so the
	// result does not depend on when the test runs.
	TimeSystem::Me().RealTime += tideFeast - TimeFormat::GetNowSecondsTime();
	Monster::AddRace(1);
	Monster::KillMonster(1, 0);
	double wait = Monster::SecondsUntilBack(1);
	// Two days are 172800 seconds, and the 1.5 shortens them to 115200. The herd is then back nine
	// seconds before that time, as it is without a festival.
	EXPECT_NEAR(wait, 2 * 86400 / 1.5, 1);
	PlayerData::GetWorldInfo()->TheWorldTimeLong += int64_t(wait) - 10;
	Monster::MonsterReLive();
	EXPECT_EQ(Monster::GetRaceNum(1), 0);
	PlayerData::GetWorldInfo()->TheWorldTimeLong++;
	Monster::MonsterReLive();
	EXPECT_EQ(Monster::GetRaceNum(1), 1);
}

/// A player who clears one place finds others of the kind elsewhere, and none there for a while.
TEST_F(MonsterHerdsTest, ATeamThatIsGoneStaysAwayWhileOthersOfItsHerdLive) {
	OnlyRows rows(CSV::monster_grow::ms_table, R"([{"id": 1, "base_unit_num": 4, "breed_probability": 10000,
		"die_season_para": [0], "breed_season_para": [0], "max_unit_num": 9, "monster_team_num": 2,
		"monster_team_include_num": [2, 2], "monster_team_max_num": [4, 4], "renew": 1}])");
	OnlyRows plates(CSV::monster_nameplate::ms_table, R"([{"id": 1, "instance_id": 1001}])");
	Monster::AddRace(1);
	// Empties one team and leaves the other its 2, so the herd as a whole has not died. Five days
	// are longer than its renew of 1, yet growth must come to the living team alone.
	Herd(1).RaceModelList[0].Num = 0;
	for (int day = 0; day < 5; day++) {
		PlayerData::GetWorldInfo()->TheWorldTimeLong += 86400;
		Monster::MonsterGrow();
	}
	EXPECT_EQ(Herd(1).RaceModelList[0].Num, 0);
	EXPECT_GT(Herd(1).RaceModelList[1].Num, 2);
}

TEST_F(MonsterHerdsTest, BreedAndDieBySeason) {
	OnlyRows rows(CSV::monster_grow::ms_table, R"([
		{"id": 1, "breed_probability": 10000, "breed_season_para": [0, -1, 0, 0], "die_season_para": [0, 0, 0, 0],
			"max_unit_num": 20, "renew": 1},
		{"id": 2, "breed_probability": 1, "breed_season_para": [-1, -1, -1, -1], "die_probability": 5000,
			"die_season_para": [-1, 1, 0, 0], "max_unit_num": 20, "renew": 1},
		{"id": 3, "die_season_para": [0, 0, 0, 0], "breed_season_para": [0, 0, 0, 0], "max_unit_num": 6, "renew": 1}])");
	Make(1, {{.MaxNum = 4, .Num = 3}, {.MaxNum = 9, .Num = 2}});
	Make(2, {{.MaxNum = 4, .Num = 3}});
	Make(3, {{.MaxNum = 4, .Num = 3}});
	// Herd 1 doubles from 3 and 2 to 6 and 4, which lifts the first team's largest size from 4 to
	// 6. Herd 3 gains as many as its room does: 4 to 6 is 2 more, so 3 become 5. Herd 2 has -1 for
	// this season in both columns and stays as it is.
	Monster::MonsterGrow();
	EXPECT_EQ(Teams(1), "10: 6/6 4/9") << "each has a young one, and the team may grow";
	EXPECT_EQ(Teams(2), "3: 3/4");
	EXPECT_EQ(Teams(3), "5: 5/6") << "what does not breed fills up when there is more room";
	// The second values apply now: herd 1 has -1 and stops breeding, herd 2 has 1 and dies out.
	PlayerData::GetWorldInfo()->SeasonID = 52;
	Monster::MonsterGrow();
	EXPECT_EQ(Teams(1), "10: 6/6 4/9");
	EXPECT_EQ(Teams(2), "0: 0/4");
	EXPECT_EQ(Herd(2).DeadTime, "1000");
	PlayerData::GetWorldInfo()->SeasonID = 53;
	// Doubling once more brings 10 to 20, so the second round has to stop at max_unit_num.
	Monster::MonsterGrow();
	Monster::MonsterGrow();
	EXPECT_EQ(Herd(1).Num, 20) << "no more than there is room for";
}

TEST_F(MonsterHerdsTest, PushOthersUpAndDown) {
	// Each row does (2 ^ (size / largest) - 2 ^ balance) × size before × weight to herd 9.
	auto push = [](int before, const char *balance, int weight, std::vector<RaceModelInfo> others, int most = 10) {
		// Herd 1 is made with 10 members, so with most at 10 its size / largest is 1. The row also
		// names herd 8, which does not exist and must do no harm.
		OnlyRows rows(CSV::monster_grow::ms_table, Format(R"([{"id": 1, "max_unit_num": {2}, "influence_unit": [9, 8],
			"base_balance_para": [2, 2], "balance_para": [{0}, 0], "influence_para": [{1}, 5]},
			{"id": 9, "max_unit_num": 10}])",
		                                                  balance, weight, most));
		Make(1, {{.MaxNum = 10, .Num = 10}});
		Make(9, std::move(others));
		Monster::MonsterRelation(1, before);
		return Teams(9);
	};
	// 2 ^ 1 - 2 ^ 0 is 1, 2 ^ 1 - 2 ^ 1 is 0, 2 ^ 1 - 2 ^ 2 is -2.
	EXPECT_EQ(push(3, "0", 1, {{.MaxNum = 2, .Num = 2}, {.MaxNum = 5, .Num = 1}}), "6: 4/4 2/5");
	// The push is -3, taken from the teams in order: the second loses its 2 and the third 1.
	EXPECT_EQ(push(3, "0", -1, {{.MaxNum = 4}, {.MaxNum = 4, .Num = 2}, {.MaxNum = 4, .Num = 3}}), "2: 0/4 0/4 2/4");
	EXPECT_EQ(push(9, "1", 5, {{.MaxNum = 4, .Num = 4}}), "4: 4/4");
	// The push of 50 ends at herd 9's max_unit_num of 10, and the team's largest size grows along.
	// A herd that is already above it, as the 16 below, is not cut back.
	EXPECT_EQ(push(50, "0", 1, {{.MaxNum = 4, .Num = 4}}), "10: 10/10");
	EXPECT_EQ(push(50, "0", 1, {{.MaxNum = 8, .Num = 8}, {.MaxNum = 8, .Num = 8}}), "16: 8/8 8/8")
	    << "more than there is room for";
	// With most at 0 there is no largest size to divide by, and the push is left out.
	EXPECT_EQ(push(3, "0", 1, {{.MaxNum = 4, .Num = 4}}, 0), "4: 4/4");
	EXPECT_EQ(push(3, "0", 1, {{.MaxNum = 4}}), "0: 0/4") << "nothing comes from nothing";
	// A herd that was empty before the push has not died of it, so it gets no time of death.
	EXPECT_EQ(Herd(9).DeadTime, "0");
	// (2 - 4) × 4 is -8, more than the 4 there are. The herd stops at 0 and, unlike the one
	// before, is marked with the time.
	EXPECT_EQ(push(4, "2", 1, {{.MaxNum = 4, .Num = 4}}), "0: 0/4");
	EXPECT_EQ(Herd(9).DeadTime, "1000");
}

TEST_F(MonsterHerdsTest, StrongerBossesTakeOver) {
	Make(5, {{.MaxNum = 1, .Num = 1}});
	auto &stronger = FileSaveData::Me->GProperty.functionAccess.BossStrengthDic;
	// Herd 5 is there and is replaced by 6. Herd 7 is not, so no 8 may appear, and the second
	// round must change nothing more.
	stronger["5"] = 6;
	stronger["7"] = 8;
	for (int times = 0; times < 2; times++) {
		Monster::StrengthenBoss();
		EXPECT_EQ(PlayerData::Me->RaceDic.size(), 1u);
		EXPECT_EQ(Herd(6).ID, 6);
	}
	// The dictionary belongs to FileSaveData and not to the player's data that the constructor
	// clears, so the test empties it itself.
	stronger.Clear();
}
