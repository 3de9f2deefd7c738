#pragma once

#include "game/fight/lineups/SquareBase.h"
#include "game/ui/dialogs/Dialog.h"

namespace PeakPVP {

/// The line-up for the battle that begins: up to five companions without the hero, each species once. When the time is
/// up, it is sent as it stands.
class PeakPVPSquarePanel : public Dialog<PeakPVPSquarePanel, SquareBase> {
public:
	void Init();
	/// The connection was lost; it is back; and a countdown shows that the battle is still to come.
	void Disconnect() { reconnected = false; }
	void Reconnected();
	void SyncIntoBattleCountDown() { reconnected = false; }

	void Frame() override;
	void OnClickFightBtn() override;
	/// Asks, for who leaves is out.
	void OnClose() override;

private:
	bool MayPlace(const Member &member) const override;
	int WhyNobodyElse() const override;
	void Send();
	void TakeAnswer(const Json &answer);
	void QuitGame();
	void GiveWayToWaiting();

	bool isReady = false, reconnected = false;
	float closePanelTimer = 0;
};

} // namespace PeakPVP
