#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The packages of the present festival.
class FeastsGiftPanel : public Panel {
public:
	static inline Global<Ref<FeastsGiftPanel>> Me;
};
