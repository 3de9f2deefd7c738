#pragma once

#include "game/pets/snares/SnareResults.h"

#include <functional>
#include <string_view>

/// The small games in which a pet that escapes from a snare can be won back.
class SnareMiniGames {
public:
	using Action = std::function<void()>;

	/// Gives the name of the game's panel; an empty one for a game that does not exist.
	static std::string_view Start(const SnareResults::MiniGame &game, Action win, Action lose);
};
