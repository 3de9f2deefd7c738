#pragma once

#include "engine/ui/Panel.h"
#include "game/items/costs/Costs.h"

/// Shows one item that something takes: its picture and name, and how many the player has of how many it needs. A tap
/// tells all about the item. Layouts place it with <cost>, in the styles "small" and "line"; "plain" is small and takes
/// no taps.
class CostLine : public Panel {
public:
	void Show(const Cost &cost);
	/// For what is counted elsewhere than in the backpack.
	void Show(const Cost &cost, std::function<int()> count);
	/// What a tap does instead, until the next Show.
	void OnTap(std::function<void()> handler);
};

/// Shows all the items that something takes, as lines that are called "1", "2" … Layouts place it with <costs>, in the
/// same styles.
class CostList : public Panel {
public:
	void Show(const Costs &costs);
	/// Counted from 0; empty beyond those that were shown.
	Ref<CostLine> Line(int index) const;
};
