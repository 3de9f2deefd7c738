#pragma once

#include "game/app/NotYet.h"

#include <string>
#include <vector>

namespace PeakPVP {

/// The little that the board at home knows of the tournament.
class ExternePeakPVPBaseInfo {
public:
	/// Asks the server again when enough of these seconds have come together.
	static void RequstServerData(float seconds) { NotYet(); }
	/// Lets the stage go on by the clock meanwhile.
	static void OnUpdate() { NotYet(); }
	/// The names of the best, and the stage in words.
	static std::vector<std::string> GetRankInfo() { return NotYet(std::vector<std::string>()); }
	static std::string GetStateInfo() { return NotYet(std::string()); }
};

} // namespace PeakPVP
