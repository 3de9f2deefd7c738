/*
 * Gives the fight type 模拟挑战 its rules as one static object, with a settling step that shows the
 * result on a panel of its own.
 */
#include "game/fight/campaign/simulation/SimulationChallengeSettlePanel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/ui/LoadPanel.h"

// The hero is restored before the panel opens and also when it does not open, so only the showing
// of the result hangs on Open.
static void Settle(NewFightPanel &screen) {
	screen.RestoreHero();
	if (auto panel = Open<SimulationChallengeSettlePanel>()) panel->Init(screen.fight->FightResult, screen.Data());
}

static const FightMode::Of simulation(NewFightType::模拟挑战, {
                                                                  .leavesWounds = false,
                                                                  .monstersGrow = false,
                                                                  .tellsDefeat = false,
                                                                  .offersQuit = FightMode::FromPauseOn,
                                                                  .settle = Settle,
                                                              });
