#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The character sheet: the hero, his bag, his pets.
class PlayerInfoPanel : public Panel {
public:
	static inline Global<Ref<PlayerInfoPanel>> Me;
	void Created() override { Me = this; }

	/// Opens a page: 1 the hero, 3 his bag.
	void Init(int page) {}
	/// Shows the open page anew, after something has changed.
	void ResetInfo() {}
};
