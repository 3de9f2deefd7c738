#pragma once

#include "engine/ui/Panel.h"

/// The terms on which an account is deleted.
class LogoutAgreementPanel : public Panel {
public:
	void Created() override;
};
