/*
 * The common course of the account forms: the button asks the derived form whether it is filled
 * in, then runs its Send, which ends in Succeed or leaves the form open.
 */
#include "game/login/accounts/forms/AccountForm.h"

#include "engine/base/Texts.h"
#include "engine/ui/InputField.h"
#include "game/app/Words.h"
#include "game/login/Asking.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(ServiceActiveHintPanel)

void AccountForm::Created() {
	OnClick("Ret", [this] { OnClose(); });
	OnClick(sendButton, [this] {
		// A second press while a request is running does nothing.
		if (!sending.Running() && Asking::MaySend(IsFilledIn())) sending = Run(Send());
	});
}

void AccountForm::OnClose() { LoadPanel::ClosePanel(node); }

std::string AccountForm::Field(std::string_view name) const { return Find<InputField>(name)->Value(); }

std::string AccountForm::EMail() const { return std::string(Trim(Field("EmailInputField"))); }

bool AccountForm::HasNewPassword() const {
	// Two empty fields are alike too, but are no password.
	return !Field("PwdInputField").empty() && Field("PwdInputField") == Field("PwdRepeatInputField");
}

void AccountForm::Succeed(int word) {
	if (auto notice = Open<ServiceActiveHintPanel>()) notice->Init(Word(word));
	LoadPanel::ClosePanel(node);
}

void ServiceActiveHintPanel::Created() {
	OnClick("Button", [this] { LoadPanel::ClosePanel(node); });
}
