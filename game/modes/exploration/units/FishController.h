#pragma once

#include "game/modes/exploration/OutMapUnitData.h"
#include "game/modes/exploration/map/MoveBase.h"
#include "game/modes/exploration/units/IAttacked.h"

#include <memory>

namespace CSV {
class map_data;
class survive_instance_event;
} // namespace CSV

namespace NewMap_2 {

/// A fish in the lake. It swims from one box of the water's edge to another, flees from the hero, dives and comes up
/// elsewhere, and only the harpoon gets it. Its node is that of an event: "Image" is its picture, "Num" its name.
class FishController : public IAttacked {
public:
	void Init(std::shared_ptr<OutMapUnitData> data, Coordinate birth);

	OutMapUnitType UnitType() const override { return OutMapUnitType::Fish; }
	bool CanBeHit() const override;
	void BeInjured_LongRange(OutMapUnitType attacker, int equipID, int bulletID) override;
	void BeInjured_Normal(OutMapUnitType, double) override {}
	void BeInjured_Direct(double) override {}

	void Frame() override;
	/// A tap on it or on its name: nobody can walk to it.
	void TellHow() const;

private:
	enum class State { Swims, Dives, IsUnder, ComesUp, IsCaught };
	void Begin(State next);
	void MoveFreely();
	void FleeFromHero();
	void SwimTo(Coordinate box);
	void MoveEndCallBack(Coordinate box);
	void ComeUpElsewhere();
	void TakeOut();
	float &Alpha() const;

	std::shared_ptr<OutMapUnitData> unitData;
	const CSV::map_data *map_Data = nullptr;
	const CSV::survive_instance_event *survive_Instance_Event = nullptr;
	Ref<MonsterMove> monsterMove;
	State state = State::Swims;
	float time = 0; ///< seconds in this state or, while it swims, since it last reached a box
};

} // namespace NewMap_2
