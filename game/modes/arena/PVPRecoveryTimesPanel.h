#pragma once

#include "game/modes/ranks/TryPurchase.h"
#include "game/ui/dialogs/Dialog.h"

/// Sells one more fight in the arena for diamonds.
class PVPRecoveryTimesPanel : public Dialog<PVPRecoveryTimesPanel, TryPurchase> {
public:
	/// What follows when one was bought, if anything.
	void Init(std::function<void()> follow) { callback = std::move(follow); }

private:
	Offer Next() const override;
};
