#pragma once

#include "game/world/riddles/pages/PuzzlePage.h"

namespace CSV {
class puzzle_proof_block;
}

/// Statements of which the true ones are dragged into slots, in any order.
class ProofBlockPage : public PuzzlePage {
public:
	void Created() override;

private:
	static constexpr int Empty = -1, MostSlots = 3, MostOptions = 6;

	bool Begin(int puzzleID) override;
	std::vector<int> &Slots() const { return Progress().ProofBlockOptions; }
	bool IsRight(int option) const;
	bool OptionsIsTrue() const;

	/// Puts up to two true statements into the slots.
	void Help();

	void Redraw();
	void InitUseOption();
	void InitOptionsBtn();
	void OnClickBoxItem(int index);
	void DragEndOptions(int option, Vec2 place);

	const CSV::puzzle_proof_block *row = nullptr;
};
