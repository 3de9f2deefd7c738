#pragma once

#include "game/pets/house/parting/PetParting.h"
#include "game/pets/house/parting/PetPickPanel.h"
#include "game/ui/dialogs/Dialog.h"

/// Takes back the levels or the awakenings of up to three pets. For pets of a high level that costs diamonds.
class BuddyCabinResetPanel : public Dialog<BuddyCabinResetPanel, PetPickPanel> {
public:
	void Created() override;

private:
	Records<Pet> Candidates() override;
	int TextForNone() const override;
	void OnClickPetItem(const std::shared_ptr<Pet> &pet) override;
	void ShowRefund(PetStrip &row) override;
	void ShowPrice();

	void ShowTab(PetReset::Kind kind);
	void OnClickTab(PetReset::Kind kind);
	/// Tells the player when he has not.
	bool HasDiamonds() const;
	void OnClickTrueBtn();
	void PayAndReset();

	PetReset reset{PetReset::Level};
};
