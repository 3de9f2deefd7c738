#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// Asks for a new name.
class ResetNamePanel : public Panel {
public:
	static inline Global<Ref<ResetNamePanel>> Me;
	static inline Global<bool> forceResetNickname; ///< the game service does not accept the old one
};
