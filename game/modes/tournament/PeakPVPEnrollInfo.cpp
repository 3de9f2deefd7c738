/*
 * Reads the player's entry from an answer: an object means by its presence that he has entered,
 * anything else changes nothing.
 */
#include "game/modes/tournament/PeakPVPEnrollInfo.h"

#include "engine/base/Texts.h"

namespace PeakPVP {

void PeakPVPEnrollInfo::Init(const Json &json) {
	if (!json.IsObject()) return;
	isEnroll = true;
	isPreparation = json["isPreparation"].Bool();
	onConfirm = json["onConfirm"].Bool();
	quit = json["quit"].Bool();
	currentBattleTeamID = ToInt(json["currentBattleTeamID"].AsText(), -1);
	readly = json["readly"].Bool();
	score = ToInt(json["score"].AsText());
}

} // namespace PeakPVP
