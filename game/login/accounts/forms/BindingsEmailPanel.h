#pragma once

#include "game/login/accounts/forms/AccountForm.h"

/// Gives the account an e-mail address.
class BindingsEmailPanel : public AccountForm {
	bool IsFilledIn() const override;
	Task Send() override;
};
