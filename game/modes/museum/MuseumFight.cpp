/*
 * Sets how a museum fight is dressed, reported and ended. RestoreHero comes first at the end; then
 * the raid's square shows the result if it is still there, and otherwise the fight screen is
 * simply left.
 */
#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/modes/museum/raids/attack/MuseumSquarePanel.h"
#include "game/shop/TalkingDataMoudle.h"

static void Settle(NewFightPanel &screen) {
	screen.RestoreHero();
	auto square = *Museum::MuseumSquarePanel::Me;
	square ? square->ShowResult() : screen.Leave();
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
        .settle = Settle,
    });
