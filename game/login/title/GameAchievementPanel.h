#pragma once

#include "engine/ui/Panel.h"

/// What the player has reached in all his games: of each kind the next goal, and behind it all of that kind.
class GameAchievementPanel : public Panel {
public:
	void Created() override;

private:
	void InitAchievementTypeListTrans(int ClickType);
	void InitAchievementItem(NodeRef entry, int AchievementID);
};
