#pragma once

#include "game/world/elements/ElementPopup.h"

namespace VolcanicIsland {

/// The pop-up of the island's elements of type 18: stories, a gift for the first look, and perhaps a price.
class VolcanicIsland_MapWidgetPanel : public Dialog<VolcanicIsland_MapWidgetPanel, ElementPopup> {
public:
	void Init(MapWidgetNature &widgetNature);

	/// The first look is over: its gift comes, once, and an element without a price is used up.
	static void Unlock(const CSV::part_respond_event_def &row, MapWidgetNature &state);
	/// Takes the price, gives the reward, and the element is used up. False when too little is at hand.
	static bool Submit(const CSV::part_respond_event_def &row, MapWidgetNature &state);

private:
	void ShowFirst();
	void OnClickBtn() override;
	bool IsFree() const { return !ElementCost{*row, ElementBag::Backpack()}.Exists(); }
};

} // namespace VolcanicIsland
