#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Asks which snare goes into a slot, and sets it.
class BuddyCabinSnaresPanel : public Dialog<BuddyCabinSnaresPanel> {
public:
	/// For the slot with that id.
	void Init(int ID);

	void Created() override;

private:
	void InitLeft();
	void Choose(int snareID);
	void onClickTrueBtn();
	void SetSnare();
	void OfferPack();
	void onClose() { LoadPanel::ClosePanel(node); }

	int SnaresBoxID = 0;
	int ClickIndex = -1; ///< the chosen snare
};
