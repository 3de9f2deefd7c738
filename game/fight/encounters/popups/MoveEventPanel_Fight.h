#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Something is on the hero's way: he takes it on, or walks past.
class MoveEventPanel_Fight : public Dialog<MoveEventPanel_Fight> {
public:
	/// An event without its rows lets him walk on.
	void Init(int EventID);

	void Created() override;

private:
	int Level() const;
	void OnClickTrueBtn();
	void OnClickCancelBtn();

	int ThisEventID = 0;
};
