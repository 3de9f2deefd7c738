#pragma once

#include "engine/scene/Component.h"

/// Beside a button: it takes no tap in its first second. Whoever was still tapping at something else then does not miss
/// what has just appeared.
class LateButton : public Component {
public:
	void Shown() override;

private:
	Task Wait();
};
