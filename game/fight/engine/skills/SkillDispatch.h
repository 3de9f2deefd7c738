#pragma once

#include "game/fight/engine/records/NewFightData.h"

struct Skill;

/// Hands a skill or a buff to the handler of its effect, unless the target resists, and lays buffs. Part of
/// NewFightSkillModule.
class SkillDispatch {
public:
	/// False when Target resists that effect of Att.
	static bool TargetIsCanAtt(FightUnit &Att, FightUnit &Target, int EffectType);

	/// Applies a skill, or lays its buff. BaseDamage is the hit that it works on, or 0; para is its strength. What
	/// comes back depends on the effect: damage, negative healing, a change of an attribute, the damage that is left.
	static float SkillEffect(const Skill &skill, FightUnit &AttUnit, FightUnit &DefendUnit, float BaseDamage,
	                         float para = 1);
	static float BuffEffect(const NewFightBuffInfo &buffInfo, float BaseDamage);
	/// What is left of a skill's amount after the buffs that weaken its effect, on its source and on its target.
	static float Weakened(const Skill &skill, FightUnit &source, FightUnit &target, float amount);

	/// Lays, stacks or replaces a buff. A unit carries at most three beneficial and three harmful ones. A replay passes
	/// false for isCountProcess, so that no talisman is asked again.
	static void AddBuff(FightUnit &AttUnit, FightUnit &DefendUnit, int SkillID, int Round, bool isCountProcess,
	                    float para);
	/// The record alone; null for an unknown skill.
	static std::shared_ptr<NewFightBuffInfo> CreateBuff(const FightUnit &AttUnit, const FightUnit &DefendUnit,
	                                                    int SkillID, int Round);
	/// A buff of a whole side that waits from that round on.
	static std::shared_ptr<NewFightBuffInfo> CreateSideBuff(const Skill &skill, int Round);
	static Records<NewFightBuffInfo> GetBuffNumForType(const FightUnit &DefendUnit, int type);
};
