#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// The reward for starting the game from the store's game centre.
class StartGameRewardPanel : public Panel {
public:
	static inline Global<Ref<StartGameRewardPanel>> Me;

	/// Type 2: a save was entered.
	void Init(int type) { NotYet(); }
};
