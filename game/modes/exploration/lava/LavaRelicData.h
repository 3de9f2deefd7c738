#pragma once

#include "game/items/PropInfo.h"
#include "game/save/Records.h"

#include <functional>
#include <string>
#include <vector>

namespace CSV {
class lava_relic_def;
}

namespace NewMap_2::LavaMap {

/// How far the player is with one relic of the lava map, and the rules of its row in lava_relic_def.
struct LavaRelicData {
	int ID = 0; ///< also that of its row
	bool IsFinish = false;
	int Schedule = 0;                      ///< the riddle that comes next
	std::vector<int> AnswerRecords;        ///< figures lit so far, each once
	std::vector<std::string> FinishEvents; ///< events of the maze that are done, as "x_y"

	const CSV::lava_relic_def *lava_Relic_Def = nullptr; ///< from InitData on

	SAVED(ID, IsFinish, Schedule, AnswerRecords, FinishEvents)

	/// Looks up the row, which everything below needs.
	void InitData();

	std::string GetRelicName() const;
	std::string GetHelpDesc() const;
	/// Empty where there is no riddle of that number.
	std::string GetPuzzleDesc(int index) const;
	/// What solving that riddle gives: rolled, and not granted yet.
	Records<PropInfo> GetRelicDrop(int index) const;
	/// The event that punishes a wrong answer to the present riddle.
	int GetErrorEvent() const;
	/// Whether all riddles are answered.
	bool GetRelicIsFinish() const;

	/// Whether this offering is what the present riddle asks for.
	bool AnswerIsTrue(int type, int id, int num) const;
	/// Lights a figure. Once there are as many as the sequence has, `result` hears whether they came in its order.
	void AddAnswer(int id, const std::function<void(bool)> &result);
	void AnswerIsTrue(const std::function<void(bool)> &result) const;
};

} // namespace NewMap_2::LavaMap
