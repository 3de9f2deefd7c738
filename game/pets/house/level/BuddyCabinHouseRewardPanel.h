#pragma once

#include "game/ui/dialogs/Dialog.h"

/// What each level of the pet house gives, to be taken one by one or all at once.
class BuddyCabinHouseRewardPanel : public Dialog<BuddyCabinHouseRewardPanel> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	void Init();
	void OnClickReward(int level);
	void OnClickGetAllReward();
	void HasClaimed();
};
