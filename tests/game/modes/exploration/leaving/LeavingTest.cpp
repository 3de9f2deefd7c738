/*
 * Checks the ways out of an exploration map: going home, dying, a run that has expired and a game
 * that was killed. Each time the hero must be back on the world map with its own season, while
 * what belongs to the run stays with the map. RunStars is tested on its own rows, first for the
 * rating of a run and then for what is recorded of it.
 */
#include "game/modes/exploration/Leaving.h"
#include "engine/base/Jobs.h"
#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "game/modes/exploration/OutMapFinishPanel.h"
#include "game/modes/exploration/leaving/RunStars.h"
#include "game/units/Hero.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/standard_def.h"
#include "tables/survive_instance_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/modes/exploration/Woods.h"

#include <gtest/gtest.h>

using namespace NewMap_2;

namespace {

constexpr int Winter = 100000, WorldMap = 100;
constexpr const char *WinterRow = R"([{"id": 100000, "birth_point_x": 3, "birth_point_y": 3, "start_season": 54,
	"enter_count": 2}])";

} // namespace

TEST(Leaving, BringsHimBackToHisSeasonAndKeepsWhatHeDid) {
	Woods woods;
	EXPECT_EQ(PlayerData::GetWorldInfo()->SeasonID, 53);
	woods.Visit().outBackpack.DropProp_OutMap(1, 10000, 5);
	woods.Visit().playerData.liveDay = 3;
	// A day and an hour in seconds, so that time has passed on the map before he leaves.
	PlayerData::GetWorldInfo()->TheWorldTimeLong += 90000;
	Leaving::GoHome();
	woods.game.Pass(1);
	EXPECT_EQ(woods.Info().MoveState.MapID, WorldMap);
	EXPECT_EQ(PlayerData::GetWorldInfo()->SeasonID, 51);
	EXPECT_FALSE(NewSceneMapPanel::Me);
	// The stones are not carried home; they wait in the map's backup and are there again after the
	// second entry.
	EXPECT_EQ(woods.Visit().outBackpack.GetPropCount(1, 10000), 0);

	PlayerData::GetWorldInfo()->TheWorldTimeLong += 10 * 86400;
	// Read from the backup and not taken as 3, since the time spent on the map may have moved it.
	// The ten days at home must then add nothing.
	int lived = OutMapUtil::GetOutMapBackupData(Woods::Map)->playerData.liveDay;
	woods.Enter();
	EXPECT_EQ(woods.Visit().outBackpack.GetPropCount(1, 10000), 5);
	EXPECT_EQ(woods.Visit().playerData.liveDay, lived) << "days elsewhere do not count";
}

TEST(Leaving, ASeasonThatHasBegunOnTheWayGoesOnAfterwards) {
	Woods woods(false);
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	MapEntry::Prepare(Woods::Map);
	// The season changes between Prepare and IntoMap. Coming home must bring back this 52, so it
	// may not be a value remembered in Prepare.
	world.SeasonID = 52;
	OutMapUtil::IntoMap(Woods::Map);
	woods.game.Pass(3);
	EXPECT_EQ(world.SeasonID, 53) << "that of the woods";
	Leaving::GoHome();
	EXPECT_EQ(world.SeasonID, 52);
}

TEST(Leaving, NobodyDiesTwice) {
	Woods woods(false);
	ChangedRows maps(CSV::survive_instance_def::ms_table, WinterRow);
	woods.Enter(Winter);
	// One revival is already used, so this death leads to the panel that ends the run.
	woods.Visit().playerData.reliveTimes = 1;
	Hero::ChangeHeroHp(-100000);
	woods.game.Pass(1);
	ASSERT_TRUE(OutMapFinishPanel::Me);
	ASSERT_FALSE(PlayHand().Do("tap OutMapFinishPanel/TrueBtn"));
	woods.game.Pass(2);
	EXPECT_EQ(woods.Info().MoveState.MapID, WorldMap);
	// He comes home with about three tenths of his maximum. Arriving with 0 would make him die
	// again there and open the DeadPanel.
	EXPECT_NEAR(woods.Info().Hp, Hero::GetHeroAttrib(1) * 0.3, 20);
	EXPECT_FALSE(LoadPanel::PanelIsActive("DeadPanel"));
}

