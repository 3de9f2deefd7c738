#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <array>

namespace CSV {
class puzzle_rune_drag;
}

/// A slate with examples of how runes follow each other, and three runes to be put in order by them. The world stands
/// still while it is open.
class OutMapSlatePanel : public Dialog<OutMapSlatePanel> {
public:
	/// A row of puzzle_rune_drag. The action runs when it is solved.
	void Init(int id, std::function<void()> action);

	void Created() override;

private:
	static constexpr int Runes = 3;

	NodeRef Slot(int index) const;
	void InitTop();
	void InitDragBox();
	void ShowRunes();
	void PutInBox(int from, Vec2 place);
	void CheckAnswer();
	void OnClose();

	const CSV::puzzle_rune_drag *row = nullptr;
	std::array<int, 2 * Runes> runes{}; ///< in the slots of the answer, then in those of the offer; 0 for none
	std::function<void()> FinishCallBack;
};
