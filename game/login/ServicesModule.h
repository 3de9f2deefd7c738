#pragma once

#include "game/app/NotYet.h"

/// What the law asks of games with accounts.
class ServicesModule {
public:
	/// Ends the play of minors outside the times that are allowed to them.
	static void UpdatePlayTime() { NotYet(); }
};
