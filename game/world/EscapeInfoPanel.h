#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// Tells of a clue to leave the island.
class EscapeInfoPanel : public Panel {
public:
	static inline Global<Ref<EscapeInfoPanel>> Me;
	void Created() override { Me = this; }

	/// A row of island_left_auxiliary_event_def.
	void Init(int id) {}
};
