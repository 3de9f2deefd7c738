#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The volcanic island.
class VolcanicIslandMapPanel : public Panel {
public:
	static inline Global<Ref<VolcanicIslandMapPanel>> Me;

	/// What stands on the map now, and its widgets anew.
	void SetWidgetIDList() {}
	void InitWidgetList() {}
	void UpdateTaskData() {} ///< its tasks as they are now
};
