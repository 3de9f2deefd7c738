#pragma once

#include "engine/ui/Panel.h"
#include "game/items/PropInfo.h"

/// Shows items that a player gets: a picture, name and count for each, and all about it when it is touched. Where the
/// count is 0, as of what may come, none is told. Layouts place it with <rewards>.
class RewardList : public Panel {
public:
	void Show(const Records<PropInfo> &rewards);
};
