/*
 * Gives the tests of the city a common start: a begun game with the introduction behind it, one
 * engineer and the projects set up. Derived tests reach the save through short accessors, hand out
 * items with Give, and change tables with Change, which lasts until TearDown. A derived SetUp has
 * to call this one first, because the records it touches belong to the game begun here.
 */
#pragma once

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/handymen/ArmorMiningModule.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

/// A player in the city in the fog, who has heard all its recordings.
class CityTest : public PlayingTest {
protected:
	// Three names share 704501, because an id has meaning only together with its prop type.
	enum { Engineer = 12001, TicketMachine = 704501, Oil = 704501, OldTin = 704501, Deepwell = 704511 };

	void SetUp() override {
		PlayingTest::SetUp();
		game.Begin("science-city");
		// Closes whatever the start has opened, so that a test begins without panels.
		LoadPanel::ClearPanel();
		PlayerData::Me->explorationSchedule->IsFinishMiningGuide = true;
		city().LookTalkPlotList = {105, 106, 107, 108};
		Give(PropType::Handyman, Engineer, 1);
		ScienceCityModule::InitProjectList();
	}
	// The latest change goes first, so several changes of one table end in reverse order. A
	// vector's own destructor does not promise an order.
	void TearDown() override {
		while (!rows.empty()) rows.pop_back();
	}

	static TechnologySystem &city() { return *GameInfoData::Me->technologySystem; }
	static ArmorSystem &armour() { return *GameInfoData::Me->armorSystem; }
	static MiningSystem &mining() { return *GameInfoData::Me->miningSystem; }
	static void Give(int type, int id, int num) { DropModule::AddDropProp(type, id, num, DropPropWay::其他); }
	static int Owned(int type, int id) { return BackpackModule::GetPropNum(type, id); }
	/// The clock goes on while nothing of the game runs.
	static void Later(double seconds) { Clock::Skip(seconds); }
	void Change(CSV::CSVTable &table, const std::string &json) {
		rows.push_back(std::make_shared<ChangedRows>(table, json));
	}

	/// Wears the six parts of a suit, from that one on.
	static void WearSuit(int first = OldTin) {
		for (int part = first; part < first + ArmorModule::Places; part++) {
			Give(PropType::ArmourPart, part, 1);
			EXPECT_TRUE(ArmorModule::Equip(part));
		}
	}
	/// Lets scientists work in the first places of a project.
	static void Staff(int project, std::initializer_list<int> scientists) {
		int place = 0;
		for (int id : scientists) {
			// A scientist who is already there is not given again, so a test may name the Engineer
			// from SetUp.
			if (!HandyManModule::GetHandymanByID(id)) Give(PropType::Handyman, id, 1);
			ScienceCityModule::PlaceHandyMan(project, place++, id);
		}
	}

private:
	std::vector<std::shared_ptr<ChangedRows>> rows;
};
