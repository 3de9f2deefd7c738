#pragma once

#include "game/items/PropInfo.h"
#include "game/world/places/PlacePanel.h"

/// What the screens of the resource maps and the resource monsters share: rewards that grow with a level, the time
/// until renewal, and the offer to buy what is locked.
class ResourcePanel : public PlacePanel {
protected:
	/// Binds the buttons that both have. `help` is a text.
	void Prepare(int building, int help);
	/// `offer` is a row of system_mall_function_def, `title` a text.
	void ShowOffer(int title, int offer);

	/// The factor on an item at a level; what is rare grows only at every tenth.
	static float Growth(int level, bool isRare);
	static std::string TimeLeft(float periodHours, const std::string &since);
};
