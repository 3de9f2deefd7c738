#pragma once

#include "game/fight/engine/skills/Effects.h"

#include <string>
#include <vector>

namespace CSV {
class group_skill_effect_def;
class group_skill_passivity_def;
} // namespace CSV

/// When a unit is asked for its skills: attack_trigger_start and its parameter.
struct Occasion {
	int time = 0, para = 0;
	bool operator==(const Occasion &) const = default;
};
namespace Occasions {
inline constexpr Occasion RoundStart{0, 0}, BeforeHit{1, 1}, AfterHit{1, 2}, BeforeAttack{2, 1}, AfterAttack{2, 2};
}

/// One group of targets of a skill: the object_ columns of its row.
struct TargetGroup {
	enum Camp { Itself = 0, OwnSide = 1, OtherSide = 2, EitherSide = 3, AsOtherSkill = 4, Allies = 5 };
	enum Selection { ByChance = 0, Counterpart = 2 };
	enum Position { SameColumn = 1, FromFront = 2, Anywhere = 3, FromBack = 4, ColumnBefore = 5, ColumnBehind = 6 };

	int camp, selection, ranking, highest, position, column, count;
};

/// A sound row of group_skill_passivity_def, in the form in which fights read it. It stays where it is until the game
/// ends.
struct Skill {
	enum Overlay { AtOnce = 0, LaysBuff = 1, AlwaysOn = 2 };
	enum Start { InRound = 0, FromRound = 1, UntilRound = 2, AtDeath = 3, WhenHurt = 4 };

	const CSV::group_skill_passivity_def *row;
	const CSV::group_skill_effect_def *effectRow;
	int id, effect;
	int kind, subKind; ///< type and type_para of its effect
	int overlay, percent;
	int start, startPara;
	int duration; ///< trigger_still_time_para
	Occasion occasion;
	std::vector<float> parameters;
	std::vector<TargetGroup> groups;
	std::vector<const Skill *> followUps; ///< those that take over its targets, in the order of the table

	/// Null, and one line in the log, for a skill that is missing or unsound.
	static const Skill *Find(int id);

	/// An entry of effect_para; 0 beyond the last.
	float P(size_t index) const { return index < parameters.size() ? parameters[index] : 0; }
	int Whole(size_t index) const;
	bool IsAlwaysOn(int withEffect) const { return effect == withEffect && overlay == AlwaysOn; }
	bool IsFollowUp() const { return !groups.empty() && groups[0].camp == TargetGroup::AsOtherSkill; }
	bool TargetsItself() const;
	bool IsOfMonthCard() const { return id >= 101 && id <= 105; }
	/// The skill that replaces it where a unit has both; null for none.
	const Skill *Expansion() const;
	std::string Name() const;
};
