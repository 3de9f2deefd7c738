#pragma once

#include "game/fight/engine/records/NewFightData.h"

struct Skill;

/// What kind of amount a reduction or a reflection sees. Their skills name one of these, or 0 for all.
enum class DamageType { True = 1, Critical, Normal, Skill, PercentSkill, FlatSkill, AnyAttack, Heal };

/// The way of every damage and healing into a unit: reductions, reflection, caps, shields and severe wounds. Damage is
/// positive, healing negative. Part of NewFightSkillModule.
class HitPoints {
public:
	/// Applies it, and gives what counts as applied: also a hit that a shield has taken whole.
	static float DeleteUnitHp(FightUnit &unit, float num);
	/// The damage after the unit's caps.
	static float Invulnerability(FightUnit &unit, float BaseDamage);
	static float EffectType_10503(const FightUnit &unit, const Skill &skill, float BaseDamage);
	/// Whether a severe wound blocks that healing. A share of it is kept for the wound's end.
	static bool FieryAcidFog(FightUnit &unit, float BaseNum);
	static float EffectType_21200(const FightUnit &source, const Skill &skill);

	/// A skill's amount after the target's reductions and all weakenings. What the target reflects is applied at once.
	static float ChangeDamage(FightUnit &source, FightUnit &target, const Skill &skill, float amount);
	static float AllDamageWeaken(FightUnit &unit, DamageType type, float BaseDamage);
	/// What the unit throws back at the attacker.
	static float AntiInjury(FightUnit &attacker, FightUnit &unit, float BaseDamage, DamageType type);
	/// Lets the healing talisman look at the unit, unless the player's side is a snapshot.
	static void AskHealer(FightUnit &unit);
};
