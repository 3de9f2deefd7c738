#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/Control.h"

/// Calls its listeners when it is tapped.
class Button : public Control {
public:
	Signal<> click;

	void Click(const PointerEvent &) override {
		if (usable) click();
	}
};
