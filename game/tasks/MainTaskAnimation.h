#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// A picture flies from a story to where it belongs on the screen.
class MainTaskAnimation : public Panel {
public:
	static inline Global<Ref<MainTaskAnimation>> Me;
};
