/*
 * Rolls who acts in a round and what each action does. FightProcess sends a unit's turn to one of
 * the Vs methods, which sets up a Duel and hands the text of its Exchange to the delegate.
 * Duel::Attack uses the public rolls for hits, criticals, second blows and answers, and the damage
 * methods for their weight. It reckons from the stored hit points, so the caller has to apply one
 * result before asking for the next action.
 */
#include "game/fight/encounters/rules/FightRule.h"

#include "game/fight/encounters/rules/Chance.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/PetData.h"
#include "tables/instance_event_def.h"

namespace {

// These are attribute ids counted up from 15: BackChance is 20 and Toughness 25. An entry put in
// between would shift all that follow.
enum Rate : int {
	Accuracy = 15,
	Evasion,
	DoubleChance,
	DoublePower,
	Block,
	BackChance,
	BackPower,
	Defeat,
	CritChance,
	CritPower,
	Toughness,
};

bool IsRemadeWorld() { return RemakeMap::MapManager::GetMapType() == RemakeMap::MapType::主线重做; }

// FightOrder and GoesForPet share this test, so a pet too hungry to act is not chosen as a target
// either.
bool IsFit(const Pet &pet) { return pet.ID != 0 && pet.FoodValue >= 1 && pet.Hp >= 1; }

// Range leaves out its upper end, so this is 0, 1 or 2.
float Luck() { return float(Random::Range(0, 3)); }

/// The five attacks against their defences. Unless `eachCounts`, a good defence makes up for a poor one.
template<class Attack, class Defence> float Through(Attack attack, Defence defence, bool eachCounts = true) {
	float sum = 0;
	for (int id = Attributes::FirstAttack; id <= Attributes::LastAttack; id++) {
		// The offset pairs the first attack with the first defence, and so on. If two pairs leave
		// 7 and -5, they add up to 7 when each counts, and to 2 otherwise.
		float left = attack(id) - defence(id - Attributes::FirstAttack + Attributes::FirstDefence);
		sum += eachCounts ? FightRule::GetDamageValue(left) : left;
	}
	return sum;
}

float OfHero(int id) { return Hero::GetHeroAttrib(id, true); }
// The function keeps a reference, so the monster has to outlive it.
auto OfMonster(MonsterInfo &monster) {
	return [&monster](int id) { return Monster::GetMonsterAttrib(monster, id); };
}
auto OfPet(Pet &pet, float factor) {
	return [&pet, factor](int id) { return factor * PetData::GetPetFightAttrib(pet, id); };
}

/// One unit against another, of which one is the monster.
struct Duel {
	int attacker, defender;
	MonsterInfo &monster;

	// An answer is rolled with the sides swapped, so that Own then reads the former defender.
	Duel Reversed() const { return {defender, attacker, monster}; }
	float Own(Rate rate) const { return FightRule::GetUnitAttrib(attacker, monster, rate); }
	float Other(Rate rate) const { return FightRule::GetUnitAttrib(defender, monster, rate); }
	bool RollsCritical() const { return FightRule::IsCrit(Own(CritChance), Other(Toughness)); }

	double Hp(int unit) const {
		if (unit == EventUnit::Hero) return PlayerData::GetHero()->Hp;
		return unit == EventUnit::Pet ? PetData::GetFightPet()->Hp : monster.Hp;
	}

	float BaseDamage() const {
		if (attacker == EventUnit::Hero) return FightRule::HeroVsMonsterDamge(monster);
		if (defender == EventUnit::Hero) return FightRule::MonsterVsHeroDamge(monster);
		// One side is the monster, so with the hero ruled out on both, the other must be the pet.
		auto pet = PetData::GetFightPet();
		return attacker == EventUnit::Pet ? FightRule::PetVsMonsterDamge(monster, *pet)
		                                  : FightRule::MonsterVsPetDamge(monster, *pet);
	}

	Blow StrikeBack() const {
		// An answer needs no accuracy roll. The hit points are those from before the exchange;
		// whether the defender outlives the blow is checked in Attack.
		if (Hp(attacker) < 1 || !FightRule::IsStrikeBack(Own(BackChance), Other(Defeat))) return {};
		// Powers are percentages: a base of 20 with a BackPower of 50 gives 10, and a critical at
		// 150 makes that 15.
		float damage = BaseDamage() * Own(BackPower) / 100;
		bool isCritical = RollsCritical();
		return {true, isCritical, Truncate(isCritical ? damage * (Own(CritPower) / 100) : damage)};
	}

