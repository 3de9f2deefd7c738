/*
 * Tells the shared fight screen how a tournament battle behaves. The static object at the end
 * passes the settings for this fight type to FightMode when the program starts; Opened runs as the
 * opening hook and names both sides, and Settle leads from the fight to the result panel.
 */
#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/screens/PeakPVPSettlePanel.h"
#include "game/net/SensitiveWords.h"
#include "game/shop/TalkingDataMoudle.h"

static void Opened(NewFightPanel &screen) {
	const PeakPVP::PeakPVP &client = *PeakPVP::PeakPVP::Instance;
	// A side that is not known gets an empty name instead of a null access.
	auto nameOf = [](const PeakPVP::PeakPVPBattleData::BattleUser *user) {
		return user ? SensitiveWords::BlockSensitiveWords(user->nickname) : "";
	};
	std::string own = nameOf(client.battleData.Own()), opponent = nameOf(client.battleData.Opponent());
	// A fight from a document has the sides the other way round, so the names are swapped and the
	// flag goes along with them.
	bool ownIsLeft = !screen.IsFromDocument();
	screen.ShowCamps(ownIsLeft ? own : opponent, ownIsLeft ? opponent : own, ownIsLeft);
	TalkingDataMoudle::GameMonitorByKeyValuePair(
	    "巅峰对决", "进入战斗界面", PeakPVP::PeakPVPBaseInfo::GetStageName(client.peakPVPBaseInfo.matchStage));
}

static void Settle(NewFightPanel &screen) {
	screen.RestoreHero();
	// Passes the fight's data on, unlike the results shown without a fight.
	if (auto result = Open<PeakPVP::PeakPVPSettlePanel>()) result->Init(screen.Data());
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
