/*
 * Ties the tournament's fight type to a function that hands a finished fight's result, round and
 * record to PeakPVP.
 */
#include "game/fight/engine/FightSimulation.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/tasks/TaskEvents.h"

static void SendResult(FightSimulation &fight) {
	// 10000 less the figure for received damage: 2500 leaves 7500.
	auto left = [&](bool players) {
		return 10000 - FightSimulation::GetReceivedDamage(fight.fightData->Side(players));
	};
	PeakPVP::PeakPVP::Instance->PreloadFightProgressFinish(fight.FightResult, fight.RoundNum, left(true), left(false),
	                                                       fight.FightProcessToJson());
	TaskEvents::UpdateTaskbarState_Type248(fight.FightResult);
}

static const FightSimulation::Report report(NewFightType::巅峰对决, "巅峰对决", SendResult);
