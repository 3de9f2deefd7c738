#pragma once

#include "engine/ui/Panel.h"

/// The privacy policy, opened from the settings.
class PrivacyPanel : public Panel {
public:
	void Created() override;
	/// The line below the policy: whoever logs in agrees to it.
	static std::string Consequence();

private:
	void Hide() { node->Show(false); }
};
