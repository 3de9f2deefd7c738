#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The line-up: the pet that follows the hero, with its food, and those that assist it.
class BuddyCabinFormUpPanel : public Dialog<BuddyCabinFormUpPanel> {
public:
	/// Shows everything anew.
	void Init();

	void Created() override;
	void Frame() override;
	void FirstFrame() override { Init(); }

private:
	void ShowFightPet();
	void OnClickPetAttribBtn();
	void OnClickFeedPet();
};
