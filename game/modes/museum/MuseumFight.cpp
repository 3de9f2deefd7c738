#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/attack/MuseumSettlePanel.h"
#include "game/modes/museum/raids/attack/MuseumSquarePanel.h"
#include "game/shop/TalkingDataMoudle.h"

static void Settle(NewFightPanel &screen) {
	screen.RestoreHero();
	auto square = *Museum::MuseumSquarePanel::Me;
	if (!square) return screen.Leave();
	square->FightResult(screen.IsWon(), screen.fight->RoundNum);
	if (auto panel = Open<Museum::MuseumSettlePanel>())
		panel->Init(screen.IsWon(), Museum::Museum::Instance->currentMuseumCombatProcess->star);
}

static const FightMode::Of museum(
    NewFightType::博物馆,
    {
        .backdrop = [] { return "NewFight_Museum"; },
        .leavesWounds = false,
        .monstersGrow = false,
        .reportsScene = false,
        .opened = [](NewFightPanel &) { TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", "进入战斗界面", "*"); },
        .offersQuit = FightMode::FromPauseOn,
        .quit = FightMode::Skip,
        .settle = Settle,
    });
