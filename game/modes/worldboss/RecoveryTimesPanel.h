#pragma once

#include "game/modes/ranks/TryPurchase.h"
#include "game/ui/dialogs/Dialog.h"

/// Sells one more fight against the world boss. Each one of a day costs more than the last.
class RecoveryTimesPanel : public Dialog<RecoveryTimesPanel, TryPurchase> {
private:
	Offer Next() const override;
};
