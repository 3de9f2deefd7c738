#include "game/app/NotYet.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/shop/TalkingDataMoudle.h"

static void Opened(NewFightPanel &screen) {
	// The two nicknames of PeakPVPBattleData::GetBattleUser, and PeakPVPBaseInfo::GetStageName.
	std::string own = NotYet(""), opponent = NotYet(""), stage = NotYet("");
	bool ownIsLeft = !screen.IsFromDocument();
	screen.ShowCamps(ownIsLeft ? own : opponent, ownIsLeft ? opponent : own, ownIsLeft);
	TalkingDataMoudle::GameMonitorByKeyValuePair("巅峰对决", "进入战斗界面", stage);
}

static void Settle(NewFightPanel &screen) {
	screen.RestoreHero();
	NotYet(); // PeakPVPSettlePanel::Init with the fight's data
	screen.Leave();
}

static const FightMode::Of tournament(NewFightType::巅峰对决, {
                                                                  .baseSpeed = 2,
                                                                  .canPause = false,
                                                                  .leavesWounds = false,
                                                                  .monstersGrow = false,
                                                                  .tellsDefeat = false,
                                                                  .reportsScene = false,
                                                                  .opened = Opened,
                                                                  .offersSkip = FightMode::FromPauseOn,
                                                                  .offersQuit = FightMode::FromPauseOn,
                                                                  .settle = Settle,
                                                              });
