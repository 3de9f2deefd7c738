#pragma once

#include "engine/scene/Component.h"

/// Speeds up the work desk while its node is held.
class ClickProcessSpeedUpDown : public Component {
public:
	void PointerDown(const PointerEvent &) override { Set(true); }
	void PointerUp(const PointerEvent &) override { Set(false); }
	void Hidden() override { Set(false); }

private:
	static void Set(bool faster);
};
