#pragma once

#include "game/fight/encounters/rules/SkillModule.h"

#include <vector>

class EventFight;
class Fighters;
struct Exchange;

/// When the passive skills of a fight act, and on whom: as a round opens, when its order is made, and during an action.
class FightSkills {
public:
	explicit FightSkills(EventFight &fight);

	/// Before a fight: nothing is left of what skills did to a unit in the last one.
	void Clear(int unit);
	/// Ends what has run out, and lets the skills act that open a round.
	void OpenRound();
	/// Brings a monster that attacks first to the front, and marks the first two for a quick kill.
	void ApplyToOrder(std::vector<int> &order);
	/// Whether a unit finds nobody whom it can see.
	bool SeesNobody(int unit) const;

	/// What a skill adds to an action.
	struct Extra {
		PassiveSkill skill;
		int damage;
	};
	/// Whether the attack hits or not; and only for a hit that the defender feels.
	std::vector<Extra> SetUpAddExtreaDamageSkill(const Exchange &exchange);
	std::vector<Extra> SetUpAddDamageSkill(const Exchange &exchange);
	/// Adds to each of the monster's blows on the pet.
	void AddPartnerRestraint(Exchange &exchange) const;
	/// The monster's skill that makes it immune to this attacker, or one that is none.
	PassiveSkill Immunity(const Exchange &exchange) const;
	int ChaseDamage(int blow) const;

	/// Rolls whether a fallen unit gets up again. It does so at UnitReLive, or at the latest at FinishRevivals.
	bool IsUnitReLive(int TargetUnit, int AttUnit);
	void UnitReLive(int TargetUnit, int SkillID);
	void FinishRevivals();

private:
	void ResetSkillState();
	bool SkillIsSetUp(const PassiveSkill &skill) const;
	void Open(int unit);
	void Use(int unit, const PassiveSkill &skill);
	void Vanish(int unit, const PassiveSkill &skill);
	void Heal(int unit, const PassiveSkill &skill);
	void Strike(int target, const PassiveSkill &skill);
	/// Sets the health of a unit, and tells what it gains or loses by that.
	void ChangeHp(int unit, const PassiveSkill &skill, double hp);
	void SetLastRound(int &lastRound, const PassiveSkill &skill) const;
	void Float(int unit, const PassiveSkill &skill, const std::string &behind = {}) const;

	EventFight &fight;
	Fighters &units;
	std::vector<std::pair<int, int>> rising; ///< units and their skills
};
