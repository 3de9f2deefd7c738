#pragma once

#include "game/net/mail/MailBox.h"
#include "game/ui/dialogs/Dialog.h"

namespace MailSystem {

/// The mail box: the mails on the left, the chosen one with its items on the right.
class MailPanel : public Dialog<MailPanel> {
public:
	/// Shows the box anew, with its first mail chosen.
	void Init();

	void Created() override;
	void Frame() override;

private:
	void InitMailList();
	void InitMailInfo();
	void OnClickMail(std::shared_ptr<Mail> mail, NodeRef entry);
	void OnClickReceive();
	void Receive(std::shared_ptr<Mail> mail);

	MailBox *mailBox = nullptr; ///< once it has arrived
	std::shared_ptr<Mail> currentMail;
	NodeRef currentObject;
	float updateTimer = 0;
};

} // namespace MailSystem
