#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Covers the screen while a payment is being confirmed, and says why when it has failed, or that nobody knows. Only
/// then a tap takes it away.
class PayStateHintPanel : public Dialog<PayStateHintPanel> {
public:
	void SetIsPayFail(const std::string &FailInfor);
	void SetIsUnconfirmed();

	void Created() override;
	void Frame() override;

private:
	void ShowEnding(std::string text);
	void OnClickBG();

	std::string DianString = "...";
	double ST = 0; ///< real second of the last dot
	bool IsPayFail = false;
};
