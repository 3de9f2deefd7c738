#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class nobility_respond_exchange_normal;
}

/// Trades what the turntable gives for other things, on two tabs and within the limits of each offer.
class MonthCardExchangePanel : public Dialog<MonthCardExchangePanel> {
public:
	using Offer = CSV::nobility_respond_exchange_normal;

	/// Offers the packs that go with it: always, or by chance.
	static void PushNoviceBenefit(bool IsAuto);
	static void ShowGiftShop() { PushNoviceBenefit(true); }

	void Created() override;

private:
	void OnClickTopButton(int ID);
	void InitContent();
	void AddRow(const Offer &offer);
	static void OnClickItem(const Offer &offer);
	static void Exchange(const Offer &offer);

	int currentTag = 0;
};
