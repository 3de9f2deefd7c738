#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// Tells what a full moon means.
class FullMoonDescPanel : public Panel {
public:
	static Global<Ref<FullMoonDescPanel>> Me;
	void Created() override;
};
