/*
 * Checks that waiting times are read from the tables, with two of them cut down to a single known
 * row.
 */
#include "game/app/GameCDManager.h"
#include "tables/animal_attack_def.h"
#include "tables/monster_grow.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

TEST(GameCDManager, TimesComeFromTheirTables) {
	OnlyRows herds(CSV::monster_grow::ms_table, R"([{"id": 3, "renew": 1.5}])");
	OnlyRows attacks(CSV::animal_attack_def::ms_table, R"([{"id": 1, "animal_attack_time": 12}])");
	EXPECT_EQ(GameCDManager::GetMonsterRaceReliveCD(1001, 3), 1.5f);
	// Only row 3 is there, and a missing row means no wait.
	EXPECT_EQ(GameCDManager::GetMonsterRaceReliveCD(1001, 4), 0);
	EXPECT_EQ(GameCDManager::HomeInvationCD(), 12);
	EXPECT_EQ(GameCDManager::ArmorRepairTime(), 8);
	EXPECT_EQ(GameCDManager::GetSnaresCD(-1), 0);
}
