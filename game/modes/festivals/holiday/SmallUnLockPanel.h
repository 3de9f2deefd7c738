#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Tells what unlocks a trade of the festival, and unlocks it.
class SmallUnLockPanel : public Dialog<SmallUnLockPanel> {
public:
	void Created() override;
	/// A row of holiday_exchange_def.
	void InitFestivalExUnLock(int ExProductID);

private:
	void OnClickTrueBtn();

	int UnClickExProductID = 0;
};
