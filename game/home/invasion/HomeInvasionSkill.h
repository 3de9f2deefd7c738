#pragma once

#include <memory>
#include <string>

namespace CSV {
class animal_attack_skill;
}
class Costs;
struct SkillInfo;

/// The lasting skills of the home's defence: what they add, and what it takes to learn and raise them.
class HomeInvasionSkill {
public:
	static int GetSkillLv(int SkillID);
	/// Their share of the common effects.
	static float GetHomeBuildAddPara(int effectType, int para1, int para2, int IsPercent);

	/// Learned, or one that needs no learning.
	static bool IsOpen(const CSV::animal_attack_skill &skill);
	static bool HasParents(const CSV::animal_attack_skill &skill);
	/// Its record, which is made at level 0 when there is none.
	static std::shared_ptr<SkillInfo> Learn(int SkillID);
	/// All that need no learning: what they add at level 0 counts from the first visit to the invaded home.
	static void LearnFreeOnes();
	/// Whether it makes room for more guards.
	static bool AddsGuards(const CSV::animal_attack_skill &skill);
	/// Of the step from that level to the next; nothing at the highest.
	static Costs LevelCosts(const CSV::animal_attack_skill &skill, int level);
	/// With the values of that level and the next.
	static std::string Describe(const CSV::animal_attack_skill &skill, int level);
};
