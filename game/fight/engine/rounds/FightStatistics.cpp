/*
 * Keeps the running figures of a fight: hit points and shields by round and action, and sums over
 * a side. Maximum hit points are refreshed before they are recorded, so each entry holds the
 * present maximum. Shields are stored as totals that later lookups search backwards.
 */
#include "game/fight/engine/rounds/FightStatistics.h"

#include "game/fight/engine/attacks/NormalAttack.h"
#include "game/fight/engine/sides/FightAttributes.h"
#include "game/fight/engine/skills/Sources.h"
#include "game/units/Attributes.h"

#include <algorithm>

/// The value under a key that is mostly the newest.
template<class Value> static Value &Latest(OrderedMap<int, Value> &map, int key) {
	return !map.empty() && std::prev(map.end())->first == key ? std::prev(map.end())->second : map[key];
}

void FightStatistics::StatisticalUnitMaxHp(NewFightData &fightData) {
	ForUnits(fightData.HeroSquareDic, [&](FightUnit &unit) {
		// Damage stays as it is, so a maximum that grows from 100 to 120 also leaves 20 more hit
		// points. The dead keep their old maximum.
		if (!unit.IsDead()) unit.MaxHp = Truncate(FightAttributes::GetUnitAttrib(fightData, unit, Attributes::Hp));
	});
}

void FightStatistics::StatisticalUnitHp(NewFightData &fightData, int round) {
	StatisticalUnitMaxHp(fightData);
	fightData.ForAllUnits([&](FightUnit &unit) {
		unit.UnitHpDatas.push_back({round, fightData.NumberOfActions, Truncate(unit.HpLeft()), unit.MaxHp});
	});
}

void FightStatistics::StatisticalShildData(NewFightData &fightData, int round) {
	fightData.ForAllUnits([&](FightUnit &unit) {
		float sum = 0;
		for (const ShieldData &shield : unit.ShieldDatas)
			if (shield.StartRound <= round && round < shield.EndRound) sum += shield.ShieldNum;
		Latest(Latest(unit.ShieldNumDic, round), fightData.NumberOfActions) = sum;
	});
}

float FightStatistics::ShieldOf(const FightUnit &unit, int round, int action) {
	// An action without an entry takes the last one before it: with entries at 0 and 3, action 5
	// gets that of 3. Earlier rounds are not searched.
	const auto *ofRound = unit.ShieldNumDic.Find(round);
	for (; ofRound && action >= 0; action--)
		if (const auto *shield = ofRound->Find(action)) return *shield;
	return 0;
}

float FightStatistics::StatisticalAllShildData(const FightSide &data, int roundNum, int fightTimes) {
	float sum = 0;
	ForUnits(data, [&](const FightUnit &unit) { sum += ShieldOf(unit, roundNum, fightTimes); });
	return sum;
}

int FightStatistics::GetReceivedDamage(const FightSide &side) {
	int64_t lost = 0, total = 0;
	ForUnits(side, [&](const FightUnit &unit) {
		int most = std::max(unit.MaxHp, 0);
		// Damage beyond the maximum does not count. Maxima of 100 and 300 with damage of 150 and
		// 50 give 150 of 400, returned as 3750 ten-thousandths.
		lost += std::clamp(Truncate(unit.Damage), 0, most);
		total += most;
	});
	return lost < 1 ? 0 : Truncate(float(lost) / float(total) * 10000);
}

float FightStatistics::AngerAddNum(const FightUnit &AttTarget, int AttribID, float BaseNum) {
	// Goes by Hp, not by Damage, which the simulation counts. Only the first matching skill has a
	// say.
	float lost = AttTarget.MaxHp > 0 ? 1 - float(AttTarget.Hp) / float(AttTarget.MaxHp) : 0;
	for (const Skill *skill : UnitSkills::GetUnitUnLockSkill(AttTarget, AttTarget.SkillSetID))
		if (skill->IsAlwaysOn(Effects::Anger) && skill->Whole(0) == AttribID)
			return NormalAttack::AngerOf(*skill, AttTarget, lost, BaseNum);
	return 0;
}
