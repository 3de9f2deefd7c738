#pragma once

#include "game/save/Saved.h"

namespace Puzzle {

/// How far a procedure in stages has come. No feature keeps one so far.
struct ProcedureData {
	int stageID = 0, stagePageID = 0, choiceID = 0;
	float choiceStartTime = 0, cdTime = 0, cdPageID = 0, cdEndPageID = 0;
	bool isFinish = false;

	SAVED(stageID, stagePageID, choiceID, choiceStartTime, cdTime, cdPageID, cdEndPageID, isFinish)

	void InitData(int stage, int page) { stageID = stage, stagePageID = page; }
	/// Keeps only the stage and its page.
	void ResetData() { *this = {stageID, stagePageID}; }
};

} // namespace Puzzle
