#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Logs in without typing: the host says who the player is, the account service lets him in, and the game service has
/// his store confirm it. The desktop's own channel has no store to ask.
class AndroidLoginPanel : public Dialog<AndroidLoginPanel> {
public:
	/// The host has told who it is.
	void Login();
	void LoginFail(bool isShowHint);

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	void OnClickLogin();
	Task LogIn();
	void InitLoginFailMsg(const std::string &reason);
	void OfferRetry();

	bool isLoggingIn = false;
	double waitingSince = 0; ///< real second
};
