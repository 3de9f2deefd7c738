#pragma once

#include "game/fight/encounters/rules/Exchange.h"
#include "game/fight/engine/skills/Effects.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/save/Records.h"
#include "game/units/MonsterInfo.h"
#include "game/units/Pet.h"
#include "game/units/SustainedBuff.h"

using Invader = std::shared_ptr<MonsterInfo>;

/// What a monster or a pet does in this frame: nothing, choose where to go, ask for a route, wait for it, walk, look
/// for somebody to attack, attack.
enum class UnitActive { 无, 锁定目标, 寻路, 思考, 移动, 攻击目标查找, 攻击 };
/// What it is about: standing, advancing on the home, patrolling, going back to its post, fighting, clearing its way,
/// wrecking whatever is left.
enum class UnitNowState { 静止站立, 前进, 巡逻, 归位, 战斗, 清理障碍, 拆家 };

/// Something of the home's that a monster can attack: one of the three, or nothing.
struct Victim {
	std::shared_ptr<Pet> pet; ///< or phantom
	std::shared_ptr<DefenseBuild> defence;
	std::shared_ptr<HomeBuildInfo> house;

	const void *Record() const;
	bool IsAlive() const;
	Cell Place() const;
	/// Null for a home building.
	SustainedBuff *Effects() const;
	/// A shield takes it first.
	void Hurt(int damage) const;
};

/// Who finds whom on the map of the invasion, and the rules that all its units share.
class AIModule {
public:
	/// `home_attack_type`
	enum AttackType { OneTarget = 2, AllInRange = 3 };

	/// Seconds between the attacks of a unit with that attack speed; `otherwise` when it has none.
	static float AttackInterval(float attackSpeed, float otherwise = 1);

	static bool PetIsCanFind(const Pet &pet, int MapID) { return pet.ID > 0 && pet.Hp > 0 && pet.MapID == MapID; }
	/// The living defence buildings, pets and phantoms of the map, in this order.
	static std::vector<Victim> Defenders();

	/// The living monsters on the map that are at most so many cells away, in the order of their list.
	static Records<MonsterInfo> MonstersWithin(Cell from, float range, bool seesHidden);
	/// Of equally near ones the first; null of none.
	static Invader Nearest(Cell from, const Records<MonsterInfo> &monsters);
	static bool PetFindMonsterInPatrolRange(const Pet &pet);

	static Blow MonsterAtt(const Victim &victim, const Invader &monster);
	/// With the building's factor, and what it gains against those that hide.
	static Blow DefendBuildAtt(const DefenseBuild &build, const Invader &monster);
	static Blow FunctionBuildAtt(const FunctionBuild &build, const Invader &monster);
	static Blow PetAtt(const std::shared_ptr<Pet> &pet, const Invader &monster);

	/// What rises from whoever was attacked; and the same with the row of the word table that names its cause.
	static std::string HintOf(Blow blow);
	static std::string Because(const std::string &hint, int cause);
	enum Causes { SelfDestruction = 1739, Explosion = 1820, Burning = 2220, Absorbed = 2239 };
};
