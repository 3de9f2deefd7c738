#pragma once

#include "engine/base/Json.h"

namespace PeakPVP {

/// The player's entry in this week's cup, as the service tells of it.
struct PeakPVPEnrollInfo {
	bool isEnroll = false;
	bool isPreparation = false; ///< he is ready for this evening
	bool onConfirm = false;     ///< the service knows that he is there
	bool quit = false;
	int currentBattleTeamID = -1; ///< -1 without a battle
	bool readly = false;          ///< his line-up has been sent
	int score = 0;
	int confirmToken = -1;         ///< of the evening for which onConfirm holds
	bool tmp_OnConfirming = false; ///< a confirmation or a withdrawal is under way

	void Init(const Json &json);
	void Reset() { isEnroll = false; }
};

} // namespace PeakPVP
