#pragma once

#include "game/login/accounts/forms/AccountForm.h"

/// The choice between the two forms for a password.
class CodePanel : public Panel {
public:
	void Created() override;
};

/// Has a letter sent to the e-mail address of an account whose password is forgotten.
class FindPwdByEmailPanel : public AccountForm {
	bool IsFilledIn() const override;
	Task Send() override;
};

/// Changes the password.
class ResetCodePanel : public AccountForm {
public:
	ResetCodePanel() : AccountForm("TrueBtn") {}

private:
	bool IsFilledIn() const override { return !Field("NameInputField").empty() && HasNewPassword(); }
	Task Send() override;
};
