#pragma once

#include "engine/scene/Task.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/home/invasion/units/AIModule.h"
#include "game/home/invasion/units/PathRequest.h"
#include "game/home/invasion/units/monsters/MonsterBody.h"
#include "game/units/SustainedBuff.h"

/// One invader: it goes for the home buildings in its own order, around what is in its way or, where it must, through
/// it. With none of those left it wrecks whatever is nearest.
class MonsterAI : public MonsterBody {
public:
	void Init(Invader monster);

	void Frame() override;

	UnitActive unitActive = UnitActive::锁定目标;
	UnitNowState unitNowState = UnitNowState::前进;

private:
	Task buffShow();
	void DropDefenders();
	void UpdateUnitActive();

	void LockOnTarget();
	void Scatter();
	Victim FindHomeBuilding() const;
	Victim FindNearestTarget() const;

	void Move();
	void StepAside();
	void FindTarget();
	void FindObstructions();

	void Att();
	void AttDamge(const Victim &victim);
	void Explosion();
	void TargetDamage(const Victim &victim, int damage, const std::string &hint, DamageType type);
	void Ignite(SustainedBuff &effects) const;

	Cell Place() const { return Lattice::CellOf(*MInfo); }
	float DistanceTo(const Victim &victim) const { return Lattice::Distance(Place(), victim.Place()); }

	Victim target, obstruction;
	Cell Destination;
	Route route;
	float AttSpeed = 1, AttST = 0, MoveST = 0, NullStateST = 0;
};
