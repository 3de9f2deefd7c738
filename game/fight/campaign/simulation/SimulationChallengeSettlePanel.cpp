#include "game/fight/campaign/simulation/SimulationChallengeSettlePanel.h"

#include "game/fight/engine/NewFightType.h"

COMPONENT_NAME(SimulationChallengeSettlePanel)

void SimulationChallengeSettlePanel::Init(int result, std::shared_ptr<NewFightData> fightData) {
	fought = {result, 0, std::move(fightData), NewFightType::模拟挑战};
	fought.IsWon() ? ShowWin("", {}) : ShowLoss("", LinksOfChallenges);
}
