#include "game/modes/wheelbattle/WheelBattleSettlePanel.h"

#include "game/app/Words.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/modes/wheelbattle/WheelBattleChallengePanel.h"
#include "game/modes/wheelbattle/WheelBattleSquarePanel.h"

namespace WheelBattle {

COMPONENT_NAME(WheelBattleSettlePanel)

void WheelBattleSettlePanel::Init(std::shared_ptr<NewFightData> fightData, int result) {
	enum : int { Again = 2300 };
	const WheelBattle &battle = *WheelBattle::Instance;
	fought = {result, 0, std::move(fightData), NewFightType::车轮战};
	if (!fought.IsWon()) {
		ShowLoss(battle.lastFight.stage, LinksOfChallenges);
		return Offer("Fail/ReStartBtn", Again, [this] { LineUpAgain(); });
	}
	ShowWin(battle.lastFight.stage, battle.lastFight.rewards);
	if (!battle.IsCleared()) Offer("Win/UnLockBtn", Words::NextStage, [this] { LineUpAgain(); });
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
