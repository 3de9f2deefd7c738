#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The character sheet: the hero, his bag, his pets.
class PlayerInfoPanel : public Panel {
public:
	static inline Global<Ref<PlayerInfoPanel>> Me;
	void Created() override { Me = this; }

	/// Shows the open page anew, after something has changed.
	void ResetInfo() {}
};
