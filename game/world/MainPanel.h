#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The main screen.
class MainPanel : public Panel {
public:
	static inline Global<Ref<MainPanel>> Me;
	/// Looks again where a red dot tells of something to do.
	void SetRedHint() {}
};
