#pragma once

#include "game/world/riddles/pages/PuzzlePage.h"

namespace CSV {
class puzzle_action;
}

/// A picture under dirt, which is wiped or knocked off. The cleaning is paid for in portions.
class CleanPage : public PuzzlePage {
public:
	void Created() override;
	void Frame() override;

private:
	bool Begin(int puzzleID) override;
	void ShowHint();
	void InitHandMove();
	/// False when the tool for it is missing.
	bool BuyPortion();
	void ConsumableMaterial();
	void Knock();

	const CSV::puzzle_action *row = nullptr;
	double ClickTime = -1, ShowHintTime = -1; ///< game time of the last knock, and of the last toast
};
