#pragma once

#include "engine/ui/Panel.h"

/// A form that asks one thing of the account service: fields, a button that sends them, and a way out.
class AccountForm : public Panel {
public:
	void Created() override;

protected:
	explicit AccountForm(const char *sendButton = "Button") : sendButton(sendButton) {}

	virtual bool IsFilledIn() const = 0;
	virtual Task Send() = 0;
	virtual void OnClose();

	std::string Field(std::string_view name) const;
	/// Without the blank that a keyboard adds to a word.
	std::string EMail() const;
	/// A password was typed twice alike.
	bool HasNewPassword() const;
	/// Says so with that text, and closes.
	void Succeed(int word);

private:
	const char *sendButton;
	TaskRef sending;
};

/// Says that such a request has succeeded.
class ServiceActiveHintPanel : public Panel {
public:
	void Init(const std::string &desc) { SetText("Desc", desc); }
	void Created() override;
};
