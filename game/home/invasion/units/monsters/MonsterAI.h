#pragma once

#include "engine/scene/Task.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/home/invasion/units/Walker.h"
#include "game/home/invasion/units/monsters/MonsterBody.h"
#include "game/units/SustainedBuff.h"

/// One invader: it goes for the home buildings in its own order, around what is in its way or, where it must, through
/// it. With none of those left it wrecks whatever is nearest.
class MonsterAI : public MonsterBody, public Walker {
public:
	void Init(Invader monster);

	void Frame() override;

	UnitNowState unitNowState = UnitNowState::前进;

private:
	Task buffShow();
	void DropDefenders();

	void LockOnTarget() override;
	void Scatter();
	Victim FindHomeBuilding() const;
	Victim FindNearestTarget() const;

	void Move() override;
	void StepAside();
	void FindTarget() override;
	void FindObstructions();

	void Att() override;
	void AttDamge(const Victim &victim);
	void Explosion();
	void TargetDamage(const Victim &victim, int damage, const std::string &hint, DamageType type);
	void Ignite(SustainedBuff &effects) const;

	Cell Place() const override { return Lattice::CellOf(*MInfo); }
	Cells Obstacles() const override;
	float DistanceTo(const Victim &victim) const { return Lattice::Distance(Place(), victim.Place()); }

	Victim target, obstruction;
};
