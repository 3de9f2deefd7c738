#pragma once

#include "game/fight/engine/skills/UnitSkills.h"
#include "game/units/Attributes.h"

/// What a simulation reads of a unit once, at its set-up. The world goes on while the rounds are worked out, and its
/// weather and daytime must not move the attributes of a monster.
struct PreparedUnit {
	explicit PreparedUnit(NewFightData &fightData, FightUnit &unit);

	/// Null for an attribute that plays no part in fights.
	const float *BaseAttribute(int id) const {
		int at = PlaceOf(id);
		return at < 0 ? nullptr : &base[at];
	}
	/// Null for an occasion that never comes.
	const std::vector<UnitSkill> *SkillsOn(Occasion occasion) const {
		for (size_t i = 0; i < std::size(AllOccasions); i++)
			if (AllOccasions[i] == occasion) return &byOccasion[i];
		return nullptr;
	}

	bool hasSkillSet;
	std::vector<UnitSkill> allSkills;
	const Skill *speciesSkill;
	bool changesAttributes; ///< one of its skills does so all the time

private:
	static constexpr Occasion AllOccasions[] = {Occasions::RoundStart, Occasions::BeforeHit, Occasions::AfterHit,
	                                            Occasions::BeforeAttack, Occasions::AfterAttack};
	static constexpr int Last = Attributes::Toughness;
	static constexpr int PlaceOf(int id) {
		using namespace Attributes;
		if (id == AllAttacks || id == AllDefences) return Last + 1 + id - AllAttacks;
		return id == Hp || (id >= FirstAttack && id <= Last) ? id : -1;
	}

	std::array<float, Last + 3> base{};
	std::array<std::vector<UnitSkill>, std::size(AllOccasions)> byOccasion;
};
