#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

/// Calls its listeners when it is tapped. It looks pressed and disabled as the theme says.
class Button : public Component {
public:
	bool usable = true;
	Signal<> click;
	FIELDS(usable)

	void Click(const PointerEvent &) override;
	void PointerDown(const PointerEvent &) override;
	void PointerUp(const PointerEvent &) override;
	void PointerExit(const PointerEvent &) override;
};
