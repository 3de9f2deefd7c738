#pragma once

#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/world/ExplorationSchedule.h"
#include "tests/game/net/LoggedIn.h"
#include "tests/game/world/NewGame.h"

/// The same in a game that was saved and then continued, as the mail box needs it.
class LoggedInGame : public LoggedIn {
protected:
	void SetUp() override {
		LoggedIn::SetUp();
		EnterNewGame(true, true);
		PlayerData::Me->explorationSchedule->GuideID = 50;
		SlotSave::Begin(0);
		SlotSave::End();
		Kill();
	}

	/// Without warning; then the player logs in and goes on with what was saved.
	void Kill() {
		game.Restart();
		LoadPanel::ClosePanel("StatementPanel");
		Online::LogIn(game);
		Continue();
	}
	static void Continue() {
		PlayerData::Clear();
		ASSERT_TRUE(PlayerData::Load(FileSaveData::Me->FolderOf(0)));
		MainApp::Me->IsStart();
	}
};
