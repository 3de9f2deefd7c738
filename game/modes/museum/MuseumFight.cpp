#include "game/app/NotYet.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/shop/TalkingDataMoudle.h"

static void Settle(NewFightPanel &screen) {
	screen.RestoreHero();
	NotYet(); // MuseumSquarePanel::FightResult, then MuseumSettlePanel::Init, with the fight's data, result and
	          // RoundNum
	screen.Leave();
}

static const FightMode::Of museum(
    NewFightType::博物馆,
    {
        .leavesWounds = false,
        .monstersGrow = false,
        .reportsScene = false,
        .opened = [](NewFightPanel &) { TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", "进入战斗界面", "*"); },
        .offersQuit = FightMode::FromPauseOn,
        .quit = FightMode::Skip,
        .settle = Settle,
    });
