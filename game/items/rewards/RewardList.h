#pragma once

#include "engine/ui/Panel.h"
#include "game/items/PropInfo.h"

/// Shows items that a player gets: a picture, name and count for each, and all about it when it is touched. Layouts
/// place it with <rewards>.
class RewardList : public Panel {
public:
	/// A count of 0 is left out, as of what may come; `tellsNone` shows it, as of what is being gathered.
	void Show(const Records<PropInfo> &rewards, bool tellsNone = false);
};
