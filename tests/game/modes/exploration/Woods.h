#pragma once

#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "tests/Game.h"

/// A hero in the late woods, at the box where everybody comes in, after the story of the first arrival.
class Woods {
public:
	static constexpr int Map = 100001;
	static constexpr Coordinate Entrance{4, 4};

	Game game;

	explicit Woods(bool enters = true) {
		game.Begin("beyond-the-fog");
		OutMapUtil::GetOutMapData(Map)->IsLoadPlot = true;
		if (enters) Enter();
	}
	void Enter(int map = Map) {
		MapEntry::Prepare(map);
		OutMapUtil::IntoMap(map);
		game.Pass(3);
	}
	static NewMap_2::RoleController &Hero() { return **NewMap_2::RoleController::Me; }
	static OutMapSystem &Visit() { return *OutMapSystem::Instance; }
	static HeroInfo &Info() { return *PlayerData::GetHero(); }
};
