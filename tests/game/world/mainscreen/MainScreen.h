/*
 * Opens a new game on the main screen for each test and gives short ways to its widgets and state.
 * Enter is static, so tests that make their own Game for several screens can call it too.
 */
#pragma once

#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tests/game/ui/Playing.h"
#include "tests/game/world/NewGame.h"

/// A new game with the main screen open.
class MainScreen : public PlayingTest {
public:
	static void Enter() {
		LoadPanel::ClosePanel("StatementPanel");
		EnterNewGame();
		Game::Pass(1);
	}

protected:
	void SetUp() override { Enter(); }
	static NodeRef Widget(const std::string &path) { return Canvas::Node()->At("MainPanel")->At(path); }
	static WorldBaseInfo &World() { return *PlayerData::GetWorldInfo(); }
	static ExplorationSchedule &Progress() { return *PlayerData::Me->explorationSchedule; }
};