TEST(Leaving, ARunThatHasExpiredEndsOnTheWorldMap) {
	Woods woods(false);
	ChangedRows maps(CSV::survive_instance_def::ms_table, WinterRow);
	woods.Enter(Winter);
	EXPECT_EQ(PlayerData::GetWorldInfo()->SeasonID, 54);
	PlayerData::GetWorldInfo()->Temperature_Out = "-40";
	Game::Save();
	// The day passes between the save and the restart, so the run is found to be over when the
	// game is resumed.
	ASSERT_FALSE(PlayHand().Do("later 1d"));
	woods.game.Restart();
	ASSERT_FALSE(PlayHand().Do("resume"));
	EXPECT_EQ(woods.Info().MoveState.MapID, WorldMap);
	EXPECT_EQ(PlayerData::GetWorldInfo()->SeasonID, 51);
	EXPECT_GT(ToFloat(PlayerData::GetWorldInfo()->Temperature_Out), 0) << "the cold stays there";
	EXPECT_FALSE(NewSceneMapPanel::Me);
}

TEST(RunStars, AreCountedFromTheTopAndNeverLost) {
	Woods woods(false);
	ChangedRows maps(CSV::survive_instance_def::ms_table, WinterRow);
	// Star 3 asks for three things at once: no revival, a boss at level 2 and at most one use of
	// item 1 of type 101. Star 2 allows one revival, and star 1 asks for nothing.
	OnlyRows stars(CSV::standard_def::ms_table, R"([
		{"id": 1, "map_id": 100000, "star": 1},
		{"id": 2, "map_id": 100000, "star": 2, "condition_type": [1], "condition_parameter1": [1],
			"condition_parameter2": [0], "condition_parameter3": [0]},
		{"id": 3, "map_id": 100000, "star": 3, "condition_type": [1, 2, 3], "condition_parameter1": [0, 2, 101],
			"condition_parameter2": [0, 0, 1], "condition_parameter3": [0, 0, 1]}])");
	woods.Enter(Winter);
	auto map = OutMapUtil::GetOutMapData(Winter);
	int &revivals = woods.Visit().playerData.reliveTimes;
	auto used = [](int count) {
		return Records<PropInfo>{std::make_shared<PropInfo>(PropInfo{.ID = 1, .Type = 101, .Num = count})};
	};
	EXPECT_EQ(RunStars::Count(Winter, {}), 2) << "the boss has not grown";
	map->bossLV = 2;
	EXPECT_EQ(RunStars::Count(Winter, used(1)), 3);
	EXPECT_EQ(RunStars::Count(Winter, used(2)), 2);
	// Two revivals exceed the one that star 2 allows, so just star 1 is left although the boss has
	// grown.
	revivals = 2;
	EXPECT_EQ(RunStars::Count(Winter, {}), 1);
	RunStars::Win(Winter, 3);
	// The worse second win counts as a finish but must not lower the three stars already reached.
	RunStars::Win(Winter, 1);
	EXPECT_EQ(map->Explorability, 3);
	EXPECT_EQ(map->finishCount, 2);
	int entries = map->dayIntoCount;
	RunStars::MopUp(Winter);
	EXPECT_EQ(map->dayIntoCount, entries + 1);
}

TEST(Leaving, AfterAKillOutThereTheMainScreenStandsAsAlways) {
	auto portrait = [] { return Canvas::Node()->At("MainPanel/RightDown/Hero")->LocalPos(); };
	Woods woods(false);
	// Measured before the map is entered, to compare with the screen that is built after the
	// restart.
	Vec3 before = portrait();
	woods.Enter();
	Game::Save();
	woods.game.Restart();
	EXPECT_EQ(PlayHand().Do("resume"), std::nullopt);
	Leaving::GoHome();
	woods.game.Pass(1);
	EXPECT_EQ(portrait(), before);
}
