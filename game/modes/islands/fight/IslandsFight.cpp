/*
 * Tells the fight screen how to behave in an island fight and what follows its end. The static
 * entry ties these settings to the fight type, with Settle as the last step. Settle puts the hero
 * back and then hands the result on to the settle panel.
 */
#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/modes/islands/fight/IslandsPlunderSettlePanel.h"
#include "game/shop/TalkingDataMoudle.h"

// ResultCallBackData is passed on even while it is still null, because the panel redraws when the
// answer comes. The number in otherPara is cast back to the ChallengeType, which tells a fight for
// the island from one for its queue.
static void Settle(NewFightPanel &screen) {
	screen.RestoreHero();
	if (auto panel = Open<IslandsPlunder::IslandsPlunderSettlePanel>())
		panel->Init(screen.fight->FightResult, screen.Data(), screen.fight->ResultCallBackData,
		            IslandsPlunder::ChallengeType(screen.fight->otherPara));
}

static const FightMode::Of islands(NewFightType::群岛掠夺, {
                                                               .leavesWounds = false,
                                                               .passesEvent = true,
                                                               .notesRounds = true,
                                                               .opened =
                                                                   [](NewFightPanel &) {
	                                                                   TalkingDataMoudle::GameMonitorByKeyValuePair(
	                                                                       "群岛掠夺", "进入战斗界面", "*");
                                                                   },
                                                               .offersQuit = FightMode::FromPauseOn,
                                                               .settle = Settle,
                                                           });
