#pragma once

#include "game/shop/sharing/ShareMoudel.h"
#include "game/ui/dialogs/Dialog.h"

/// A screen with one page of the album: its picture, the rewards that wait, and the buttons that share it.
class SharePage : public Panel {
public:
	void Created() override;
	void Frame() override;

protected:
	void ShowPage(const CSV::game_share *next);
	const CSV::game_share *page = nullptr;
};
