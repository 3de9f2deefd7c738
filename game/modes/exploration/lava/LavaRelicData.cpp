/*
 * Answers questions about one relic from its table row and the saved progress. InitData has to run
 * first, because the getters and checks use the row without testing it. Offerings are judged one
 * riddle at a time by Schedule, figures as a whole sequence by AnswerRecords.
 */
#include "game/modes/exploration/lava/LavaRelicData.h"

#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "tables/lava_relic_def.h"

#include <algorithm>

namespace NewMap_2::LavaMap {

void LavaRelicData::InitData() { lava_Relic_Def = CSV::lava_relic_def::Get(ID); }

std::string LavaRelicData::GetRelicName() const { return DescFormat::GetDesc(lava_Relic_Def->name()); }

std::string LavaRelicData::GetHelpDesc() const { return DescFormat::GetDesc(lava_Relic_Def->help()); }

std::string LavaRelicData::GetPuzzleDesc(int index) const {
	const auto &riddles = lava_Relic_Def->riddle();
	// A "0" in the table stands for no riddle and reads like an index out of range.
	if (index < 0 || index >= int(riddles.size()) || riddles[index] == "0") return {};
	return DescFormat::GetDesc(riddles[index]);
}

Records<PropInfo> LavaRelicData::GetRelicDrop(int index) const {
	const auto &rewards = lava_Relic_Def->riddle_reward();
	if (index < 0 || index >= int(rewards.size()) || rewards[index] == 0) return {};
	return DropModule::AnalysisDrop_3(rewards[index], 1);
}

int LavaRelicData::GetErrorEvent() const {
	const auto &events = lava_Relic_Def->error_punishment();
	// A single event serves for each riddle; with several, Schedule picks one and must be a valid
	// index.
	return events[events.size() == 1 ? 0 : Schedule];
}

bool LavaRelicData::GetRelicIsFinish() const { return Schedule >= int(lava_Relic_Def->riddle().size()); }

bool LavaRelicData::AnswerIsTrue(int type, int id, int num) const {
	const CSV::lava_relic_def &row = *lava_Relic_Def;
	// The finished test comes first because it keeps Schedule inside the riddles before it is used
	// as an index.
	return !GetRelicIsFinish() && type == row.answer_item_type()[Schedule] && id == row.answer_item_id()[Schedule] &&
	       num == row.answer_item_num()[Schedule];
}

void LavaRelicData::AddAnswer(int id, const std::function<void(bool)> &result) {
	if (!Util::ArrayContain(AnswerRecords, id)) AnswerRecords.push_back(id);
	AnswerIsTrue(result);
}

void LavaRelicData::AnswerIsTrue(const std::function<void(bool)> &result) const {
	const auto &wanted = lava_Relic_Def->answer();
	// A wrong figure stays unnoticed until the last: with 2, 4, 1, 3 wanted, 2, 4, 3, 1 gives
	// false only at the fourth.
	if (int(AnswerRecords.size()) == wanted.size()) result(std::ranges::equal(AnswerRecords, wanted));
}

} // namespace NewMap_2::LavaMap
