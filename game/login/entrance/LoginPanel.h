#pragma once

#include "game/login/entrance/LoginBase.h"
#include "game/ui/dialogs/Dialog.h"

/// A form with name or e-mail address, password, and links to what else one can do.
class PasswordForm : public LoginBase {
public:
	void SetNameAndPw(const std::string &name, const std::string &pw);
	void OnLogin();

	void Created() override;

protected:
	virtual Task Send(std::string name, std::string password, int bindingType) {
		return LogIn(name, password, bindingType);
	}
};

/// Logs in with a password.
class LoginPanel : public Dialog<LoginPanel, PasswordForm> {
public:
	void Created() override;

private:
	void LoginSuccess() override;
};
