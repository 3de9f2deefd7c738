#include "game/app/NotYet.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/shop/TalkingDataMoudle.h"

static void Settle(NewFightPanel &screen) {
	screen.RestoreHero();
	NotYet(); // IslandsPlunderSettlePanel::Init with the fight's result, its data and its RoundNum
	screen.Leave();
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
                                                               .quit = FightMode::GiveUp,
                                                               .settle = Settle,
                                                           });
