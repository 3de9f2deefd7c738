#pragma once

#include "game/items/costs/Costs.h"
#include "game/world/riddles/pages/PuzzlePage.h"

namespace CSV {
class puzzle_table_drag;
}

/// A picture onto which the right items are dragged, perhaps in the right order. They must be held, and are not spent.
class ItemDragPage : public PuzzlePage {
public:
	void Created() override;

private:
	static constexpr int MostItems = 5;

	bool Begin(int puzzleID) override;
	bool PropIsPutIn(const Cost &item) const;
	bool PutInIsTrue(const Cost &item) const;
	bool IsComplete() const;

	void InitDragProp();
	void ShowItem(int index);
	void DragEndProp(const Cost &item, Vec2 place);

	const CSV::puzzle_table_drag *row = nullptr;
	Costs offered, right;
};
