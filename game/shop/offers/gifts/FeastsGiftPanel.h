#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class holiday_package_def;
}

/// The packages of the present festival that are on sale today. Each is sold once.
class FeastsGiftPanel : public Dialog<FeastsGiftPanel> {
public:
	/// Whether one of them costs nothing and was not taken yet.
	static bool HasGift();
	void Init();

	void FirstFrame() override;

private:
	void AddEntry(const CSV::holiday_package_def &pack);
	void ShowDetail();
	void OnClickBuyPackage();

	int ClickPackageID = 0;
};
