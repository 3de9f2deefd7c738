#pragma once

#include "game/ui/dialogs/Dialog.h"

/// All helpers are out: tells where there are more.
class GetHandymanHelpPanel : public Dialog<GetHandymanHelpPanel> {
public:
	void Created() override;
};
