#pragma once

#include "game/app/NotYet.h"

namespace NetServices {

/// The connection to the game server, for live matches.
class GameServerService {
public:
	static void CloseClient() { NotYet(); }
};

}
