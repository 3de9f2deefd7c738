#pragma once

#include "game/home/invasion/InvasionDialog.h"

/// Sells one more place for a pet on guard.
class BuyHomeLimitPanel : public InvasionDialog<BuyHomeLimitPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	void OnClickTrueBtn();
	static void BuyHomeLimit();
};
