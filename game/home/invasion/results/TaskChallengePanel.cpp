/*
 * Shows the score of the run that has ended: its points, the total and the stars. Closing it opens
 * InvasionSettlePanel, which settles the run, so this panel comes first and only reads the
 * records. The info button leads to the rankings instead and leaves this panel open.
 */
#include "game/home/invasion/results/TaskChallengePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/results/InvasionSettlePanel.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/modes/ranks/RankListPanel.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(TaskChallengePanel)

using InvasionRecords::Invasion;

/// Its buttons do not ask the tutorial, whose hand waits for the settlement.
void TaskChallengePanel::Created() {
	constexpr int ThisTime = 1725, InTotal = 1726, HowToWin = 15521;
	GameHintPanel::ClearAllSuspensions(); // those of the last kills
	OnClick("Ret", &TaskChallengePanel::OnClose);
	OnClick("InfoBtn", &TaskChallengePanel::OnClickInfoBtn);
	SetText("Title", InvasionTexts::LevelName(Invasion().Lv));
	SetText("1", Word(ThisTime) + AsText(HomeInvasionModule::AddIntegral()));
	SetText("2", Word(InTotal) + AsText(Invasion().Integral));
	int stars = HomeInvasionModule::GetScoringStar();
	InvasionTexts::ShowMarks(At("Star"), stars);
	// Below StarsToPass the text is replaced by a hint on how to win; from that number on, the
	// layout's own text stays.
	if (stars < HomeInvasionModule::StarsToPass) SetText("3", Word(HowToWin)); // it speaks of the rankings otherwise
}

void TaskChallengePanel::OnClose() {
	LoadPanel::ClosePanel(node);
	Open<InvasionSettlePanel>();
}

void TaskChallengePanel::OnClickInfoBtn() {
	// During the tutorial only this button is dead; "Ret" still leads on to the settlement.
	if (GuidePanel::Me) return;
	constexpr int HomeDefence = 5;
	if (auto ranks = Open<RankListPanel>()) ranks->TagID = HomeDefence;
}
