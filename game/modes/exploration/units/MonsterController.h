#pragma once

#include "game/modes/exploration/OutMapBuffManager.h"
#include "game/modes/exploration/OutMapUnitData.h"
#include "game/modes/exploration/map/MoveBase.h"
#include "game/modes/exploration/map/Terrain.h"
#include "game/modes/exploration/units/IAttacked.h"
#include "game/ui/pictures/SpineAnimationController.h"

#include <memory>

class OutMapBuildData;
namespace CSV {
class map_data;
class survive_instance_event;
} // namespace CSV

namespace NewMap_2 {

using NewMapUnitActive::SpineAnimationState;
class EventShow;

/// A beast that walks about. It goes for a hero who comes near its birth box, or runs from him, and fights whoever
/// touches it; what the player has built within its reach it tears down. Javelins hurt it, and traps catch it. Its node
/// has "Unit" (its picture), "Hp", "Angry", "Stop" and "Meat".
class MonsterController : public IAttacked {
public:
	void Init(std::shared_ptr<OutMapUnitData> data, Coordinate birth);

	OutMapUnitType UnitType() const override { return OutMapUnitType::Monster; }
	bool CanBeHit() const override;
	void BeInjured_LongRange(OutMapUnitType attacker, int equipID, int bulletID) override;
	void BeInjured_Normal(OutMapUnitType attacker, double damage) override;
	void BeInjured_Direct(double damage) override;
	OutMapBuffManager *Buffs() override { return &outMapBuffManager; }

	SpineAnimationState RoleAnimationState() const { return roleAnimationState; }

	void Frame() override;

private:
	/// Some that have a way of their own.
	enum Special { TrapProof = 29222, OnlyInTraps, PlaysDead, Roars, HatesTraps };
	bool Is(Special kind) const { return monster == kind; }

	// What it does
	bool CanAct() const;
	void Target(); ///< soon it looks around
	void FindTarget();
	bool Hunt(Vec2 hero);
	void Flee(Vec2 hero);
	bool FindBuild();
	void GoHome();
	void GoTo(Coordinate box);
	void FollowBait(NodeRef bait);
	void MoveCallBack(Coordinate box);
	float GetMoveSpeed() const;

	// Fights
	void EventHappen();
	void StandStill();
	void FightEnd(int result);
	void EventEnd(bool wasFight = false);

	// What the player has built
	bool MeetBuild(Coordinate box);
	void InjuredByBuild(OutMapBuildData &trap);
	void AttackBuild();
	void HoldOut();

	// Its end
	void LoseHp(int damage);
	void Fall(void (MonsterController::*then)());
	void Killed();
	void OnClickMeat();
	void Settle();
	void GetUp();

	// How it looks
	void SetRoleAnimationState(SpineAnimationState state);
	void ShowState();

	std::shared_ptr<OutMapUnitData> unitData;
	const CSV::map_data *map_Data = nullptr;
	const CSV::survive_instance_event *survive_Instance_Event = nullptr;
	int monster = 0; ///< row of survive_monster_def
	Coordinate BirthCoordinate;

	Ref<MonsterMove> monsterMove;
	Ref<EventShow> eventShow;
	OutMapBuffManager outMapBuffManager;
	OutMapUnitLocatedTerrainManager terrain;
	SpineAnimationState roleAnimationState = SpineAnimationState::rest;

	float looksIn = -1;                                     ///< seconds until it looks around; below 0 it does not
	bool hasLooked = false;                                 ///< since the hero came in
	float roarsIn = -1;                                     ///< until it may begin to roar, or be silent again
	std::shared_ptr<OutMapBuildData> AttackBuildData, trap; ///< what it tears down, and what holds it
	float lunge = 0, held = 0;                              ///< seconds
	float lies = -1;                                        ///< seconds until its fall has been seen
	void (MonsterController::*afterFall)() = nullptr;
};

} // namespace NewMap_2
