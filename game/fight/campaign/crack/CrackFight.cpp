/*
 * Describes to the fight screen how a fight of the crack runs, as one static FightMode entry with
 * two callbacks. When the screen opens, CrackModule may tell the stories of the beginning; when
 * the fight is over, CrackSettlePanel takes the result and applies the win or the loss.
 */
#include "game/fight/campaign/crack/CrackModule.h"
#include "game/fight/campaign/crack/CrackSettlePanel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/LoadPanel.h"

static void Opened(NewFightPanel &screen) {
	TalkingDataMoudle::GameEventMonitorNullPara("塔楼-进入战斗界面");
	CrackModule::FightBegins(*screen.Data());
}

// Only hands the result on: the try, rewards and progress change inside the panel's Init. The 0 is
// a layer number which that Init ignores, as it settles the level chosen in the record.
static void Settle(NewFightPanel &screen) {
	screen.RestoreHero();
	if (auto panel = Open<CrackSettlePanel>()) panel->Init(0, screen.Data(), screen.fight->FightResult);
}

static const FightMode::Of crack(NewFightType::裂缝, {
                                                         .leavesWounds = false,
                                                         .passesEvent = true,
                                                         .notesRounds = true,
                                                         .opened = Opened,
                                                         .offersQuit = FightMode::FromPauseOn,
                                                         .quit = FightMode::Skip,
                                                         .settle = Settle,
                                                     });
