#pragma once

#include "game/app/NotYet.h"

namespace MailSystem {

/// The player's mails.
class MailBoxSystem {
public:
	/// After a save was loaded: which mails that came with the game are due.
	static void Init() { NotYet(); }
	/// Whether there are mails to read.
	static bool IsShowRedPoint() { return NotYet(false); }
};

} // namespace MailSystem
