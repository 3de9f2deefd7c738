#pragma once

#include "engine/ui/Panel.h"

/// What the hero's deaths have cost him of his highest health, and the ways to win it back. Stands beside his health
/// where that is explained.
class LostHealth : public Panel {
public:
	void Created() override;
	/// False while nothing is lost, or another value is explained.
	void Show(bool on);
	/// Whether the right to come back without a loss has been bought: that also heals what was lost before.
	static bool IsHealed();

	void OnClickResumeMaxHP();
	void OnClickGoShop();
};
