/*
 * Collects a name and a password and passes them to the virtual Send, so that a form built on
 * PasswordForm can do something else with them. LoginPanel keeps the default, the LogIn of the
 * base, and only adds the remembered account and what follows a success.
 */
#include "game/login/entrance/LoginPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/InputField.h"
#include "game/login/Asking.h"
#include "game/login/accounts/forms/CodePanel.h"
#include "game/login/accounts/forms/RegisterPanel.h"
#include "game/login/channels/DouYinEvent.h"
#include "game/login/entrance/OtherLoginWayPanel.h"
#include "game/save/FileSaveData.h"

COMPONENT_NAME(LoginPanel)

void PasswordForm::Created() {
	LoginBase::Created();
	OnClick("Button", &PasswordForm::OnLogin);
	OnClick("FindPwdBtn", [] { Open<FindPwdByEmailPanel>(); });
	OnClick("RegisterBtn", [] { Open<RegisterPanel>(); });
	OnClick("OtherLoginWay", [] { Open<OtherLoginWayPanel>(); });
}

void PasswordForm::SetNameAndPw(const std::string &name, const std::string &pw) {
	Find<InputField>("NameInputField")->SetQuiet(name);
	Find<InputField>("PwdInputField")->SetQuiet(pw);
}

void PasswordForm::OnLogin() {
	std::string name = Find<InputField>("NameInputField")->Value(),
	            password = Find<InputField>("PwdInputField")->Value();
	if (Asking::IsEMail(Trim(name))) name = std::string(Trim(name)); // a keyboard adds a blank
	if (Asking::MaySend(!name.empty() && !password.empty()))
		Run(Send(name, password, Asking::IsEMail(name) ? Binding::EMail : Binding::Name));
}

void LoginPanel::Created() {
	PasswordForm::Created();
	// No word is masked in the name: whoever registered as "yoshito" has to type that.
	const UserInformation &user = FileSaveData::Me->GSystem.userInformation;
	// Both or neither: with half of the pair missing the fields are left alone.
	if (!user.OldLoginID.empty() && !user.OldPassWorld.empty()) SetNameAndPw(user.OldLoginID, user.OldPassWorld);
}

void LoginPanel::LoginSuccess() {
	DouYinEvent::onEventRegister("Tarvik");
	SelectArea(LoginKind::OwnAccount);
}
