#pragma once

#include <string>
#include <vector>

namespace CSV {
class skill_passivity_def;
}

/// What a passive skill does in a fight on a map: the rows of skill_effect_def.
namespace PassiveEffect {
enum : int {
	Revive = 100,
	Finish, ///< hurts those more who can revive, and keeps them from it
	Vanish,
	TrueSight, ///< sees the invisible, and hurts them more
	Chase,     ///< the monster goes on to the hero when it has felled his pet
	HateHero,
	HatePet,
	PetProof, ///< the monster takes nothing from the pet, and more from the hero
	HeroProof,
	FirstAttack,
	QuickKill,
	Imprison,
	Heal,
	OpeningBlow,
};
}

/// A passive skill as it works for this player: a bought one has other numbers. One without a row does nothing.
class PassiveSkill {
public:
	enum Trigger : int { AtTheStart = 2, InFirstRounds = 4 }; ///< all others act in every round

	explicit PassiveSkill(int id = 0);
	explicit operator bool() const { return row; }

	int ID() const { return id; }
	bool IsBought() const { return isBought; }
	std::string Name() const;
	int Effect() const;
	float Para(int index) const; ///< 0 beyond the last
	bool IsPercent() const;
	int Chance() const; ///< out of 10000
	int TriggerType() const;
	int TriggerPara() const;

	/// Its row, for the rules that do not ask whether it was bought.
	const CSV::skill_passivity_def &Plain() const { return *row; }

private:
	int id;
	const CSV::skill_passivity_def *row;
	bool isBought;
};

/// Finds passive skills, and knows which are in effect.
class SkillModule {
public:
	/// Whether its conditions hold now: the time of day, the weather.
	static bool IsSkillSetUp(int SkillID);
	static int GetSkillEffectID(int SkillID) { return PassiveSkill(SkillID).Effect(); }
	/// The first with that effect; 0 for none.
	static int FindSkillByEffectID(const std::vector<int> &SkillList, int EffectID);
};
