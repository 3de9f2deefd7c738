#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The hero is dead: he can be revived, or leaves what he had to the next one.
class DeadPanel : public Panel {
public:
	static inline Global<Ref<DeadPanel>> Me;
};
