#pragma once

#include "game/pets/house/parting/PetPickPanel.h"
#include "game/ui/dialogs/Dialog.h"

/// Sets pets free, any number at once.
class BuddyCabinFreePanel : public Dialog<BuddyCabinFreePanel, PetPickPanel> {
public:
	/// Adds what setting them free would bring.
	static void ShowReward(PetStrip &row, const Records<Pet> &pets);

	void Created() override;

private:
	Records<Pet> Candidates() override;
	int TextForNone() const override;
	void ShowRefund(PetStrip &row) override;

	void OnClickAllButton();
	void OnClickTrueBtn();
	void Release();
};
