/*
 * Boils a unit's attributes down to one integer. All overloads end in the same formula and differ
 * in where they fetch the values: the live hero, the live pet or the unit's record in a fight. The
 * totals add up these single numbers, so a change to the formula moves every one of them.
 */
#include "game/fight/snapshots/CombatPower.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/skills/Effects.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/units/PetData.h"

using namespace Attributes;

/// Adds up in single precision and in this order, so that every game comes to the same number.
template<class Value> static int Combat(float attack, float defence, Value &&of) {
	// Counts on from 17, so Block is 19 and Defeat 22. Inserting a name would shift those after it
	// to other attributes.
	enum : int { DoubleHit = 17, DoublePower, Block, StrikeBack, BackPower, Defeat };
	// With attack 200, a chance of 10 and a power of 50 this is 10 + 200 * 50 / 100 = 110. The
	// chance is added, not multiplied with the power.
	auto withPower = [&](int chance, int power) { return of(chance) + attack * of(power) / 100; };
	return Truncate(attack + defence + of(Hp) + of(AttackSpeed) + of(Accuracy) + of(Block) + of(Defeat) +
	                of(Toughness) + of(Dodge) + withPower(DoubleHit, DoublePower) + withPower(StrikeBack, BackPower) +
	                withPower(CritChance, CritPower));
}

int CombatPower::GetCombat(const HeroInfo &) {
	return Combat(Hero::GetHeroAtt(true), Hero::GetHeroDefend(true), [](int id) { return Hero::GetHeroAttrib(id); });
}

int CombatPower::GetCombat(Pet &p, bool getTmpCombat) {
	// -1 marks a power not yet worked out. With getTmpCombat a stored value is returned even if
	// the pet has changed since; without it the value is worked out again and stored for later
	// callers.
	if (!getTmpCombat || p.tmp_Combat == -1)
		p.tmp_Combat = Combat(PetData::GetPetAtt(p, true), PetData::GetPetDefend(p, true),
		                      [&](int id) { return PetData::GetBaseAttrib(p, id, true); });
	return p.tmp_Combat;
}

/// The player's own are as strong on a board as wherever else he looks them up.
int CombatPower::GetCombat(NewFightData &fightData, FightUnit &UnitInfo) {
	bool isOwn = !fightData.IsUseServerData;
	if (isOwn && UnitInfo.UnitType == UnitTypes::Hero) return GetCombat(*PlayerData::GetHero());
	// The cast turns a negative index into a huge one, so a single comparison rejects both ends.
	// Such a pet is then counted from its record.
	if (isOwn && UnitInfo.UnitType == UnitTypes::Pet && size_t(UnitInfo.UnitIndex) < fightData.UnitList.size())
		return GetCombat(*fightData.UnitList[UnitInfo.UnitIndex], false);
	auto attribute = [&](int id) { return NewFightTypeModule::GetUnitAttrib(fightData, UnitInfo, id); };
	return Combat(attribute(AllAttacks), attribute(AllDefences), attribute);
}

int CombatPower::GetAllCombat() {
	int sum = GetCombat(*PlayerData::GetHero());
	Records<Pet> pets;
	PetData::GetNewFightPetProjection(pets, PetProjectionType::PVP挑战);
	for (const auto &pet : pets) sum = NumFormat::Sum(sum, GetCombat(*pet, false));
	return sum;
}

int CombatPower::GetAllCombat(NewFightData &fightData, const FightSide &UnitDic) {
	int sum = 0;
	ForUnits(UnitDic, [&](FightUnit &unit) { sum = NumFormat::Sum(sum, GetCombat(fightData, unit)); });
	return sum;
}
