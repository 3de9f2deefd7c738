#pragma once

#include "engine/ui/Panel.h"
#include "game/login/LoginWays.h"

class Json;

/// What the panels share that log an account in: a box while they wait, one when it has failed, and the way back.
class LoginBase : public Panel {
public:
	void Created() override;

protected:
	/// Asks the account service. A name in the form of an e-mail address is sent as one, if it comes with a password.
	Task LogIn(std::string name, std::string password, int bindingType);
	virtual void LoginSuccess() = 0;
	/// Hands over to the choice of an area.
	void SelectArea(LoginKind kind);

	void InitLoginProgressUI();
	void InitLoginFailMsg(const std::string &reason);
	/// Back to the entrance, which asks for both ticks again.
	void OnClose();
};
