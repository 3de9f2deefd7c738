#pragma once

#include "game/world/mainscreen/GuardedButtons.h"

/// The ways to the shop on the main screen. They stay away while a world is young, unless the player has bought
/// something before.
class OfferButtons : public GuardedButtons {
public:
	void Created() override;
	void ShowShopBtn();
	/// Shows them once their time has come; they then stay.
	void UpdateShop();

private:
	void ShowIf(bool isTime);
	bool IsShowShopBtn = false;
};
