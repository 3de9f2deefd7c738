#pragma once

#include "game/net/requests/Request.h"
#include "game/ui/dialogs/Dialog.h"

/// The way to an account's deletion: the player applies, waits a day, and confirms. Until then he can take it back.
class LogOutPanel : public Dialog<LogOutPanel> {
public:
	enum State { NotApplied, Ready, Waiting, Due };

	/// Shows the state that the device has.
	void Init();

	void Created() override;
	void Frame() override;

private:
	void OnClickTrueBtn();
	Task Ask(const NetServices::Sends<> &request, int failure, void (LogOutPanel::*done)());
	void Applied();
	void Cancelled();
	void Deleted();
};
