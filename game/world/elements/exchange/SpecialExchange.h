#pragma once

#include "game/items/costs/Costs.h"

class MapWidgetNature;
namespace CSV {
class part_respond_exchange_special;
}

/// The rules of an element that gives one item for materials: as often as the player likes, or, as a cultivation, once
/// he has filled a row of hearts with one payment each.
struct SpecialExchange {
	const CSV::part_respond_exchange_special &offer;
	MapWidgetNature &state;

	bool IsPlain() const;
	/// What one press takes; the count matters for a plain exchange only.
	Costs Materials(int count) const;
	/// Whether he could pay. Toasts tell the player what came of it.
	bool Exchange(int count) const;

private:
	void Reward(int count, int text) const;
	void Cultivate() const;
};
