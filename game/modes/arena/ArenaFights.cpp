/*
 * Registers how the replay screen treats an arena challenge, and ends one by restoring the hero
 * and opening the settlement.
 */
#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/modes/arena/PVPSettlePanel.h"

// The settlement gets the shared answer itself, not its present content, because the service may
// reply only after the panel has opened.
static void SettleChallenge(NewFightPanel &screen) {
	screen.RestoreHero();
	if (auto panel = Open<PVPSettlePanel>())
		panel->Init(screen.Data(), screen.fight->ResultCallBackData, screen.fight->FightResult);
}

static const FightMode::Of arena(NewFightType::野王争霸赛_PVP挑战, {
                                                                       .leavesWounds = false,
                                                                       .passesEvent = true,
                                                                       .notesRounds = true,
                                                                       .settle = SettleChallenge,
                                                                   });
