#pragma once

#include "game/app/NotYet.h"
#include "game/world/OpenMap.h"

/// The volcanic island.
class VolcanicIslandMapPanel : public Dialog<VolcanicIslandMapPanel, OpenMap> {
public:
	/// What stands on the map now, and its widgets anew.
	void SetWidgetIDList() override { NotYet(); }
	void InitWidgetList() override { NotYet(); }
	void ShowPassUI(int SceneID) override { NotYet(); }
	void InitTaskData() override { NotYet(); }
};
