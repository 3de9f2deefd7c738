#pragma once

#include "game/net/mail/Mail.h"
#include "game/save/Records.h"

namespace MailSystem {

/// The mails that wait for the player.
class MailBox {
public:
	int userID = 0;
	Records<Mail> mailList;

	/// Adds the mails of the service's answer that are not there yet. False, and none is added, when it cannot be read.
	bool Init(const Json &answer);
	void AddLocalMail(const CSV::local_mail &row);
	bool Holds(Mail::Type mailType, int mailID) const;
	/// Removes those that have expired. True when there were any.
	bool UpdateMail();
	/// Gives the player its items, takes it out of the box and saves the game. Nothing for one that is not in the box.
	void RemoveMail(std::shared_ptr<Mail> mail);
};

} // namespace MailSystem
