#include "game/app/GameCDManager.h"
#include "tables/animal_attack_def.h"
#include "tables/monster_grow.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/tasks/Calendar.h"

#include <gtest/gtest.h>

TEST(GameCDManager, TimesComeFromTheirTables) {
	OnlyRows herds(CSV::monster_grow::ms_table, R"([{"id": 3, "renew": 1.5}])");
	OnlyRows attacks(CSV::animal_attack_def::ms_table, R"([{"id": 1, "animal_attack_time": 12}])");
	EXPECT_EQ(GameCDManager::GetMonsterRaceReliveCD(1001, 3), 1.5f);
	EXPECT_EQ(GameCDManager::GetMonsterRaceReliveCD(1001, 4), 0);
	EXPECT_EQ(GameCDManager::HomeInvationCD(), 12);
	EXPECT_EQ(GameCDManager::ArmorRepairTime(), 8);
	EXPECT_EQ(GameCDManager::GetSnaresCD(-1), 0);
}

/// What a died-out herd's marker counts down is when it comes back.
TEST(GameCDManager, HerdsAreBackSoonerDuringTheirFestival) {
	Game game;
	OnlyRows herds(CSV::monster_grow::ms_table, R"([{"id": 3, "renew": 3}])");
	SetCalendar({2026, 5, 1});
	EXPECT_EQ(GameCDManager::GetMonsterRaceReliveCD(1001, 3), 3);
	SetCalendar({2026, 7, 1});
	EXPECT_EQ(GameCDManager::HerdPace(), 1.5f);
	EXPECT_EQ(GameCDManager::GetMonsterRaceReliveCD(1001, 3), 2);
}
