#pragma once

#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "tests/Game.h"

/// Sets up a map of the invasion and lets a level run there, in a game begun from "on-guard". For tests and benches.
struct Battlefield {
	/// Makes a level the next one, open or not, and shows its map.
	static void Choose(int level) {
		int map = CSV::animal_attack_level::Get(level)->map_id();
		bool isElsewhere = map != InvasionRecords::Invasion().MapID;
		if (isElsewhere) Travel(MapIds::Home);
		HomeInvasionModule::Choose(map, level);
		if (isElsewhere) Travel(MapIds::InvadedHome);
	}
	static void Travel(int map) {
		MapJumpModule::MapJump(map, true);
		Game::Pass(1);
	}

	/// A defence building that is given and placed, whether the cell is free or not.
	static std::shared_ptr<DefenseBuild> Build(int id, Cell cell) {
		auto before = InvasionRecords::Defences();
		DropModule::AddDropProp(BuildingType::ItemType(DefendBuildModule::TypeOf(id)), id, 1, DropPropWay::其他);
		DefendBuildModule::Place(id, cell.x, cell.y);
		DefendBuildModule::ResetBuildHp();
		HomePanel::Me->Redraw();
		for (const auto &build : InvasionRecords::Defences())
			if (std::ranges::count(before, build) == 0) return build;
		return {};
	}
	/// The same for a pet. All guards are new records afterwards: ask `GuardAt` for earlier ones.
	static std::shared_ptr<Pet> Post(int id, Cell cell) {
		DropModule::AddDropProp(PropType::Pet, id, 1, DropPropWay::其他);
		for (const auto &pet : PlayerData::GetPetHouse())
			if (pet->ID == id && HomeGuards::IsFree(*pet)) {
				HomeGuards::Deploy(*pet, cell.x, cell.y);
				break;
			}
		PetData::GetHomePetProjection();
		HomePanel::Me->Redraw();
		HomePanel::Me->ResetInvasionPetList();
		return GuardAt(cell);
	}
	static std::shared_ptr<Pet> GuardAt(Cell post) {
		for (const auto &pet : InvasionRecords::Invasion().PlacePetList)
			if (Cell{pet->placeX, pet->placeY} == post) return pet;
		return {};
	}

	/// Lets frames pass until something holds. False when it does not within so many seconds.
	template<class Condition> static bool Until(Condition holds, double seconds = 30) {
		for (int frames = int(seconds * 60); frames > 0 && !holds(); frames--) Engine::Step(1 / 60.0f);
		return holds();
	}
	/// Cuts the wait short, presses the start button and waits for the first monster.
	static bool StartRun() {
		InvasionRecords::Invasion().InitTime -= InvasionRecords::Invasion().InvasionCDTime * 3600 + 1;
		HomePanel::Me->OnClickStartButton();
		return Until(InvasionRecords::IsRunning);
	}
	/// Gives the stars. The result is open then, and the run is not settled yet.
	static int RunToEnd() {
		Until([] { return !InvasionRecords::IsRunning(); }, 600);
		return HomeInvasionModule::GetScoringStar();
	}
};
