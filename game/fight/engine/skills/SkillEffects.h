#pragma once

#include "game/fight/engine/records/NewFightData.h"

struct Skill;

/// One skill at work on one unit. For a buff, the source has laid it and the target carries it.
struct Cast {
	const Skill &skill;
	FightUnit &source, &target;
	float base = 0;   ///< the damage of the hit that it works on
	float factor = 1; ///< the skill's strength
};

/// The handlers of the effects, named after their ids (see Effects.h). Part of NewFightSkillModule.
class SkillEffects {
public:
	/// p0 + p1 × AttLv ± p2 × DefendLv, minus for the harmful type; with is_percent so many percent of BaseNum.
	static float AttribAddFormula(const Skill &skill, int AttLv, int DefendLv, float BaseNum, int type);

	/// The change of an attribute, negative for the harmful type; or lays a shield.
	static float EffectType_1And2_1(const Cast &cast, int AttribID, int type);
	/// A dragon is stronger alone in front, and weaker for each column before it.
	static float EffectType_10102(FightUnit &unit, const Skill &skill, int AttribID);
	/// 2 with a column in front of it, 1 alone in front, else 0.
	static int UnitDragonsState(const NewFightData &UnitFightData, const FightUnit &AttUnitInfo);

	/// Healing or damage by MaxHp, and by Hp. They give the damage; healing is negative.
	static float EffectID_10200_20200(const Cast &cast);
	static float EffectType_10201_20201(const Cast &cast);
	/// Healing that nothing weakens and that raises the dead; Resurrect also takes all buffs away.
	static float EffectType_10300(const Cast &cast);
	static float Resurrect(const Cast &cast);
	/// The guard takes its share of a damage; the rest comes back. Also for effect 10401.
	static float EffectType_10400(const Skill &skill, FightUnit &guard, float BaseNum);
	/// The damage that is left. Also for effects 10501, 10502 and 20500.
	static float EffectType_10500(const Cast &cast);
	static float EffectType_10600(const Cast &cast); ///< the change of the view
	static float EffectType_10700(const Cast &cast); ///< heals the target by a share of the damage
	static float EffectID_10800(const Cast &cast);   ///< true damage; also for effect 10801
	static float EffectID_10802(const Cast &cast);   ///< further damage from defence
	static float EffectID_11100(const Cast &cast);   ///< reflected damage
	/// Fells the target, unless it is lucky and only loses a share.
	static float EffectType_11310(const Cast &cast);
	static float EffectType_20800And20801(const Cast &cast); ///< what is taken off another effect
	/// Whether a control takes hold this time.
	static bool EffectType_2_3(const Cast &cast);

	/// Assimilation makes something of the target a share of the source's. Hit points are set at once; for an attribute
	/// the value comes back, or -1.
	static void EffectID_21100(const Cast &cast);
	static float EffectID_21100(const Cast &cast, int AttribID);
	static float EffectID_21101(const Cast &cast, int AttribID);
	/// The CalculationResult of a new buff or passive effect.
	static int ImposedValue(const Cast &cast);

	static void EffectID_30300(const Cast &cast); ///< removes the buffs of the skills that it lists
	static void AddPassiveEffects(const Cast &cast);
};
