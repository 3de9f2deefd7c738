#pragma once

#include "game/login/entrance/LoginBase.h"
#include "game/ui/dialogs/Dialog.h"

/// Has the host fetch an identity from somewhere else, and logs in with that.
class OutsideLogin : public LoginBase {
public:
	void SetFailMsg(const std::string &msg);

	void Created() override;
	void FirstFrame() override;

protected:
	virtual int BindingType() const = 0;
	virtual void AskHost() = 0;
	/// The identity has arrived in the login record.
	void OnLogin();

	bool isWaiting = false; ///< for the host

private:
	Task WaitLogin();
};

/// Logs in with WeChat.
class OtherLoginWayPanel : public Dialog<OtherLoginWayPanel, OutsideLogin> {
public:
	void SetWxIsLogin(bool msg) {
		if (msg) OnLogin();
	}
	void Frame() override;

private:
	int BindingType() const override { return Binding::WeChat; }
	void AskHost() override;
	void LoginSuccess() override;
};

/// Logs in with an Apple ID.
class AppleIDLoginWayPanel : public Dialog<AppleIDLoginWayPanel, OutsideLogin> {
public:
	void SetAppIDIsLogin(bool msg) {
		if (msg) OnLogin();
	}
	void Created() override;

private:
	int BindingType() const override { return Binding::Outside; }
	void AskHost() override;
	void LoginSuccess() override;
};
