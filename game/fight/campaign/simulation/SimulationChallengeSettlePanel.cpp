#include "game/fight/campaign/simulation/SimulationChallengeSettlePanel.h"

#include "game/app/Words.h"
#include "game/fight/engine/NewFightType.h"

COMPONENT_NAME(SimulationChallengeSettlePanel)

void SimulationChallengeSettlePanel::Init(int result, std::shared_ptr<NewFightData> fightData) {
	fought = {result, 0, std::move(fightData), NewFightType::模拟挑战};
	enum : int { Cleared = 2294, NotCleared = 2296 };
	if (fought.IsWon()) {
		ShowWin("", {});
		SetText("Win/Center/T1", Word(Cleared));
	} else {
		ShowLoss("", LinksOfChallenges);
		SetText("Fail/Center/T1", Word(NotCleared));
	}
}
