#pragma once

#include "engine/base/Global.h"

#include <functional>
#include <memory>

namespace MailSystem {

class MailBox;
struct Mail;

/// The player's mails: those that came with the game, and those that the game service holds for him.
class MailBoxSystem {
public:
	static Global<bool> globalHasSystemMail; ///< the login has said that the service holds some

	/// After a save was loaded: which mails that came with the game are due.
	static void Init();
	/// Asks the service, unseen, for what has come since the login: who never ends the game must not miss it.
	static void LookAgain();
	/// Whether there are mails to read.
	static bool IsShowRedPoint();
	static bool UpdateMail();
	/// Whether the service told of its mails when it was last asked, and can be asked now.
	static bool HasAnswered();

	/// Gives the box; first it fetches the service's mails, until that has once succeeded. For an empty box it does so
	/// again: one may have come since.
	static void GetAllMail(std::function<void(MailBox &box)> callback);
	/// Diamonds are the account's, and can be received at the title, too. All else needs a game to lie in.
	static bool HasPlaceFor(const Mail &mail);
	/// Whether some may be received at the title. What the mails hold is known once they were fetched.
	static bool MayHoldDiamonds();
	/// Gives the mail back when it may be granted with MailBox::RemoveMail, else null.
	static void ReceiveMail(std::shared_ptr<Mail> mail, std::function<void(std::shared_ptr<Mail>)> callback);
};

} // namespace MailSystem
