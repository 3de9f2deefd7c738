/*
 * Runs one event of the hex map from its table rows and from unitData, the record that holds its
 * place, uses and rest. Init builds the states and listens for the player's steps; Frame shows or
 * hides the unit and updates its current state. A tap or a step nearby leads to a fight, to the
 * work panel or straight to the settlement. CountUse sends a used-up unit to rest, and TakesPart
 * brings it back. Init must come first, since the other methods read the rows it finds.
 */
#include "game/modes/expedition/causeway/events/MapEventController.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/config/GamePara.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/expedition/OutMapSquarePanel.h"
#include "game/modes/expedition/causeway/NewSceneMapPanel_Backup.h"
#include "game/modes/expedition/causeway/RoleController.h"
#include "game/modes/expedition/causeway/UnitMove.h"
#include "game/modes/expedition/causeway/events/OutMapEventPanel_Backup.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/scenes/EventDispCondition.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"
#include "tables/survive_monster_grow.h"

namespace OutMapEventitems {

static constexpr int OfFight = 1;                       ///< a type of events
static constexpr int WorldTime = 1, RealTime = 2;       ///< clocks after which events are back
static constexpr const char *PauseOfState = "a moment"; ///< the name of a task

static NewSceneMapPanel_Backup &Map() { return **NewSceneMapPanel_Backup::Me; }

void MapEventController::Init(std::shared_ptr<OutMapUnitData> info) {
	unitData = std::move(info);
	survive_Instance_Event = CSV::survive_instance_event::Get(unitData->ID);
	int target = survive_Instance_Event ? survive_Instance_Event->event_target() : 0;
	survive_Monster_Grow = CSV::survive_monster_grow::Get(target);
	survive_Monster_Def = CSV::survive_monster_def::Get(target);
	if (!survive_Instance_Event || !survive_Monster_Grow) return node->Remove();

	int ai_type = survive_Monster_Grow->ai_type();
	if (ai_type > 0) mover = node->Add<NewMapUnitActive::UnitMove>();
	// A state that this ai_type lacks leaves an empty slot, which is why TransformState looks at
	// the slot before it calls OnExit or OnStart.
	for (int state = 0; state < InitState; state++)
		StateDic[size_t(state)] = IState::Make(State_Type(state), ai_type, *this);
	node->Find<Button>("Image")->click.Add([this] { OnClickUnit(); });
	Map().Player()->MoveListener.Add(*this, [this](Coordinate box) { PlayerMoveListener(box); });
	Map().WorkBegins.Add(*this, [this] { TransformState(Rest); });
	SetInitialState();
}

// Its states

void MapEventController::TransformState(State_Type state) {
	if (state == state_Type) return;
	// The signal goes out before the change because this unit listens too: from Chase it first
	// falls to Rest and then goes on to Work. Sent after state_Type is set, it would throw the
	// unit out of its own work.
	if (state == Work) Map().WorkBegins();
	if (state_Type != InitState && StateDic[state_Type]) StateDic[state_Type]->OnExit();
	state_Type = state;
	if (state != InitState && StateDic[state]) StateDic[state]->OnStart();
}

// An ai_type of 1 also begins in Rest and waits there until PlayerMoveListener rouses it.
void MapEventController::SetInitialState() {
	constexpr int Patrols = 2, Flees = 3;
	int ai_type = survive_Monster_Grow->ai_type();
	TransformState(ai_type == Patrols ? Patrol : ai_type == Flees ? HangOut : Rest);
}

void MapEventController::Frame() {
	if (!survive_Monster_Grow) return;
	bool takesPart = TakesPart();
	// isThere begins as true, so a unit that is absent from the start is hidden in the first
	// frame. One that comes back passes through InitState, so that its first state starts afresh.
	// One that goes must also Stand, since Chase and Escape do not halt the mover when they end.
	if (std::exchange(isThere, takesPart) != takesPart) {
		node->At("Image")->Show(takesPart);
		TransformState(takesPart ? InitState : Rest);
		if (takesPart)
			SetInitialState();
		else
			Stand();
	}
	if (isThere && state_Type != InitState && StateDic[state_Type]) StateDic[state_Type]->OnUpdate();
}

/// Who is used up rests; who is not due yet is not there either.
bool MapEventController::TakesPart() {
	// UseTimes is not set back: with MaxTimes 3 the unit returns with 3 uses counted, so a single
	// further use sends it to rest again.
	if (unitData->IsCDState && HasRested()) {
		unitData->IsCDState = unitData->IsDead = false;
		unitData->UnitLossHp = 0;
	}
	return !unitData->IsCDState && EventDispCondition::EventIsDisp(*survive_Instance_Event);
}

static double Now(int clock) {
	return clock == RealTime ? TimeFormat::GetNowSecondsTime() : double(PlayerData::GetWorldInfo()->TheWorldTimeLong);
}

bool MapEventController::HasRested() const {
	constexpr double Hour = 3600;
	int clock = survive_Monster_Grow->renew_type();
	// With another renew_type it never comes back. CDTime was read from the same clock, so the two
	// can be subtracted; a renew_para of 2 asks for 7200 seconds.
	if (clock != WorldTime && clock != RealTime) return false;
	double rested =
	    clock == RealTime ? TimeFormat::Since(unitData->CDTime) : OutMapEventitems::Now(clock) - unitData->CDTime;
	return rested >= survive_Monster_Grow->renew_para() * Hour;
}

void MapEventController::CountUse() {
	unitData->UseTimes = NumFormat::Sum(unitData->UseTimes, 1);
	if (unitData->UseTimes < unitData->MaxTimes) return;
	unitData->IsCDState = true;
	unitData->CDTime = OutMapEventitems::Now(survive_Monster_Grow->renew_type());
}

// The player

Coordinate MapEventController::GetInteractivePosition() const {
	auto first = [](CSV::Ints list) { return list.empty() ? 0 : list[0]; };
	Coordinate now = Now();
	return {now.x + first(survive_Monster_Grow->relative_position_x()),
	        now.y + first(survive_Monster_Grow->relative_position_y())};
}

void MapEventController::PlayerMoveListener(Coordinate box) {
	constexpr int Flees = 3;
	const auto &row = *survive_Monster_Grow;
	bool isTarget = Map().TargetObj.Get() == node;
	if (!isThere || (row.ai_type() < 1 && !isTarget)) return;
	Coordinate meeting = GetInteractivePosition();
	// Touching is tested before seeing. The walk ends here, but only a fight starts by itself;
	// other types wait for another tap.
	if (HexagonMap::Me->Touches(meeting, box)) {
		OutMapSystem::Instance->playerData.IsMoving = false;
		if (isTarget) Map().TargetObj = {};
		if (survive_Instance_Event->event_type() == OfFight) Fight();
	} else if (row.ai_type() > 0 && HexagonMap::posDistance(Home(), box) < row.farthest_range() &&
	           HexagonMap::posDistance(meeting, box) <= row.patrol_range()) {
		// With farthest_range 5 and patrol_range 3, a player 4 boxes from home and 3 from the
		// meeting box rouses it; one 5 from home does not. Further steps do not restart the state,
		// as TransformState ignores the one it is already in.
		TransformState(row.ai_type() == Flees ? Escape : Chase);
	}
}

void MapEventController::OnClickUnit() {
	constexpr int FirstWork = 2, LastWork = 4;
	if (!isThere || state_Type == Work || !OpenMap::TakesTap()) return;
	if (!HexagonMap::Me->Touches(GetInteractivePosition(), Player())) {
		Map().TargetObj = node;
		return Map().Player()->Target(GetInteractivePosition());
	}
	int type = survive_Instance_Event->event_type();
	if (type == OfFight) return Fight();
	if (type >= FirstWork && type <= LastWork) {
		if (auto panel = Open<OutMapEventPanel_Backup>())
			panel->Init(unitData, unitData->ID, [self = Ref(this)] {
				if (self) self->TransformState(Work);
			});
		return;
	}
	CountUse();
	Settle();
}

/// The spoils are shown by the fight's own settlement. Nobody challenges a hero who has just fallen.
void MapEventController::Fight() {
	constexpr int Won = 1;
	// Steps beside the unit and taps both lead here, so an open line-up must keep out a second
	// one.
	if (OutMapSquarePanel::Me || PlayerData::GetHero()->Hp <= 0) return;
	TransformState(Rest);
	if (auto lineUp = Open<OutMapSquarePanel>())
		lineUp->Init(unitData->ID, ScenarioType::新副本, [self = Ref(this)](int result) {
			if (self && result == Won) self->CountUse();
		});
}

void MapEventController::WorkEnd() {
	// Leaving Work runs EventWork::OnExit, which wears the tool and counts the use; a CountUse
	// here would count it twice.
	TransformState(Rest);
	Settle();
}

void MapEventController::Settle() {
	constexpr int Won = 1;
	TaskbarModule::UpdateTaskbarState_Type200_201(unitData->ID);
	if (auto panel = Open<NewMap_2::OutMapEventSettlePanel>()) panel->Init(unitData->ID, Won, {});
}

// What its states ask

Coordinate MapEventController::Home() const { return HexagonMap::ReadBox(unitData->BoxPosition); }
Coordinate MapEventController::Now() const { return HexagonMap::ReadBox(unitData->NowPosition); }
void MapEventController::SetNow(Coordinate box) { unitData->NowPosition = HexagonMap::BoxText(box); }
Coordinate MapEventController::Player() const { return Map().GetPlayerBox(); }
Vec2 MapEventController::PlayerPosition() const { return Map().Player()->node->LocalPos(); }

void MapEventController::Walk(int speed, Vec2 point, std::function<void(Coordinate)> reached) {
	// Without a mover, as when ai_type is 0, reached is never called.
	if (mover) mover->Init(float(speed), point, std::move(reached));
}

void MapEventController::Stand() {
	if (mover) mover->IsMoving = false;
	// A pause left running would act for a state that has already ended.
	Stop(PauseOfState);
}

void MapEventController::Afterwards(std::function<void()> act) {
	Stop(PauseOfState);
	Run(Pause(std::move(act)), PauseOfState);
}

Task MapEventController::Pause(std::function<void()> act) {
	co_await Seconds(1);
	act();
}

int MapEventController::Speed(bool isHurried) const {
	constexpr int Tick = 47; // a game parameter: seconds
	float time = survive_Monster_Grow->steps_unit() * GamePara(Tick, 1);
	// A steps_unit of 3 and a tick of 0.125 make 0.375 seconds a box: 2.67 boxes a second, cut to
	// 2. Hurried with an ai_para of 1.5 it is 4. Without a time the speed is 0, which avoids a
	// division by zero.
	return time > 0 ? Truncate((isHurried ? survive_Monster_Grow->ai_para() : 1) / time) : 0;
}

} // namespace OutMapEventitems
