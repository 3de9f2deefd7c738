/*
 * Applies the effects that a side's totem combinations have in a fight. Each public function asks
 * Triggered for one effect on the side that owns it, and a null answer leaves everything
 * unchanged. Healing and harm go straight to a unit's Damage, which counts wounds, through two
 * helpers that also write the hint. Two functions serve both sides in turn, and the other four
 * deal with a single attacker.
 */
#include "game/fight/engine/attacks/FightTotems.h"

#include "game/app/text/DescFormat.h"
#include "game/fight/engine/rounds/ThisFight.h"
#include "game/fight/engine/sides/FightAttributes.h"
#include "game/fight/engine/skills/SkillTexts.h"
#include "game/units/Attributes.h"
#include "tables/Wuxing_def.h"

#include <algorithm>
#include <climits>

namespace {

// The numbers are passed on to AioisEffectIsTrigger, so the order must not change.
enum TotemEffect { Regeneration = 1, Drain, Deflection, Erosion, Momentum, OpeningBlow };
using Combination = CSV::Wuxing_def;

const Combination *Triggered(NewFightData &fight, bool players, TotemEffect effect) {
	int id = fight.Totems(players).AioisEffectIsTrigger(effect);
	return id < 1 ? nullptr : Combination::Find(id);
}

std::string Name(const Combination &totem) { return DescFormat::GetDesc(totem.name()); }
std::string BeforeFigure(const Combination &totem) { return Name(totem) + DescFormat::GetDesc("## "); }

void HealByTotem(FightUnit &unit, const Combination &totem, float amount) {
	// Wounds stop at 0, but the hint shows the whole amount: healing 300 on 100 wounds still reads
	// 300.
	unit.Damage = std::max(unit.Damage - WholePart(amount), 0.0f);
	ThisFight::NoteHint(unit, Format("<Color=green>{0}+{1}</Color>", BeforeFigure(totem), Truncate(amount)));
}

void HurtByTotem(FightUnit &unit, const Combination &totem, float amount) {
	// Nothing is capped here, so Damage may rise past the unit's full hit points.
	unit.Damage += WholePart(amount);
	ThisFight::NoteHint(unit, Format("<Color=#ab0e0e>{0}-{1}</Color>", BeforeFigure(totem), Truncate(amount)));
}

} // namespace

bool FightTotems::TotemRestoreHp(NewFightData &fightData) {
	bool isFelt = false;
	for (bool players : {true, false}) {
		auto *totem = Triggered(fightData, players, Regeneration);
		if (!totem) continue;
		ForUnits(fightData.Side(players), [&](FightUnit &unit) {
			// The dead are left out, so this healing revives nobody.
			if (unit.IsDead()) return;
			// Must be read before the heal, which may bring the wounds to 0.
			isFelt |= unit.Damage > 0;
			float hp = FightAttributes::GetUnitBaseAttrib(fightData, unit, Attributes::Hp);
			HealByTotem(unit, *totem, hp * float(totem->effect_para1()) / 100);
		});
	}
	return isFelt;
}

void FightTotems::TotemTotaldamage(NewFightData &fightData) {
	constexpr float OfTheFrailest = 0.2f;
	for (bool players : {true, false}) {
		auto *totem = Triggered(fightData, players, OpeningBlow);
		int frailest = INT_MAX;
		// Full hit points count, not what is left, and the dead are included. INT_MAX remains if
		// the side has no units, and then nothing is struck.
		ForUnits(fightData.Side(players), [&](const FightUnit &unit) { frailest = std::min(frailest, unit.MaxHp); });
		if (!totem || frailest == INT_MAX) continue;
		ForUnits(fightData.Side(!players), [&](FightUnit &unit) {
			// With a frailest unit of 500 each living enemy takes 100.
			if (!unit.IsDead()) HurtByTotem(unit, *totem, float(frailest) * OfTheFrailest);
		});
	}
}

float FightTotems::TotemReduceDamage(NewFightData &fightData, FightUnit &unit, float damage) {
	// The effect belongs to the defender, hence the side opposite the attacker.
	auto *totem = Triggered(fightData, !unit.IsPlayers(), Deflection);
	if (!totem) return damage;
	// The first parameter is the percent that stays: 80 of 200 damage leaves 160. The second is
	// the share of the other 40 that returns, so 50 costs the attacker 20.
	float left = float(totem->effect_para1()) * damage / 100;
	HurtByTotem(unit, *totem, (damage - left) * float(totem->effect_para2()) / 100);
	return left;
}

void FightTotems::TotemRestoreHpByDamage(NewFightData &fightData, FightUnit &unit, float damage) {
	if (auto *totem = Triggered(fightData, unit.IsPlayers(), Drain))
		HealByTotem(unit, *totem, float(totem->effect_para1()) * damage / 100);
}

void FightTotems::TotemReduceAttrib(NewFightData &fightData, FightUnit &unit, FightUnit &defendUnit) {
	auto *totem = Triggered(fightData, unit.IsPlayers(), Erosion);
	// A parameter of 30 lets rolls below 30 through.
	if (!totem || ThisFight::Roll(100) >= totem->effect_para2()) return;
	// Reductions of the same attribute add up from hit to hit, while the hint names this one
	// alone.
	defendUnit.TotemReduceAttribDic[totem->effect_para1()] += float(totem->effect_para3());
	ThisFight::NoteHint(defendUnit, Format("<Color=#ab0e0e>{0} {1}-{2}</Color>", Name(*totem),
	                                       SkillTexts::AttributeName(totem->effect_para1()), totem->effect_para3()));
}

void FightTotems::TotemIntensifyAtt(NewFightData &fightData, FightUnit &unit) {
	auto *totem = Triggered(fightData, unit.IsPlayers(), Momentum);
	if (!totem || ThisFight::Roll(100) >= totem->effect_para1()) return;
	// Stored as a factor, so 50 becomes 1.5. It is set, not multiplied, and a second trigger
	// doesn't stack.
	unit.NextAttPara = float(totem->effect_para2()) / 100 + 1;
	ThisFight::NoteHint(unit, "<Color=orange>" + Name(*totem) + "</Color>");
}