	/// A blow of that weight, or a critical one; gives what it does before that is cut to a whole number.
	float Land(Blow &blow, float damage) const {
		blow.lands = true;
		blow.isCritical = RollsCritical();
		if (blow.isCritical) damage = damage * Own(CritPower) / 100;
		blow.damage = Truncate(damage);
		return damage;
	}

	Exchange Attack() const {
		Exchange result{attacker, defender};
		// A miss can still be answered, but brings no second blow.
		if (!FightRule::IsAccuracy(Own(Accuracy), Other(Evasion))) {
			result.back = Reversed().StrikeBack();
			return result;
		}
		// Rolled once, so both blows share the same luck; each still rolls its own critical.
		float base = BaseDamage(), hit = Land(result.hit, base);
		// The hero's blow counts with its fraction, that of others cut to a whole number. Against
		// 10.5 hit points a blow of 10.7 ends the exchange if it is the hero's; from a monster it
		// counts as 10 and leaves 0.5.
		double left = Hp(defender) - (attacker == EventUnit::Hero ? hit : float(result.hit.damage));
		if (left <= 0) return result;
		result.back = Reversed().StrikeBack();

		// The answer is taken off here because the stored hit points do not have it yet. An
		// attacker left with less than 1 strikes no second time.
		if (Hp(attacker) - result.back.damage < 1) return result;
		if (!FightRule::IsDoubleHit(Own(DoubleChance), Other(Block))) return result;
		// Land has to run whether or not the defender survives, since it also fills in the second
		// blow.
		if (left - Land(result.second, base * Own(DoublePower) / 100) > 0) result.secondBack = Reversed().StrikeBack();
		return result;
	}
};

bool GoesForPet(const MonsterInfo &monster) {
	auto pet = PetData::GetFightPet();
	if (!IsFit(*pet)) return false;
	const HeroInfo &hero = *PlayerData::GetHero();
	if (hero.Hp <= 0) return true;
	// The first rule that fits decides, so the order matters: if both are invisible, the pet is
	// attacked. A monster with IsLook skips these two rules.
	if (!monster.skillState.IsLook) {
		if (hero.skillState.IsInvisibility) return true;
		if (pet->skillState.IsInvisibility) return false;
	}
	if (FileSaveData::Me->GProperty.functionAccess.PetHate) return true;
	auto kind = MonsterKind::Of(monster);
	// At a chanceOfHero of 7000 the pet is chosen about three times in ten. A monster without a
	// kind goes for the hero.
	return kind && !WinsRoll(kind->chanceOfHero);
}

} // namespace

float FightRule::GetUnitAttrib(int unit, MonsterInfo &mInfo, int AttribID) {
	switch (unit) {
	case EventUnit::Hero: return OfHero(AttribID);
	case EventUnit::Pet: return PetData::GetBaseAttrib(*PetData::GetFightPet(), AttribID, true);
	case EventUnit::Monster: return Monster::GetMonsterAttrib(mInfo, AttribID);
	default: return 0;
	}
}

std::vector<int> FightRule::FightOrder(MonsterInfo &mInfo, bool PetIsCanFihgt) {
	std::vector<int> order{EventUnit::Hero};
	if (PetIsCanFihgt && IsFit(*PetData::GetFightPet())) order.push_back(EventUnit::Pet);
	if (!mInfo.skillState.IsImprison) order.push_back(EventUnit::Monster);
	// Not a stable sort: whoever makes room for a faster one may end up behind his equal.
	auto speed = [&](int unit) { return GetUnitAttrib(unit, mInfo, Attributes::AttackSpeed); };
	// With speeds of 5 for the hero, 5 for the pet and 9 for the monster, the hero and the monster
	// change places, and the pet then acts before the hero. Another way of sorting could change
	// who goes first among equals.
	for (size_t i = 0; i < order.size(); i++)
		for (size_t j = i + 1; j < order.size(); j++)
			if (speed(order[i]) < speed(order[j])) std::swap(order[i], order[j]);
	return order;
}

void FightRule::FightProcess(int FightUnit, MonsterInfo &mInfo, const EvenResultDelegate &EvenResult) {
	if (FightUnit == EventUnit::Hero) return HeroVsMonster(mInfo, EvenResult);
	if (FightUnit == EventUnit::Pet) return PetVsMonster(mInfo, EvenResult);
	// Whatever is neither hero nor pet acts as the monster.
	MonsterFight(mInfo, EvenResult);
}

void FightRule::MonsterFight(MonsterInfo &mInfo, const EvenResultDelegate &EvenResult) {
	GoesForPet(mInfo) ? MonsterVsPet(mInfo, EvenResult) : MonsterVsHero(mInfo, EvenResult);
}

