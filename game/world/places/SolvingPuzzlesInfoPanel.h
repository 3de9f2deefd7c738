#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

#include <functional>

/// Shows a riddle item that was found.
class SolvingPuzzlesInfoPanel : public Panel {
public:
	static inline Global<Ref<SolvingPuzzlesInfoPanel>> Me;
	void Created() override { Me = this; }

	/// A row of riddle_def.
	void Init(int propID, std::function<void()> onCloseCallback) { NotYet(); }
};
