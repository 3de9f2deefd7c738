#pragma once

#include "game/login/accounts/forms/AccountForm.h"

/// Asks for the legal name and the identity number, from which the game service learns the player's age.
class AuthPanel : public AccountForm {
	bool IsFilledIn() const override;
	Task Send() override;
	/// Nobody gets past it, so the way out leads back to the login.
	void OnClose() override;
};
