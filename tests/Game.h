#pragma once

#include "engine/Engine.h"
#include "engine/base/Random.h"
#include "engine/draw/Video.h"
#include "engine/files/Paths.h"
#include "engine/plays/PlayHand.h"
#include "engine/scene/Clock.h"
#include "game/app/MainApp.h"
#include "game/app/StartScene.h"
#include "game/net/LocalService.h"
#include "game/plays/PreparedGame.h"
#include "game/save/SlotSave.h"
#include "tests/SourceFolder.h"
#include "tests/TempFolder.h"

#include <string>

/// The whole program without a window, on made-up time and a data folder of its own.
class Game {
public:
	TempFolder data;

	/// Starts for the store with that number; 110 needs none.
	explicit Game(const std::string &platform = "110") { Start(platform); }
	~Game() {
		Engine::End();
		Paths::SetData(before);
	}
	/// Ends without warning, as if the power had failed, and starts again on the same data.
	void Restart(const std::string &platform = "110") {
		date = Clock::Date();
		Engine::End();
		Start(platform);
	}
	/// Goes on from a prepared game of tests/plays/games, as the command `begin` of a play does.
	void Begin(const std::string &name) {
		auto problem = PreparedGame::Save(SourceFolder() + "/tests/plays/games/" + name + ".json");
		if (!problem) Restart(), problem = PlayHand().Do("resume");
		if (problem) throw std::runtime_error(name + ": " + *problem);
	}
	/// Starts the game's own service, now and at every restart. See tests/game/net/Online.h for a login.
	void GoOnline() {
		isOnline = true;
		LocalService::Start(1);
	}
	/// Whether the next restarts have the service.
	void StartsOnline(bool online) { isOnline = online; }
	/// The present state is on the disk afterwards, also when another save was being written.
	static void Save() {
		SlotSave::End();
		MainApp::Me->SaveFile(false);
		SlotSave::End();
	}
	static void Pass(double seconds) {
		for (int frames = int(seconds * 60 + 0.5); frames > 0; frames--) Engine::Step(1 / 60.0f);
	}

private:
	void Start(const std::string &platform) {
		Paths::SetData(data.path);
		Clock::SetDate(date);
		Random::Seed(1);
		setenv("LC_ALL", "C", 1);
		Video::Open({.headless = true, .width = 1024, .height = 768});
		StartScene::Build();
		if (isOnline) GoOnline();
		MainApp::Me->SetPlatform(platform);
	}
	bool isOnline = false;
	std::string before = Paths::Data();
	double date = 1772413200; ///< 2026-03-02 09:00 on the clock of UTC+8
};
