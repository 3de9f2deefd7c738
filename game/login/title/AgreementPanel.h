#pragma once

#include "engine/ui/Panel.h"

/// The user agreement, opened from the settings.
class AgreementPanel : public Panel {
public:
	void Created() override;

private:
	void Hide() { node->Show(false); }
};
