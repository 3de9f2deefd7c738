#pragma once

#include "engine/Engine.h"
#include "engine/plays/PlayHand.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tests/Game.h"

#include <functional>

/// A game in which the campaign is open and its tutorials are over.
class Campaigner {
public:
	static constexpr int Dog = 10030, Boarlet = 11002, Gull = 11003, Bees = 11007, Eel = 11010, Albatross = 11020,
	                     Pangolin = 11030;
	static constexpr int FirstLayer = 7101;

	Campaigner() { game.Begin("campaigner"); }

	static std::shared_ptr<Pet> AddPet(int species, int level = 1) {
		auto pet = PetData::CreatPet(species);
		pet->StarStrengthenLV = level;
		return PlayerData::GetPetHouse().emplace_back(pet);
	}
	/// A line of a play, which has to succeed.
	static void Do(const std::string &line) {
		if (auto problem = PlayHand().Do(line)) throw std::runtime_error(line + ": " + *problem);
	}
	/// In long frames, for five minutes at the most. Whether it came to that.
	static bool PassUntil(const std::function<bool()> &holds) {
		for (int frame = 0; frame < 3000 && !holds(); frame++) Engine::Step(0.1f);
		return holds();
	}
	static bool PassUntilOpen(const char *panel) {
		return PassUntil([=] { return LoadPanel::PanelIsActive(panel); });
	}
	/// The hero alone against a row of group_monster_gather.
	static std::shared_ptr<NewFightData> HeroAgainst(int gather) {
		auto data = std::make_shared<NewFightData>();
		data->HeroUnitInfo = {.UnitID = PlayerData::GetHero()->ID};
		NewFightTypeModule::InitHeroUnit_2(*data, false, NewFightType::其他);
		NewFightTypeModule::InitMonsterUnit(*data, gather);
		return data;
	}

	Game game;
};
