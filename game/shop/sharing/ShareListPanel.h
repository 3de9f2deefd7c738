#pragma once

#include "game/shop/sharing/SharePage.h"

/// The island's album: all pages that are open, and one of them to share.
class ShareListPanel : public Dialog<ShareListPanel, SharePage> {
public:
	void Created() override;
	void Frame() override;

private:
	void Choose(const CSV::game_share *chosen);
};
