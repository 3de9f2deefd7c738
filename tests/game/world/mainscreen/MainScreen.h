#pragma once

#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/world/EnterGameModule.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/MainPanel.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/game/ui/Playing.h"

/// A new game with the main screen open.
class MainScreen : public PlayingTest {
public:
	static void Enter() {
		LoadPanel::ClosePanel("StatementPanel");
		FileSaveData::Me->FileList[0] = "new";
		PlayerData::Clear();
		Hero::CreateHero(0, 1, "Ann");
		EnterGameModule::CreateGame();
		Game::Pass(1);
	}

protected:
	void SetUp() override { Enter(); }
	static NodeRef Widget(const std::string &path) { return Canvas::Node()->At("MainPanel")->At(path); }
	static WorldBaseInfo &World() { return *PlayerData::GetWorldInfo(); }
	static ExplorationSchedule &Progress() { return *PlayerData::Me->explorationSchedule; }
};
