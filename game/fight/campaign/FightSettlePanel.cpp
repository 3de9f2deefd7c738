/*
 * Settles a campaign fight and leads on from it. Init books a win on the ladder before it labels
 * the button, and the button's handler reads the ladder again when it is pressed, so both go by
 * the position after the win. Each way out redraws the ladder panel if that is open.
 */
#include "game/fight/campaign/FightSettlePanel.h"

#include "game/app/Words.h"
#include "game/fight/campaign/NewFightSquarePanel.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/campaign/NewFightTowerPanel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/save/GameInfoData.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(FightSettlePanel)

namespace {

enum : int { Again = 2300, NextChapter = 2304 };
using Tower = NewFightTowerModule;

void ShowLadder() {
	if (NewFightTowerPanel::Me) NewFightTowerPanel::Me->ResetUI();
}

} // namespace

void FightSettlePanel::Init(int layerID, int ResultID) {
	fought = {ResultID, layerID, GameInfoData::Me->newFightTypeSystem->fightData, NewFightType::推塔};
	if (!fought.IsWon()) {
		ShowLoss(Tower::LayerTitle(layerID), LinksOfIsland);
		return Offer("Fail/ReStartBtn", Again, [this] { LineUpFor(fought.layer); });
	}
	// WinLayer has to run before the next line, which asks whether this very win completed the
	// chapter.
	ShowWin(Tower::LayerTitle(layerID), Tower::WinLayer(layerID));
	int next = !Tower::IsChapterComplete() ? Words::NextStage : Tower::NextChapter() ? NextChapter : Words::Confirm;
	Offer("Win/UnLockBtn", next, [this] { OnClickUnLockBtn(); });
	At("Win/TrueBtn")->Show(next != Words::Confirm); // one way out is enough
}

void FightSettlePanel::OnClickUnLockBtn() {
	if (!Tower::IsChapterComplete()) return LineUpFor(Tower::GetNowLayerID());
	// When a next chapter exists but is still closed, its conditions are told and this panel stays
	// open. Without a next chapter the press only closes.
	if (Tower::NextChapter() && !Tower::EnterNextChapter()) return NewFightTowerPanel::TellConditions();
	CloseWithFight();
	ShowLadder();
}

void FightSettlePanel::LineUpFor(int layerID) {
	CloseWithFight();
	ShowLadder();
	if (auto lineUp = Open<NewFightSquarePanel>()) lineUp->Init(layerID);
}

void FightSettlePanel::OnClose() {
	SettlePanel::OnClose();
	ShowLadder();
}
