#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/modes/wheelbattle/WheelBattleSettlePanel.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/HeroInfo.h"

static void Settle(NewFightPanel &screen) {
	screen.RestoreHero();
	if (screen.heroStartHp <= 0) PlayerData::GetHero()->Hp = 1;
	NewFightPanel::ShowHeroHp();
	if (auto panel = Open<WheelBattle::WheelBattleSettlePanel>()) panel->Init(screen.Data(), screen.fight->FightResult);
}

static const FightMode::Of wheelBattle(
    NewFightType::车轮战,
    {
        .leavesWounds = false,
        .passesEvent = true,
        .notesRounds = true,
        .opened = [](NewFightPanel &) { TalkingDataMoudle::GameMonitorByKeyValuePair("车轮战", "进入战斗界面", "*"); },
        .offersQuit = FightMode::FromPauseOn,
        .settle = Settle,
    });
