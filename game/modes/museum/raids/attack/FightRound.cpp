/*
 * Carries a round from fight to fight by counters that start at 1. FightEnd moves them on and
 * keeps the winner's wounds, which ReadHPData puts into the next fight. In a team raid Stars has
 * to be asked after FightEnd, as it gives 0 until the counters show the round's end.
 */
#include "game/modes/museum/raids/attack/FightRound.h"

#include "game/fight/engine/records/ShareLeft.h"
#include "game/modes/museum/raids/records/MuseumCombatProcess.h"

#include <algorithm>

namespace Museum {

FightRound::FightRound(int round, std::vector<Json> opponents, Json teammate)
    : Round(round), opponents(std::move(opponents)), teammate(std::move(teammate)) {}

std::string FightRound::GetRoundString() const {
	bool isLong = opponents.size() > 1 || myMaxIndex() > 1;
	return isLong ? Format("{0}-{1} / {2}", Round, index, totalRound) : Format("{0} / {1}", Round, totalRound);
}

const Json &FightRound::Teammate() const {
	static const Json None;
	return myIndex > 1 ? teammate : None;
}

void FightRound::FightEnd(bool isWon, const NewFightData &fight) {
	// Both are emptied, so the loser's next line-up enters unhurt.
	myHPDic.Clear();
	monsterHPDic.Clear();
	(isWon ? opponentIndex : myIndex)++;
	index++;
	Wounds &left = isWon ? myHPDic : monsterHPDic;
	for (auto &[column, units] : isWon ? fight.HeroSquareDic : fight.MonsterSquareDic)
		for (const auto &unit : units) left[column].push_back(ShareLeft(*unit));
}

void FightRound::ReadHPData(NewFightData &fight, bool players) const {
	for (auto &[column, units] : fight.Side(players)) {
		const std::vector<float> *left = (players ? myHPDic : monsterHPDic).Find(column);
		// Units are matched by position; those beyond the shorter list keep their hit points.
		for (size_t i = 0; left && i < std::min(units.size(), left->size()); i++) {
			auto &unit = *units[i];
			unit.Hp = HpOfShare((*left)[i], unit.MaxHp);
			unit.Damage = float(unit.MaxHp - unit.Hp);
		}
	}
}

int FightRound::Stars(const MuseumCombatProcess &raid, bool isWon, const NewFightData &fight, int fightRound) const {
	constexpr int Quick = 20, Long = 10;
	if (raid.isTeam && !RoundIsEnd()) return 0; // the whole round counts
	// A team's win without the partner's line-up gets 3 stars, however long it took.
	if (isWon) return fightRound <= Quick || (raid.isTeam && myIndex == 1) ? 3 : 2;
	int stars = 0;
	ForUnits(fight.MonsterSquareDic, [&](const FightUnit &unit) {
		if (unit.UnitType == UnitTypes::OpponentHero && unit.IsDead()) stars = 1;
	});
	if (!raid.isTeam) return stars;
	float multiple = raid.GetRewardMultiple(); // those who stood up to stronger ones are rewarded
	// A loss at round 12 with an enemy hero dead gives 1 + 1 stars above a multiple of 1, and 1
	// star at exactly 1.
	if (multiple > 1) return stars + (fightRound >= Quick ? 2 : fightRound >= Long ? 1 : 0);
	return stars + (multiple == 1 && fightRound >= Quick ? 1 : 0);
}

}
