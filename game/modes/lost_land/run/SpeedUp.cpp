/*
 * Turns paid items into passed time: whole rounds are run through UpdateRound, and the rest
 * becomes the age of the round that follows.
 */
#include "game/modes/lost_land/run/SpeedUp.h"

#include "engine/base/Texts.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"

int SpeedUp::Kinds() { return Map() ? Map()->speedup_items_ids().size() : 0; }

Cost SpeedUp::Item(int index) { return {Map()->speedup_items_types()[index], Map()->speedup_items_ids()[index], 1}; }

int SpeedUp::Worth(int index) {
	constexpr int Minute = 60;
	return Map()->speedup_items_values()[index] * Minute;
}

bool SpeedUp::Use(int index, int count) {
	if (index < 0 || index >= Kinds() || count < 1 || Land().IsFinishExplore) return false;
	if (!Costs{Item(index)}.Times(count).Pay()) return false;
	int seconds = Worth(index) * count, round = Truncate(LostLandModule::GetExploreRoundTime());
	// Time already spent in this round counts too: 300 a round, 100 to go and 600 bought make 800,
	// so 2 rounds end and the next is 200 seconds old.
	int spent = round + seconds - Truncate(LostLandModule::GetThisRoundTime());
	int rounds = round > 0 ? spent / round : 0;
	Land().PropSpeedUpTime += seconds;
	LostLandModule::UpdateRound(rounds);
	if (!Land().IsFinishExplore) LostLandModule::ResetMoveState(spent - rounds * round);
	return true;
}
