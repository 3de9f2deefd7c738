#pragma once

#include "engine/ui/Panel.h"
#include "game/items/costs/Costs.h"

/// All in the bag that the altar takes, and how much of it the player offers. The choice stays while the altar is open.
class Offerings : public Panel {
public:
	/// After something has been offered.
	std::function<void()> offered;

	void Created() override;
	void Shown() override { Refresh(); }

private:
	void Refresh();
	void OnClickItem(const Cost &item);
	void Offer();
	/// What the altar takes, with how many there are.
	static Costs Accepted();

	Costs chosen;
};
