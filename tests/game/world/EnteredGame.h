#pragma once

#include "game/save/SlotSave.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "tests/Game.h"
#include "tests/game/world/NewGame.h"

#include <gtest/gtest.h>

/// A new game that has been entered, with its clock running.
class EnteredGame : public testing::Test {
protected:
	static constexpr double Day = 432, Hour = 18; ///< of the world, in real seconds

	std::vector<std::string> events; ///< that were reported: "name|key|value"
	Game game;

	void SetUp() override {
		Begin();
		Listen();
	}
	void Begin() {
		EnterNewGame();
		MainApp::Me->IsStart();
	}
	/// Kills the game without a warning and goes on with what was saved.
	void Restart() {
		game.Restart();
		PlayerData::Clear();
		ASSERT_TRUE(PlayerData::Load(FileSaveData::Me->FolderOf(0)));
		Enter();
		Listen();
	}
	void Enter(bool isFirst = true) {
		EnterGameModule::ContinueGame(isFirst);
		MainApp::Me->IsStart();
	}
	void Listen() {
		TalkingDataMoudle::Events->Add([&events = events](auto &event) {
			events.push_back(event.name + "|" + event.Action() + "|" + event.Label());
		});
	}

	static TimeSchedule &TheClock() { return **TimeSchedule::Me; }
	static WorldBaseInfo &World() { return *PlayerData::GetWorldInfo(); }
	static HeroInfo &TheHero() { return *PlayerData::GetHero(); }
	static ExplorationSchedule &Progress() { return *PlayerData::Me->explorationSchedule; }
};
