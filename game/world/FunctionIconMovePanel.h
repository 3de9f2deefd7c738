#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The icon of a new feature flies to its place on the main screen.
class FunctionIconMovePanel : public Panel {
public:
	static inline Global<Ref<FunctionIconMovePanel>> Me;
};
