#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// What can be built at the home, while it is being furnished.
class HomeBuildPlacePanel : public Panel {
public:
	static inline Global<Ref<HomeBuildPlacePanel>> Me;

	/// Its tabs and its list anew.
	void InitTips() { NotYet(); }
	void InitBuildList() { NotYet(); }
};
