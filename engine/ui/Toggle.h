#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/Control.h"

#include <string>

/// A switch. Its child "Checkmark" is shown while it is on, its child "Off" while it is off. Toggles with the same
/// group name in the same named node switch each other off.
class Toggle : public Control {
public:
	std::string group;
	Signal<bool> changed;
	FIELDS_AFTER(Control, on, group)

	bool On() const { return on; }
	void Set(bool value);
	void SetQuiet(bool value); ///< tells nobody

	void Created() override;
	void Click(const PointerEvent &) override;

private:
	std::vector<Ref<Toggle>> Others() const;
	void ShowState();
	bool on = false;
};
