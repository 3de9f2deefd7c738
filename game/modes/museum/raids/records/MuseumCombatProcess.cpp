/*
 * Keeps the state of one raid and answers whether its line-ups are ready, how strong the player's
 * side is and what the reward is multiplied by. combatFormationDic pairs each opposing line-up
 * with the player's and the teammate's, and the methods count or add up over these pairs. In a
 * team raid, SetTeamFormation has to come before IsConfigurationComplete, which needs the number
 * of the teammate's line-ups.
 */
#include "game/modes/museum/raids/records/MuseumCombatProcess.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/museum/Museum.h"

#include <algorithm>

namespace Museum {

MuseumCombatProcess::MuseumCombatProcess() : began(int64_t(TimeFormat::GetNowSecondsTime() * 1000)) {}

const Json &MuseumCombatProcess::GetTeammateFormationByIndex(int index) const {
	// Static because a reference to it is returned, which must outlive the call.
	static const Json None;
	const Json &formation = TeammateFormation["battleFormation"][AsText(index)];
	return IsSet(formation) ? formation : None;
}

void MuseumCombatProcess::SetTeamFormation(const Json &formation) {
	TeammateFormation = formation;
	for (int index : {1, 2, 3})
		if (!GetTeammateFormationByIndex(index).IsNull()) teammateHasFormationIndex.push_back(index);
}

MuseumCombatProcess::Configuration MuseumCombatProcess::IsConfigurationComplete() const {
	auto count = [&](auto is) {
		return std::ranges::count_if(combatFormationDic, [=](auto &pair) { return std::invoke(is, pair.second); });
	};
	auto hasTeammate = [](const Combat &combat) { return combat.teammateFormationIndex >= 1; };
	auto pairs = int64_t(combatFormationDic.size());
	// The order decides which obstacle is reported when there are several: an empty line-up comes
	// before a worn one.
	if (pairs == 0) return NoOpponent;
	if (count(&Combat::IsManned) < pairs) return Unmanned;
	// The teammate need not cover more pairs than he has line-ups: with 3 pairs and 2 line-ups, 2
	// are enough.
	if (isTeam && count(hasTeammate) < std::min(pairs, int64_t(teammateHasFormationIndex.size()))) return Unmanned;
	return count(&Combat::isAvailable) < pairs ? Worn : Complete;
}

int MuseumCombatProcess::GetMyTotalCombat() const {
	int sum = 0;
	auto add = [&](const OrderedMap<int, int> &strengths, int index) {
		if (const int *strength = strengths.Find(index)) sum += *strength;
	};
	for (auto &[index, combat] : combatFormationDic) {
		add(combatDic, combat.formationIndex);
		add(teammateCombatDic, combat.teammateFormationIndex);
	}
	return sum;
}

float MuseumCombatProcess::GetRewardMultiple() const {
	auto &config = Museum::Instance->museumConfig;
	int mine = GetMyTotalCombat(), theirs = GetOpponentTotalCombat();
	if (theirs == 0 && mine == 0) return 1;
	// The order of AttackType matters here: Attack and Revenge lie below Steal and use the first
	// table, Steal and Recapture the second. Strengths of 300 against 200 look up 1.5.
	return MuseumConfig::MultipleFor(attackType < Steal ? config.rewardMultiple : config.stealTimeMultiple,
	                                 float(theirs) / float(mine));
}

}
