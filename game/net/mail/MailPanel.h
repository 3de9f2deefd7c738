#pragma once

#include "game/net/mail/MailBox.h"
#include "game/ui/dialogs/Dialog.h"

namespace MailSystem {

/// The mail box: the mails on the left, the chosen one with its items on the right.
class MailPanel : public Dialog<MailPanel> {
public:
	/// Shows the box anew. If the chosen mail has gone, the one that took its place is chosen.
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
	size_t place = 0; ///< of that one in the list
	NodeRef currentObject;
	float updateTimer = 0;
};

} // namespace MailSystem
