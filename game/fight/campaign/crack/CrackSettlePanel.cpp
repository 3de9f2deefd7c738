/*
 * Applies the result of a crack fight and shows it. Init calls CrackModule::Win or Lose exactly
 * once, so it must run once for a fight. A loss offers the line-up again, a win only a
 * confirmation, and closing the panel leads back to the entrance.
 */
#include "game/fight/campaign/crack/CrackSettlePanel.h"

#include "game/app/Words.h"
#include "game/fight/campaign/crack/CrackChallenge.h"
#include "game/fight/campaign/crack/CrackChallengePanel.h"
#include "game/fight/campaign/crack/CrackModule.h"
#include "game/fight/campaign/crack/CrackSquarePanel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(CrackSettlePanel)

namespace {
enum : int { Again = 2300 };
}

void CrackSettlePanel::Init(int, std::shared_ptr<NewFightData> fightData, int ResultID) {
	fought = {ResultID, 0, std::move(fightData), NewFightType::裂缝};
	// Read before Win, which chooses the next level; afterwards the title would name the wrong
	// one.
	std::string name = CrackModule::LevelName();
	if (!fought.IsWon()) {
		CrackModule::Lose(*fought.data);
		ShowLoss(name, LinksOfChallenges);
		return Offer("Fail/ReStartBtn", Again, [this] { LineUpAgain(); });
	}
	Offer("Win/UnLockBtn", Words::Confirm, [this] { CloseWithFight(); }); // the next layer waits for tomorrow's try
	At("Win/TrueBtn")->Show(false);
	ShowWin(name, CrackModule::Win());
}

void CrackSettlePanel::LineUpAgain() {
	CloseWithFight();
	// Reached only after a loss, which leaves currentLevel alone, so the same level is lined up
	// again.
	if (auto lineUp = Open<CrackSquarePanel>()) lineUp->Init(CrackModule::Record().currentLevel);
}

void CrackSettlePanel::OnClose() {
	SettlePanel::OnClose();
	Open<CrackChallengePanel>();
}