void FightRule::HeroVsMonster(MonsterInfo &mInfo, const EvenResultDelegate &EvenResult) {
	EvenResult(Duel{EventUnit::Hero, EventUnit::Monster, mInfo}.Attack().Text());
}
void FightRule::PetVsMonster(MonsterInfo &mInfo, const EvenResultDelegate &EvenResult) {
	EvenResult(Duel{EventUnit::Pet, EventUnit::Monster, mInfo}.Attack().Text());
}
void FightRule::MonsterVsHero(MonsterInfo &mInfo, const EvenResultDelegate &EvenResult) {
	EvenResult(Duel{EventUnit::Monster, EventUnit::Hero, mInfo}.Attack().Text());
}
void FightRule::MonsterVsPet(MonsterInfo &mInfo, const EvenResultDelegate &EvenResult) {
	EvenResult(Duel{EventUnit::Monster, EventUnit::Pet, mInfo}.Attack().Text());
}

bool FightRule::IsAccuracy(float AccuracyNum, float ShieldNum) {
	float both = AccuracyNum + ShieldNum;
	// The chance is the attacker's share of both: 300 against 100 gives 7500 out of 10000. If both
	// are 0 there is nothing to divide by, and it counts as a miss.
	return both != 0 && WinsRoll(Truncate(AccuracyNum * 10000 / both));
}
// Here and in the next two rolls the resistance is taken off: 2000 against 500 leaves 1500, about
// 15%. A difference of 1 or less never wins.
bool FightRule::IsCrit(float CritRand, float ToughnessRand) { return WinsRoll(CritRand - ToughnessRand); }
bool FightRule::IsDoubleHit(float double_hit_rand, float block_rand) { return WinsRoll(double_hit_rand - block_rand); }
bool FightRule::IsStrikeBack(float strike_back_rand, float defeat_rand) {
	return WinsRoll(strike_back_rand - defeat_rand);
}

float FightRule::HeroVsMonsterDamge(MonsterInfo &mInfo) {
	// In the remade world one attribute stands for the whole blow, without the monster's defences
	// or luck.
	if (IsRemadeWorld()) return OfHero(Attributes::AllAttacks);
	return Through(OfHero, OfMonster(mInfo)) + Luck();
}

float FightRule::MonsterVsHeroDamge(MonsterInfo &mInfo) {
	float damage = Through(OfMonster(mInfo), OfHero);
	// Here RemakeMapEquipDefend takes the place of luck.
	return IsRemadeWorld() ? Hero::RemakeMapEquipDefend(damage) : damage + Luck();
}

float FightRule::UsualBlow(MonsterInfo &mInfo) {
	// The middle of 0, 1 and 2, and so the average of what Luck adds.
	constexpr float UsualLuck = 1;
	return Through(OfMonster(mInfo), OfHero) + UsualLuck;
}

float FightRule::PetVsMonsterDamge(MonsterInfo &mInfo, Pet &pet) {
	// A phantom's attacks are halved before the defences come off: 30 against 10 leaves 5, not 10.
	return Through(OfPet(pet, pet.IsPhantoms ? 0.5f : 1), OfMonster(mInfo)) + Luck();
}

float FightRule::MonsterVsPetDamge(MonsterInfo &mInfo, Pet &pet) {
	// A phantom has no defence at all. The sum may be negative, so it is cut off at 0 only after
	// luck: -1 with a luck of 2 still does 1.
	return GetDamageValue(Through(OfMonster(mInfo), OfPet(pet, pet.IsPhantoms ? 0 : 1), false) + Luck());
}

float FightRule::PetVsMonsterDamge(MonsterInfo &mInfo, int petID) {
	// The pet made here lives only for this reckoning; if none can be made, the damage is 0.
	auto pet = PetData::CreatPet(petID);
	return pet ? PetVsMonsterDamge(mInfo, *pet) : 0;
}

float FightRule::MonsterVsPetDamge(MonsterInfo &mInfo, int PetID) {
	auto pet = PetData::CreatPet(PetID);
	return pet ? MonsterVsPetDamge(mInfo, *pet) : 0;
}

float FightRule::HeroOtherEventDamage(int EventID) {
	auto *event = CSV::instance_event_def::Get(EventID);
	// Felling, kind 2, uses attribute 26, digging 27 and collecting 28. A missing event, or a kind
	// without a tool, gives 0.
	int attribute = event ? EventKind::WorkAttribute(event->event_type()) : 0;
	return attribute ? OfHero(attribute) : 0;
}
