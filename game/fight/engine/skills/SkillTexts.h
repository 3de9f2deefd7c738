#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// What the player reads about skills and buffs, with their numbers filled in. An unknown skill has no text. Part of
/// NewFightSkillModule.
class SkillTexts {
public:
	/// By name, the usable skills of the sets with when they work and how long. Ranks of one skill ("Bite·2") share an
	/// entry. AttDamage is the unit's attack, from which flat damage grows.
	static OrderedMap<std::string, std::string> GetSkillSetDesc(int UnitLv, const std::vector<int> &SkillSetIDArray,
	                                                            float AttDamage,
	                                                            const std::vector<int> &DisableSkills = {});
	/// Of one skill.
	static std::string GetSinleSkillSetDesc(int UnitLv, int SkillID, float AttDamage);
	static std::string getTriggerTimeDesc(int SkillID);
	static std::string getBuffTriggerTimeDesc(int SkillID);
	/// A skill's name without its rank.
	static std::string GetShortName(int SkillID);

	static std::string GetBuffDesc(const NewFightBuffInfo &buffInfo);
	static std::string GetPassiveDesc(const PassiveEffectsData &data);
	static std::string GetSkillTypeName(int type, int typePara);

	/// The coloured numbers that rise from a unit; empty where there is none to show.
	static std::string GetSkillDamageHint(int SkillID, float Damage);
	static std::string GetBuffDamageHint(int SkillID, float Damage);
	static std::string GetTalismanDamageHint(int ID, float Damage);
	/// Records say "暴击", "普攻" and "反伤" in every language. This gives one of their texts in the player's.
	static std::string InPlayersLanguage(std::string recorded);
	static std::string AttributeName(int AttribID);
	/// The skills of the month card are told in the words of their table; empty for all others.
	static std::string MonthCardText(int SkillID);
};
