#pragma once

#include "engine/ui/Panel.h"

/// The row of buttons in the upper left, of which many come and go: offers, festivals, the game pass.
class UpperRow : public Panel {
public:
	void Init();
	/// The shown buttons close up.
	void SetSpecialBtnPostion();

private:
	void InitHolidySet();
	Task FollowCalendar();
	Task FollowFestivals();

	std::vector<Vec3> Positions; ///< the places that the layout gives them
};
