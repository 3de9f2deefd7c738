#pragma once

#include "engine/ui/Panel.h"

/// The privacy policy, opened from the settings.
class PrivacyPanel : public Panel {
public:
	void Created() override;

private:
	void Hide() { node->Show(false); }
};
