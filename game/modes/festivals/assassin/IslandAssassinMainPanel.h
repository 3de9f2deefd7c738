#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class activity_def;
}

/// The screen of the island assassin's event. Its pages are parts of it with classes of their own.
class IslandAssassinMainPanel : public Dialog<IslandAssassinMainPanel, ShopView> {
public:
	void Created() override;
	/// Tells where tickets come from, and leads to the packs with them.
	void OnClickDetails();
	void ShowTagRedHint();

private:
	enum Page { Tips, Turntable, LevelPass, Packs };

	void ShowPage(int page);
	void Refresh();
	void ShowTips(const CSV::activity_def &wheel);
	void OnClickGiftPack();

	int page = Tips;
};
