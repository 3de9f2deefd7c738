#include "game/modes/tournament/PeakPVPEnrollInfo.h"

#include "engine/base/Texts.h"

namespace PeakPVP {

static bool IsTrue(const Json &value) { return value.Bool() || value.AsText() == "true"; }

void PeakPVPEnrollInfo::Init(const Json &json) {
	if (!json.IsObject()) return;
	isEnroll = true;
	isPreparation = IsTrue(json["isPreparation"]);
	onConfirm = IsTrue(json["onConfirm"]);
	quit = IsTrue(json["quit"]);
	currentBattleTeamID = ToInt(json["currentBattleTeamID"].AsText(), -1);
	readly = IsTrue(json["readly"]);
	score = ToInt(json["score"].AsText());
}

} // namespace PeakPVP
