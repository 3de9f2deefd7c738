#pragma once

#include "game/modes/expedition/causeway/HexagonMap.h"
#include "game/modes/expedition/causeway/events/UnitStates.h"

#include <array>
#include <memory>

struct OutMapUnitData;
namespace CSV {
class survive_instance_event;
class survive_monster_def;
class survive_monster_grow;
} // namespace CSV
namespace NewMapUnitActive {
class UnitMove;
}

namespace OutMapEventitems {

/// An event of the hex map: a beast, or something to work at. What it does when nobody disturbs it, and when the player
/// comes near, is a state of its own each; its row says which of them it has.
class MapEventController : public Component {
public:
	void Init(std::shared_ptr<OutMapUnitData> info);

	void TransformState(State_Type state);
	void SetInitialState();
	State_Type State() const { return state_Type; }
	/// The player has reached a box.
	void PlayerMoveListener(Coordinate box);
	/// One use more: after the last it is gone until its time has passed.
	void CountUse();
	/// The work is done.
	void WorkEnd();

	/// What its states ask.
	Coordinate Home() const;
	Coordinate Now() const;
	void SetNow(Coordinate box);
	Coordinate Player() const; ///< his box
	Vec2 PlayerPosition() const;
	void Walk(int speed, Vec2 point, std::function<void(Coordinate)> reached);
	void Stand();
	/// A second later, unless the state has ended by then.
	void Afterwards(std::function<void()> act);
	/// Boxes a second.
	int Speed(bool isHurried) const;

	std::shared_ptr<OutMapUnitData> unitData;
	const CSV::survive_instance_event *survive_Instance_Event = nullptr;
	const CSV::survive_monster_grow *survive_Monster_Grow = nullptr;
	const CSV::survive_monster_def *survive_Monster_Def = nullptr;

	void Frame() override;

private:
	void OnClickUnit();
	void Fight();
	void Settle();
	Coordinate GetInteractivePosition() const;
	bool TakesPart();
	bool HasRested() const;
	Task Pause(std::function<void()> act);

	std::array<std::unique_ptr<IState>, InitState> StateDic;
	State_Type state_Type = InitState;
	Ref<NewMapUnitActive::UnitMove> mover;
	bool isThere = true;
};

} // namespace OutMapEventitems
