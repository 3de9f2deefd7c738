#include "game/fight/engine/FightSimulation.h"
#include "game/modes/wheelbattle/WheelBattle.h"

static const FightSimulation::Report report(NewFightType::车轮战, nullptr, [](FightSimulation &fight) {
	WheelBattle::WheelBattle::Instance->Settle(*fight.fightData, fight.FightResult == FightSimulation::Won,
	                                           fight.RoundNum);
});
