/*
 * Checks how the progress of the lava relics is kept and how their answers are judged.
 * LavaRelicManager holds the relics of the running game, while LavaRelicData reads the row for its
 * ID in InitData and uses Schedule as the index of the current riddle.
 */
#include "game/items/PropType.h"
#include "game/modes/exploration/LavaRelicManager.h"
#include "game/save/PlayerData.h"
#include "tables/lava_relic_def.h"
#include "tests/game/config/ChangedRows.h"

#include <gmock/gmock.h>

using NewMap_2::LavaMap::LavaRelicManager;
using testing::ElementsAre;

TEST(LavaRelics, BeginWithEachGame) {
	auto relic = LavaRelicManager::Instance->GetLavaRelic(2);
	relic->Schedule = 3;
	EXPECT_EQ(LavaRelicManager::Instance->GetLavaRelic(2), relic);
	LavaRelicManager::Instance->FinishRelic(2);
	// Finishing twice must leave a single entry in the list.
	LavaRelicManager::Instance->FinishRelic(2);
	EXPECT_THAT(LavaRelicManager::Instance->FinishLavaRelics, ElementsAre(2));

	PlayerData::Clear();
	// Clearing the player's data must also reset the manager, though it is reached through a
	// static Instance.
	EXPECT_FALSE(LavaRelicManager::Instance->RelicIsFinish(2));
	EXPECT_EQ(LavaRelicManager::Instance->GetLavaRelic(2)->Schedule, 0);
}

TEST(LavaRelics, HearAnswersByTheirRow) {
	ChangedRows rows(CSV::lava_relic_def::ms_table, R"([
		{"id": 1, "riddle": ["a", "b"], "answer_item_type": [1, 1], "answer_item_id": [10010, 10011],
		 "answer_item_num": [1, 1], "error_punishment": [5001, 5002]},
		{"id": 3, "riddle": ["c", "0"], "answer": [2, 4, 1], "error_punishment": [5003]}
	])");
	NewMap_2::LavaMap::LavaRelicData offerings{.ID = 1}, figures{.ID = 3, .Schedule = 1};
	offerings.InitData();
	EXPECT_TRUE(offerings.AnswerIsTrue(PropType::Material, 10010, 1));
	// Schedule picks the riddle: item 10010 is right at 0 and wrong at 1, where 10011 is asked
	// for. At 2 both riddles are behind, so the relic is finished and no answer fits.
	offerings.Schedule = 1;
	EXPECT_FALSE(offerings.AnswerIsTrue(PropType::Material, 10010, 1));
	EXPECT_EQ(offerings.GetErrorEvent(), 5002);
	EXPECT_EQ(offerings.GetPuzzleDesc(1), "b");
	EXPECT_EQ(offerings.GetPuzzleDesc(2), "");
	offerings.Schedule = 2;
	EXPECT_TRUE(offerings.GetRelicIsFinish());
	EXPECT_FALSE(offerings.AnswerIsTrue(0, 0, 0));

	figures.InitData();
	// The row has a single punishment, which also serves for riddle 1. The riddle text "0" counts
	// as no text.
	EXPECT_EQ(figures.GetErrorEvent(), 5003);
	EXPECT_EQ(figures.GetPuzzleDesc(1), "");
	const struct {
		std::vector<int> taps;
		// Judged after three figures, in order, against 2, 4, 1. Two taps give no verdict; in 2,
		// 4, 4, 1 the repeated 4 is not counted.
		std::vector<bool> heard;
	} cases[] = {{{2, 4}, {}}, {{2, 4, 4, 1}, {true}}, {{2, 1, 4}, {false}}};
	for (const auto &test : cases) {
		figures.AnswerRecords.clear();
		std::vector<bool> heard;
		for (int figure : test.taps) figures.AddAnswer(figure, [&](bool isRight) { heard.push_back(isRight); });
		EXPECT_EQ(heard, test.heard) << testing::PrintToString(test.taps);
	}
}
