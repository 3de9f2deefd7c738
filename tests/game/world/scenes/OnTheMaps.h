#pragma once

#include "engine/base/Report.h"
#include "game/app/MainApp.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"
#include "tests/game/world/NewGame.h"

/// A new game behind its tutorial, with the hero on the beach.
class OnTheMaps : public PlayingTest {
protected:
	std::vector<std::string> errors; ///< that were reported

	void SetUp() override { Begin(true); }
	void TearDown() override { ListenToReports({}); }
	void Begin(bool skipsTutorial) {
		PlayingTest::SetUp();
		EnterNewGame(skipsTutorial);
		MainApp::Me->IsStart();
		game.Pass(1);
		ListenToReports([this](Severity severity, std::string_view text) {
			if (severity == Severity::Error) errors.emplace_back(text);
		});
	}
	/// Saves, is killed, and goes on from the save.
	void SaveAndRestart() {
		Do("later 1s");
		Do("wait 0.02");
		game.Restart();
		PlayingTest::SetUp();
		PlayerData::Clear();
		ASSERT_TRUE(PlayerData::Load(FileSaveData::Me->FolderOf(0)));
		EnterGameModule::ContinueGame(true);
		MainApp::Me->IsStart();
	}
	/// Without what the map has to tell on arrival.
	void Enter(int map) {
		MapJumpModule::MapJump(map, true);
		game.Pass(0.1);
	}
	/// Closes all that lies over the map.
	void Tidy() {
		LoadPanel::ClearPanel();
		for (const char *panel : {"HintPlotPanel", "PlotPanel", "PropInfoPanel"}) LoadPanel::ClosePanel(panel);
		game.Pass(0.05);
	}
	void TapOnScene(const std::string &path) {
		Do("bring SceneMapPanel/Image/" + path);
		Do("tap SceneMapPanel/Image/" + path);
	}
	void TapWidget(int id) { TapOnScene("WidgetList/" + AsText(id) + "/Image"); }

	static NodeRef At(const std::string &path) { return Canvas::Node()->Child(path); }
	static bool IsSeen(const std::string &path) { return At(path) && At(path)->Visible(); }
	static WorldBaseInfo &World() { return *PlayerData::GetWorldInfo(); }
	static HeroInfo &TheHero() { return *PlayerData::GetHero(); }
};
