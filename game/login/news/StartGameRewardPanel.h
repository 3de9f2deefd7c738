#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The daily reward for starting the game from the store's game centre: the invitation to do so, or the reward itself.
class StartGameRewardPanel : public Dialog<StartGameRewardPanel> {
public:
	/// Type 0 invites; with 2 a save was entered, and the reward can be taken.
	void Init(int type);
	/// Today's has been claimed, also when the clock was set back since.
	static bool IsTaken();

	void Created() override;
	void Frame() override;

private:
	void ShowRewards();
	void OnClickTrue();

	bool isInvitation = false, isWaiting = false; ///< the second: for the player to come from the game centre
};
