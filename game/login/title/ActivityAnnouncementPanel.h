#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// Announces an activity of the game service.
class ActivityAnnouncementPanel : public Panel {
public:
	static inline Global<Ref<ActivityAnnouncementPanel>> Me;
	static inline Global<bool> videoActivity; ///< there is one
};
