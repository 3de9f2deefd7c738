#pragma once

#include "engine/base/Json.h"

#include <string>
#include <vector>

namespace PeakPVP {

/// The little that the board at home knows of the tournament. It asks by itself, now and then, and more often around
/// the hours at which something changes.
class ExternePeakPVPBaseInfo {
public:
	/// Asks the server again when enough of these seconds have come together.
	static void RequstServerData(float seconds);
	/// How long an answer stays good.
	static float GetUpdateTime();
	static void Init(const Json &respondData);
	/// Nothing: the board shows what the server has said until it says something else.
	static void OnUpdate() {}
	/// The names of the best, and the stage in words.
	static std::vector<std::string> GetRankInfo();
	static std::string GetStateInfo();
};

} // namespace PeakPVP
