#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Asks the player to rate the game in its store.
class EvaluatePanel : public Dialog<EvaluatePanel> {
public:
	void Created() override;

private:
	Task WaitShowReward();
	TaskRef thanking;
};

/// Thanks him, with a present once in each game.
class EvaluateRewardPanel : public Dialog<EvaluateRewardPanel> {
public:
	void Created() override;
};
