#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The achievements, in groups.
class AchievementPanel : public Panel {
public:
	static inline Global<Ref<AchievementPanel>> Me;
	int ClickTipsID = 1; ///< the group that is shown
};
