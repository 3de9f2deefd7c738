/*
 * Sets how the fight screen treats a 陷阱挑战 fight: at the end the hero is restored, then the
 * starter's callback gets the result, or the screen leaves by itself without one.
 */
#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"

/// Whoever began the fight closes its screen.
static bool HandOver(NewFightPanel &screen) {
	screen.RestoreHero();
	screen.fightEndCallback ? screen.fightEndCallback(screen.fight->FightResult) : screen.Leave();
	return true;
}

static const FightMode::Of snare(NewFightType::陷阱挑战,
                                 {.leavesWounds = false, .stopsWorld = true, .handsOver = HandOver});
