#pragma once

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

/// A switch. Its child "Checkmark" (or the first child's) is shown while it is on. Toggles with the same group name
/// under the same parent switch each other off.
class Toggle : public Component {
public:
	bool usable = true;
	std::string group;
	Signal<bool> changed;
	FIELDS(on, usable, group)

	bool On() const { return on; }
	void Set(bool value);
	void SetQuiet(bool value); ///< tells nobody

	void Created() override;
	void Click(const PointerEvent &) override;

private:
	bool on = false;
};
