/*
 * Hands a finished museum fight to the task bar, then its outcome and round count to the square,
 * if one is open.
 */
#include "game/fight/engine/FightSimulation.h"
#include "game/modes/museum/raids/attack/MuseumSquarePanel.h"
#include "game/tasks/TaskEvents.h"

static const FightSimulation::Report report(NewFightType::博物馆, "博物馆", [](FightSimulation &fight) {
	TaskEvents::UpdateTaskbarState_Type249(fight.FightResult);
	if (auto square = *Museum::MuseumSquarePanel::Me)
		square->FightResult(fight.FightResult == FightSimulation::Won, fight.RoundNum);
});
