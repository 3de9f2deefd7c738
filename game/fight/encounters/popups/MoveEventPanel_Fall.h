#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The hero has come to grief on his way: how, and what it has cost him.
class MoveEventPanel_Fall : public Dialog<MoveEventPanel_Fall> {
public:
	/// Takes the cost. An event without a row lets him walk on.
	void Init(int EventID);

	void Created() override;

private:
	void OnClickTrueBtn();
};
