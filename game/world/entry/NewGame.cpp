/*
 * Writes a new hero's beginnings into the save: random times for his watch and the sunshine,
 * rewards for what FileSaveData remembers from other games, and the supplies in the table row of
 * his ID. The hero must exist first, since attributes are added to him.
 */
#include "game/world/entry/NewGame.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/items/DropModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/entry/EntryUpdates.h"
#include "tables/achievement_start_game_def.h"
#include "tables/role_start_data.h"

#include <algorithm>
#include <numeric>

using WorldRecords::Progress;

void NewGame::InitExplorationSchedule() {
	std::vector<int> numbers(11); // not the twelfth: no watch shows sixty minutes
	std::iota(numbers.begin(), numbers.end(), 1);
	auto draw = [&] {
		auto number = numbers.begin() + Random::Range(0, int(numbers.size()));
		int drawn = *number;
		numbers.erase(number);
		return drawn;
	};
	int hour = Random::Range(1, 24);
	// Hour 15 takes out 3, so that draws of 7 and 4 give 15:35:20. At 12 there is nothing to take
	// out. At least ten numbers remain for the two draws, each of which removes its own.
	std::erase(numbers, hour > 12 ? hour - 12 : hour);
	Progress().PocketWatch_Hour = hour;
	Progress().PocketWatch_Minutes = draw() * 5;
	Progress().PocketWatch_Seconds = draw() * 5;
	Progress().Sunshine_Hour = Random::Range(8, 15);
}

void NewGame::InitAchievementReward() {
	// Comes first, so that today is already in Cumulative when it is compared below.
	EntryUpdates::CountStartDay();
	const GameAchievement &reached = FileSaveData::Me->GAchievement;
	// In the order of the row types 1 to 4, hence the index type - 1.
	const int counters[] = {reached.SurvivalDays, reached.OpenChapterNum, reached.KillAnimal, reached.Cumulative};
	auto &attributes = PlayerData::GetHero()->AchievementAddAttrib;
	for (auto &row : CSV::achievement_start_game_def::ms_table) {
		if (row.type() < 1 || row.type() > 4 || counters[row.type() - 1] < row.para_1()) continue;
		for (int i = 0; i < row.change_attribute_id().size(); i++) {
			std::string id = AsText(row.change_attribute_id()[i]);
			int value = row.change_attribute_value()[i];
			// Sums are kept as text, and several rows may raise the same attribute: "5" and 3 make
			// 8.
			if (auto *sum = attributes.Find(id))
				*sum = AsText(ToFloat(*sum) + float(value));
			else
				attributes.Add(id, AsText(value));
		}
		DropModule::AddDropProp(row.award_type(), row.award_id(), row.award_num(), 1, false, DropPropWay::其他);
	}
}

void NewGame::InitialSupplies(int HeroID) {
	auto *row = CSV::role_start_data::Get(HeroID);
	if (!row) return;
	for (int i = 0; i < row->item_type().size(); i++)
		if (int type = row->item_type()[i])
			DropModule::AddDropProp(type, row->item_id()[i], row->item_num()[i], DropPropWay::其他);
}
