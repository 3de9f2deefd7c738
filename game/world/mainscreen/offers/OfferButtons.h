#pragma once

#include "game/world/mainscreen/buttons/GuardedButtons.h"

/// The ways to the shop, and to what it offers, on the main screen. Most of them stay away while a world is young,
/// unless the player has bought something before. Where nothing can be bought there is only the shop.
class OfferButtons : public GuardedButtons {
public:
	/// Whether the world is old enough for the shop and the daily tasks, or so much was paid.
	static bool IsTime(int paid);

	void Created() override;
	/// When the screen opens.
	void ShowShopBtn();
	void InitFirstCharge();

	// Looked at from time to time

	/// The shop comes when its time has come, and then stays.
	void UpdateShop();
	/// So do the packs for newcomers.
	void UpdateNoviceBenefit();
	void UpdateFirstCharge();
	/// How long the first payment is still rewarded.
	void UpdateFirstChargeTime();

private:
	void ShowIf(bool isTime);
	bool IsShowShopBtn = false;
};
