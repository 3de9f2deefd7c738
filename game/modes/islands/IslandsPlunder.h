#pragma once

#include "game/app/NotYet.h"

/// The weekly fight for islands.
class IslandsPlunder {
public:
	/// hpPercent is what the winner's side has lost, out of 10000.
	static void ReportChallengeResult(int result, int round, int hpPercent, int challengeType) { NotYet(); }
};
