/*
 * Each function walks all units of both sides and changes them in place; nothing is kept here
 * between calls. The reset for a new fight builds on the two smaller ones. The round update
 * changes Damage as well as BuffList, so hit points read before it may be out of date.
 */
#include "game/fight/engine/rounds/FightUpkeep.h"

#include "game/fight/engine/rounds/ThisFight.h"
#include "game/fight/engine/skills/Effects.h"

#include <algorithm>

void FightUpkeep::ClearUnitStateAtFightStart(NewFightData &fightData) {
	ClearUnitState(fightData);
	ClearUnitBuff(fightData);
	fightData.ForAllUnits([](FightUnit &unit) {
		unit.endangeredData = {};
		unit.pursuitTarget = {};
		unit.DragonsAddHpLimit = unit.DragonsDeleteBaseHpLimit = unit.TotalDamage = 0;
		unit.DeadRound = unit.CritTimesTrigger = unit.SevereWoundHeal = 0;
		unit.NextAttPara = 1;
		unit.UnitHpDatas.clear();
		unit.ShieldDatas.clear();
		unit.ShieldNumDic.Clear();
		unit.passiveEffectsDatas.clear();
		unit.HaloSkills.clear();
		unit.HaloSkillDic.Clear();
		unit.HaloSkillTriggerHintDic.Clear();
		unit.TotemReduceAttribDic.Clear();
		unit.UseBuffDic.Clear();
		unit.UseTalisman.Clear();
		unit.talismanTrigger.clear();
		unit.prepared = nullptr;
	});
}

// The update skips the dead, whose buffs stay in their list even when they have run out.
void FightUpkeep::UpdateUnitBuff(NewFightData &fightData, int RoundNum) {
	fightData.ForAllUnits([&](FightUnit &unit) { UpdateBuffState(unit, RoundNum); });
}

void FightUpkeep::UpdateBuffState(FightUnit &unit, int RoundNum) {
	if (unit.IsDead()) return;
	auto hasRunOut = [&](const auto &buff) { return buff->IsOverIn(RoundNum); };
	// A severe wound that runs out gives back the healing it withheld: with Damage 500 and
	// SevereWoundHeal 120, Damage becomes 380 and 120 is noted under the buff's ID. The exchange
	// empties the store, so a second such buff ending in the same round gives back nothing.
	for (const auto &buff : unit.BuffList) {
		if (buff->EffectID != Effects::SevereWound || !hasRunOut(buff)) continue;
		auto withheld = float(std::exchange(unit.SevereWoundHeal, 0));
		unit.Damage = std::max(unit.Damage - withheld, 0.0f);
		if (withheld > 0) AddWhole(unit.UseBuffDic[buff->ID], withheld);
	}
	// Erased only after the loop, which needs the ended buffs and must not lose its iterator.
	std::erase_if(unit.BuffList, hasRunOut);
}

void FightUpkeep::ClearUnitState(NewFightData &fightData) {
	fightData.ForAllUnits([](FightUnit &unit) {
		unit.IsCanAtt = unit.IsCanUseSkill = true;
		unit.IsGidiness = false;
	});
}

void FightUpkeep::ClearUnitBuff(NewFightData &fightData) {
	fightData.ForAllUnits([](FightUnit &unit) {
		unit.BuffList.clear();
		unit.UseSkillIDList.clear();
		unit.IsCanAtt = unit.IsCanUseSkill = unit.IsCanLook = true;
	});
}

void FightUpkeep::GetUnitHp(const NewFightData &fightData, OrderedMap<int, int> &unitHpDic) {
	fightData.ForAllUnits([&](const FightUnit &unit) {
		unitHpDic.Add(NewFightUnitCode::GetUnitCode(fightData, unit), Truncate(unit.HpLeft()));
	});
}

void FightUpkeep::PassFight(NewFightData &fightData) {
	// Damage stays as it is; only Hp is overwritten, with the fraction cut off.
	fightData.ForAllUnits([](FightUnit &unit) { unit.Hp = Truncate(unit.HpLeft()); });
}
