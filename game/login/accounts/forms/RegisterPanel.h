#pragma once

#include "engine/base/Texts.h"
#include "game/login/accounts/forms/AccountForm.h"

/// Makes an account, with which the login panel behind it then logs in.
class RegisterPanel : public AccountForm {
	bool IsFilledIn() const override { return !Trim(Field("NameInputField")).empty() && HasNewPassword(); }
	Task Send() override;
};
