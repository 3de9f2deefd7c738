#pragma once

#include "engine/ui/Panel.h"

/// Stands in for a store's payment sheet: goods, price, pay and cancel. No money is involved.
class PracticePaymentPanel : public Panel {
public:
	/// Opens it in the next frame, and answers once.
	static void Ask(int shopType, int shopID, int price, std::function<void(bool isAgreed)> answer);

	void Created() override;
	void Shown() override;
	void Hidden() override;

private:
	void Decide(bool isAgreed);
	std::function<void(bool)> decided;
};
