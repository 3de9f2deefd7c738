#include "game/app/NotYet.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/modes/arena/PVPSettlePanel.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/HeroInfo.h"

static void SettleChallenge(NewFightPanel &screen) {
	screen.RestoreHero();
	if (auto panel = Open<PVPSettlePanel>())
		panel->Init(screen.Data(), *screen.fight->ResultCallBackData, screen.fight->FightResult);
}

static const FightMode::Of arena(NewFightType::野王争霸赛_PVP挑战, {
                                                                       .leavesWounds = false,
                                                                       .passesEvent = true,
                                                                       .notesRounds = true,
                                                                       .quit = SettleChallenge,
                                                                       .settle = SettleChallenge,
                                                                   });

static void SettleWheelBattle(NewFightPanel &screen) {
	screen.RestoreHero();
	if (screen.heroStartHp <= 0) PlayerData::GetHero()->Hp = 1;
	NewFightPanel::ShowHeroHp();
	NotYet(); // WheelBattleSettlePanel::Init with 0, the fight's data, its result and its RoundNum
	screen.Leave();
}

static const FightMode::Of wheelBattle(
    NewFightType::车轮战,
    {
        .leavesWounds = false,
        .passesEvent = true,
        .notesRounds = true,
        .opened = [](NewFightPanel &) { TalkingDataMoudle::GameMonitorByKeyValuePair("车轮战", "进入战斗界面", "*"); },
        .offersQuit = FightMode::FromPauseOn,
        .quit = FightMode::GiveUp,
        .settle = SettleWheelBattle,
    });
