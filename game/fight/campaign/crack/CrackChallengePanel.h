#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The entrance of the crack: the chosen level with what it gives, the list of levels, and today's try.
class CrackChallengePanel : public Dialog<CrackChallengePanel> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	void Enter();
	void ShowLevel();
	void ShowLevels();
	void OnClickChallenge();
};
