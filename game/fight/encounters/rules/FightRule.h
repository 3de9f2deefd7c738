#pragma once

#include "game/fight/encounters/rules/InvasionRolls.h"

#include <functional>
#include <string>
#include <vector>

struct MonsterInfo;
struct Pet;

/// The dice of a fight on a map, in which the hero and his pet take turns with one monster (see EventUnit): who acts
/// first, who is hit, and how hard. It reads hit points and changes nothing.
class FightRule : public InvasionRolls {
public:
	/// Gets what came of an action, as the text of an Exchange, before the call returns.
	using EvenResultDelegate = std::function<void(const std::string &Result)>;

	/// Who acts in a round, the fastest first.
	static std::vector<int> FightOrder(MonsterInfo &mInfo, bool PetIsCanFihgt);
	/// One action of a unit.
	static void FightProcess(int FightUnit, MonsterInfo &mInfo, const EvenResultDelegate &EvenResult);
	static void HeroVsMonster(MonsterInfo &mInfo, const EvenResultDelegate &EvenResult);
	static void PetVsMonster(MonsterInfo &mInfo, const EvenResultDelegate &EvenResult);
	static void MonsterFight(MonsterInfo &mInfo, const EvenResultDelegate &EvenResult); ///< chooses its target
	static void MonsterVsHero(MonsterInfo &mInfo, const EvenResultDelegate &EvenResult);
	static void MonsterVsPet(MonsterInfo &mInfo, const EvenResultDelegate &EvenResult);

	/// Rolls. Chances and what stands against them are out of 10000.
	static bool IsAccuracy(float AccuracyNum, float ShieldNum);
	static bool IsCrit(float CritRand, float ToughnessRand);
	static bool IsDoubleHit(float double_hit_rand, float block_rand);
	static bool IsStrikeBack(float strike_back_rand, float defeat_rand);

	/// A plain blow: all attacks against their defences, and 0 to 2 by chance. A pet's id stands for a new one.
	static float HeroVsMonsterDamge(MonsterInfo &mInfo);
	static float PetVsMonsterDamge(MonsterInfo &mInfo, Pet &pet);
	static float PetVsMonsterDamge(MonsterInfo &mInfo, int petID);
	static float MonsterVsHeroDamge(MonsterInfo &mInfo);
	/// The same without the chance, as he is dressed now; rolls nothing.
	static float UsualBlow(MonsterInfo &mInfo);
	static float MonsterVsPetDamge(MonsterInfo &mInfo, Pet &pet);
	static float MonsterVsPetDamge(MonsterInfo &mInfo, int PetID);
	static float GetDamageValue(float num) { return num > 0 ? num : 0; }

	/// How well the hero fells, digs or reaps, by the kind of that event.
	static float HeroOtherEventDamage(int EventID);
	/// A unit's speed, chance or power.
	static float GetUnitAttrib(int unit, MonsterInfo &mInfo, int AttribID);
};
