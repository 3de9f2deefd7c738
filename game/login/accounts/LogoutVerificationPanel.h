#pragma once

#include "game/login/entrance/LoginPanel.h"

/// Has the player give his password once more before he may apply for his account's deletion. The login stays as it is.
class LogoutVerificationPanel : public Dialog<LogoutVerificationPanel, PasswordForm> {
public:
	void Created() override;

private:
	Task Send(std::string name, std::string password, int bindingType) override;
	void LoginSuccess() override;
};
