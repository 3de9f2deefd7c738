#pragma once

#include "engine/ui/Panel.h"

#include <string>

/// What the screens of a dead hero have in common: who he was, and the ways back.
class RevivalScreen : public Panel {
protected:
	static constexpr int Potion = 10081;

	/// `stateName` says what his vigour and food were like.
	void ShowHero(const std::string &desc, std::string (*stateName)(int buff)) const;
	/// Labels the ways that both screens have. Who comes back unharmed needs no other: then it is true.
	bool ShowWays(int potionText) const;

	/// Whether he has bought the right to come back without any loss.
	static bool IsUnharmed();
	static int Potions();
	static std::string PotionCount();
	/// In diamonds; 0 when the shop does not sell it.
	static int PotionPrice();
	static void OpenShop(int tab, int page);
	/// For whoever has too few for the potion.
	static void OfferDiamonds();

	/// Healthy and fed.
	static void Heal();
	/// Cuts his highest hit points for ever, down to a limit.
	static void LoseMaxHp(int loss);
};
