#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// The arena.
class WildKingMainPanel : public Panel {
public:
	static inline Global<Ref<WildKingMainPanel>> Me;

	/// Its tutorial is over.
	void GuideFinish() { NotYet(); }
};
