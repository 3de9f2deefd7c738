#pragma once

#include "engine/ui/Panel.h"

/// The short sheet of an account, for the stores that keep the accounts themselves.
class AccountInformationPanel : public Panel {
public:
	void Created() override;
};
