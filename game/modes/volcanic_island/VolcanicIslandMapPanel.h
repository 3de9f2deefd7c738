#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// The volcanic island.
class VolcanicIslandMapPanel : public Panel {
public:
	static inline Global<Ref<VolcanicIslandMapPanel>> Me;

	/// What stands on the map now, and its widgets anew.
	void SetWidgetIDList() { NotYet(); }
	void InitWidgetList() { NotYet(); }
	void ShowPassUI(int SceneID) { NotYet(); }
	void InitTaskData() { NotYet(); }
	void UpdateTaskData() { NotYet(); } ///< its tasks as they are now
};
