/*
 * Shows both players' cards and the lines about the battle, then starts the fight. Init keeps the
 * function that starts it and opens the animation; Frame waits until the animation is gone, calls
 * that function and closes the panel.
 */
#include "game/modes/tournament/screens/PeakPVPPreheatPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/fight/encounters/FightAnimationPanel.h"
#include "game/fight/snapshots/PlayerCard.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/screens/BattleLines.h"
#include "game/net/SensitiveWords.h"

namespace PeakPVP {

COMPONENT_NAME(PeakPVPPreheatPanel)

static void Show(Ref<PlayerCard> card, const PeakPVPBattleData::BattleUser *user, bool own) {
	if (!user) return card->node->Show(false);
	PlayerCard::Player player = own ? PlayerCard::Own() : PlayerCard::Player{user->head, user->headRing};
	player.name = SensitiveWords::BlockSensitiveWords(user->nickname);
	player.power = user->Power();
	card->Show(player);
	// The player's own score is shown even at 0, an opponent's only above it.
	card->ShowStanding("", own || user->score > 0 ? PlayerCard::ScoreText(user->score) : "");
}

void PeakPVPPreheatPanel::Init(std::function<void()> fight) {
	callback = std::move(fight);
	const PeakPVP &client = *PeakPVP::Instance;
	SetText("Stage", BattleLines::Stage());
	SetText("BattleCount", BattleLines::Count());
	SetText("Round", BattleLines::Round());
	Show(Find<PlayerCard>("Self"), client.battleData.Own(), true);
	Show(Find<PlayerCard>("Opponent"), client.battleData.Opponent(), false);
	// Frame takes the absence of this panel as the sign to begin.
	Open<FightAnimationPanel>();
}

void PeakPVPPreheatPanel::Frame() {
	if (FightAnimationPanel::Me) return;
	// The callback is emptied before it runs, so another frame cannot start the fight twice.
	if (auto fight = std::exchange(callback, {})) fight();
	LoadPanel::ClosePanel(node);
}

} // namespace PeakPVP
