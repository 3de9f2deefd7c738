#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// Offers something else in place of an advert.
class ADSuccedaneumPanel : public Panel {
public:
	static inline Global<Ref<ADSuccedaneumPanel>> Me;
	void Created() override { Me = this; }
};
