#pragma once

#include "engine/scene/Component.h"

/// Lifts a figure of damage a little way, and takes it away there.
class ActionDamageMove : public Component {
public:
	void Shown() override { Run(Rise()); }

private:
	Task Rise();
};
