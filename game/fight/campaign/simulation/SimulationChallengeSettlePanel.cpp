/*
 * Shows the result of a practice fight and neither gives a reward nor changes any record.
 */
#include "game/fight/campaign/simulation/SimulationChallengeSettlePanel.h"

#include "game/app/Words.h"
#include "game/fight/engine/NewFightType.h"

COMPONENT_NAME(SimulationChallengeSettlePanel)

static constexpr int OnlyPractice = 20800; // a text

void SimulationChallengeSettlePanel::Init(int result, std::shared_ptr<NewFightData> fightData) {
	fought = {result, 0, std::move(fightData), NewFightType::模拟挑战};
	if (fought.IsWon())
		ShowWin("", {});
	else
		ShowLoss("", LinksOfChallenges);
	// Both views get the note, whichever of them is shown.
	for (const char *view : {"Win", "Fail"}) SetText(Format("{0}/Center/T1", view), Word(OnlyPractice));
}
