#pragma once

struct MonsterInfo;

/// The figures of passive skills, by the number of their effect (see PassiveEffect). Units are those of EventUnit. A
/// skill gives its first number, unless its numbers are percentages.
class SkillEffect {
public:
	static bool SkillIsPercent(int SkillID);

	/// Whether the unit gets up again, and with how much.
	static bool SkillEffect_100(int SkillID);
	static float SkillEffect_100_Damage(int SkillID);
	/// Whether it vanishes.
	static bool SkillEffect_102(int SkillID) { return SkillEffect_100(SkillID); }

	/// Damage that grows with the blow and with the speed of whoever strikes it.
	static float SkillEffect_101(MonsterInfo &mInfo, int FightUnit, int SkillID, int BaseDamge);
	static float SkillEffect_103(MonsterInfo &mInfo, int FightUnit, int SkillID, int BaseDamge);
	static float SkillEffect_104(MonsterInfo &mInfo, int SkillID, int BaseDamage);
	static float SkillEffect_109(MonsterInfo &mInfo, int SkillID, int BaseDamage);
	/// The same from a plain blow: of the monster on the hero, of the hero, of the pet. 0 for all others.
	static float SkillEffect_105(MonsterInfo &mInfo, int DefendUnit, int SkillID);
	static float SkillEffect_107(MonsterInfo &mInfo, int FightUnit, int SkillID);
	static float SkillEffect_108(MonsterInfo &mInfo, int FightUnit, int SkillID);

	/// Damage on the pet, from its highest hit points.
	static float SkillEffect_106(int MaxHp, int DefendUnit, int SkillID, float CritNum);
	/// Damage and healing from the unit's own.
	static float SkillEffect_110(int UnitMaxHp, int SkillID);
	static float SkillEffect_112(int UnitMaxHp, int SkillID);
	/// Damage; as a percentage, the share of what the target has left.
	static float SkillEffect_113(int SkillID);
};
