#pragma once

#include "engine/ui/Panel.h"

/// Shows what all research has added to the hero so far, with a line for each attribute. Layouts place it with
/// <researchgains>.
class GrowthList : public Panel {
public:
	void Show();
};
