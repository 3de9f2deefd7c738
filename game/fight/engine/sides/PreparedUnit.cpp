/*
 * Copies out of a unit, in its constructor, what a simulation asks for later: its skills, whole
 * and by occasion, and its base attributes by slot.
 */
#include "game/fight/engine/sides/PreparedUnit.h"

#include "game/fight/engine/sides/FightAttributes.h"

#include <algorithm>

PreparedUnit::PreparedUnit(NewFightData &fightData, FightUnit &unit)
    : hasSkillSet(UnitSkills::HasSkillSet(unit)), allSkills(UnitSkills::ReadSkills(unit, std::nullopt)),
      speciesSkill(UnitSkills::SpeciesSkill(unit)) {
	changesAttributes = std::ranges::any_of(allSkills, [](UnitSkill one) {
		using namespace Effects;
		return one.skill->IsAlwaysOn(Raise) || one.skill->IsAlwaysOn(Lower) || one.skill->IsAlwaysOn(AttributeSwitch);
	});
	// Ids for which PlaceOf gives -1 are skipped; AllAttacks lands in slot 26, just behind
	// Toughness at 25.
	for (int id = Attributes::Hp; id <= Attributes::AllDefences; id++)
		if (int at = PlaceOf(id); at >= 0) base[at] = FightAttributes::GetUnitBaseAttrib(fightData, unit, id);
	for (size_t i = 0; i < byOccasion.size(); i++) byOccasion[i] = UnitSkills::ReadSkills(unit, AllOccasions[i]);
}
