#include "game/world/EnterGameModule.h"
#include "engine/files/Files.h"
#include "game/app/Log.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/TimeSchedule.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

namespace {

/// Real seconds of a world day.
constexpr double Day = 432;

class EnterGame : public testing::Test {
protected:
	Game game;

	void NewGame() {
		FileSaveData::Me->FileList[0] = "new";
		PlayerData::Clear();
		Hero::CreateHero(0, 1, "Ann SVR");
		EnterGameModule::CreateGame();
		MainApp::Me->IsStart();
	}
	void Continue() {
		PlayerData::Clear();
		ASSERT_TRUE(PlayerData::Load(FileSaveData::Me->FolderOf(0)));
		EnterGameModule::ContinueGame(true);
		MainApp::Me->IsStart();
	}
};

TEST_F(EnterGame, LivesThroughDaysAndGoesOnAfterARestart) {
	NewGame();
	EXPECT_EQ(PlayerData::GetHero()->MoveState.MapID, 1001);
	EXPECT_EQ(PlayerData::Me->explorationSchedule->GuideID, -1);
	game.Pass(2.2 * Day);
	EXPECT_EQ(TimeSchedule::GetDay(), 2);
	SlotSave::End();
	auto time = PlayerData::GetWorldInfo()->TheWorldTimeLong;

	game.Restart();
	Continue();
	EXPECT_EQ(TimeSchedule::GetDay(), 2);
	EXPECT_LT(PlayerData::GetWorldInfo()->TheWorldTimeLong, time);
	game.Pass(Day);
	EXPECT_EQ(TimeSchedule::GetDay(), 3);
	EXPECT_EQ(Files::Read(Log::GetLogPath()).value_or(""), "");
}

} // namespace
