#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The shop in which the vouchers of the recharge rewards are spent, and the preview of all that it may have.
class AccumulatedRechargeExchangePanel : public Dialog<AccumulatedRechargeExchangePanel> {
public:
	void Created() override;
	void Frame() override;

private:
	void InitExchangeShop();
	void InitRewardPreviewUI();
	void OnClickRefill();
	static void OnClickExChangeBtn(int id);
	static void ToExchange(int id);
};
