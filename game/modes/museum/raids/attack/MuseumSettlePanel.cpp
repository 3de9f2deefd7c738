/*
 * Shows how one fight of a raid ended and, on a tap, clears the screen and hands control back to
 * MuseumSquarePanel for the next round.
 */
#include "game/modes/museum/raids/attack/MuseumSettlePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/fight/replay/SettlePanel.h"
#include "game/modes/museum/raids/attack/MuseumSquarePanel.h"

namespace Museum {

COMPONENT_NAME(MuseumSettlePanel)

void MuseumSettlePanel::Created() {
	enum : int { GoOn = 8154 };
	SetText("Win/Result", Word(Words::Victory));
	SetText("Fail/Result", Word(Words::Defeat));
	SetText("Hint", "---" + Word(GoOn) + "---");
	OnClick("", &MuseumSettlePanel::OnClose);
}

void MuseumSettlePanel::Init(bool isWon, int stars) {
	constexpr int Most = 3;
	At("Win")->Show(isWon);
	At("Fail")->Show(!isWon);
	SetText("Reason", !isWon && NewFightPanel::Me ? SettlePanel::RoundsAreOver(*NewFightPanel::Me->Data()) : "");
	for (int i = 1; i <= Most; i++) At(Format("Star/{0}/Image", i))->Show(stars >= i);
}

// Both panels go first and FightEnd comes last: until it clears isDecided,
// MuseumSquarePanel::Frame would open the result again.
void MuseumSettlePanel::OnClose() {
	LoadPanel::ClosePanel(node);
	if (NewFightPanel::Me) NewFightPanel::Me->Leave();
	if (MuseumSquarePanel::Me) MuseumSquarePanel::Me->FightEnd();
}

}
