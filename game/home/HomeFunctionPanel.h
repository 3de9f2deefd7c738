#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The home from inside, with all that one can do there.
class HomeFunctionPanel : public Panel {
public:
	static inline Global<Ref<HomeFunctionPanel>> Me;

	/// Shows the home in the present season.
	void SetHomeMap() {}
};
