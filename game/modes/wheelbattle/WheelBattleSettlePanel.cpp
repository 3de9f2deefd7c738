#include "game/modes/wheelbattle/WheelBattleSettlePanel.h"

#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/modes/wheelbattle/WheelBattleChallengePanel.h"
#include "game/modes/wheelbattle/WheelBattleSquarePanel.h"
#include "game/modes/wheelbattle/WheelStages.h"
#include "tables/wheel_battle_def.h"

namespace WheelBattle {

COMPONENT_NAME(WheelBattleSettlePanel)

void WheelBattleSettlePanel::Init(int, std::shared_ptr<NewFightData> fightData, int result, int fightRound) {
	enum Texts : int { Again = 2300, NextStage = 2334 };
	WheelBattle &battle = *WheelBattle::Instance;
	fought = {result, 0, std::move(fightData), NewFightType::车轮战};
	auto *stage = WheelStages::GetTab(battle.currentLayer, battle.currentLevel);
	std::string name = stage ? WheelStages::NameOf(*stage) : "";
	Records<PropInfo> rewards = battle.Settle(*fought.data, fought.IsWon(), fightRound);
	if (!fought.IsWon()) {
		ShowLoss(name, LinksOfChallenges);
		return Offer("Fail/ReStartBtn", Again, [this] { LineUpAgain(); });
	}
	ShowWin(name, rewards);
	if (!battle.IsCleared()) Offer("Win/UnLockBtn", NextStage, [this] { LineUpAgain(); });
}

void WheelBattleSettlePanel::LineUpAgain() {
	CloseWithFight();
	if (auto lineUp = Open<WheelBattleSquarePanel>()) lineUp->Init();
}

void WheelBattleSettlePanel::OnClose() {
	SettlePanel::OnClose();
	Open<WheelBattleChallengePanel>();
}

} // namespace WheelBattle
