#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The pet house itself: its level, what the assisting pets lend through it, and what the next level takes.
class BuddyCabinHousePanel : public Dialog<BuddyCabinHousePanel> {
public:
	/// Shows everything anew.
	void Init();

	void Created() override;
	void FirstFrame() override { Init(); }
	void Frame() override;

private:
	void OnClickLvUp();
};
