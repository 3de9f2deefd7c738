/*
 * Runs a fish through a cycle: it swims to the lake's edge, dives, waits unseen, and comes up at a
 * random edge box to swim again. Frame drives the timed states and the fading, while MonsterMove's
 * callbacks drive the swimming and start the dive. The hero's steps can send a swimming fish to a
 * farther goal. A harpoon hit moves it to IsCaught, and when it has faded out, TakeOut settles the
 * catch and the same cycle goes on. `time` is shared by all states, so a change of state goes
 * through Begin, which resets it.
 */
#include "game/modes/exploration/units/FishController.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/app/text/DescFormat.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/world/OpenMap.h"
#include "tables/map_data.h"
#include "tables/survive_instance_event.h"

#include <algorithm>

namespace NewMap_2 {

static constexpr const char *NeedsHarpoon = "捕鱼需要鱼叉#捕魚需要魚叉#Fish take a harpoon";

static const LakeData &Lake() { return *NewSceneMapPanel::Me->lakeData; }

void FishController::Init(std::shared_ptr<OutMapUnitData> data, Coordinate birth) {
	unitData = std::move(data);
	map_Data = CSV::map_data::Get(unitData->MapDataID);
	survive_Instance_Event = CSV::survive_instance_event::Get(unitData->ID);
	node->SetLocalPos(AStarFindPath::GetBoxPosition(birth));
	monsterMove = node->Add<MonsterMove>();
	monsterMove->turns = [this](OrientationEnum way) { // it is drawn facing left
		// The absolute value is taken first, so the same way twice does not flip the picture back.
		float &width = node->At("Image")->scale.x;
		width = std::abs(width) * (way == OrientationEnum::Left ? 1.0f : -1.0f);
	};
	RoleController::Me->MoveListener.Add(*this, [this](Coordinate) { FleeFromHero(); });
	node->Find<Button>("Image")->click.Add([this] { TellHow(); });
	MoveFreely();
}

float &FishController::Alpha() const { return node->Find<Image>("Image")->color.a; }

void FishController::Begin(State next) {
	state = next;
	time = 0;
	// The number is hidden while the fish is under water or still rising.
	node->At("Num")->Show(state != State::IsUnder && state != State::ComesUp);
}

void FishController::Frame() {
	constexpr float Fade = 1, Breath = 10, Patience = 20;
	if (!unitData || RoleController::MapStands()) return;
	time += Clock::Step();
	switch (state) {
	case State::Swims:
		Alpha() = 1;
		// SwimTo's step callback sets `time` back to zero, so these 20 seconds run out only for a
		// fish that has stopped moving, which then gets a new goal.
		if (time <= Patience) return;
		time = 0;
		return MoveFreely();
	case State::Dives:
	case State::IsCaught:
		// The fade takes one second: after 0.25 seconds the alpha is 0.75.
		Alpha() = std::max(0.0f, 1 - time / Fade);
		if (time < Fade) return;
		// ComeUpElsewhere leaves IsCaught right afterwards, so one catch is settled once.
		if (state == State::IsCaught) TakeOut();
		return ComeUpElsewhere();
	case State::IsUnder:
		if (time >= Breath) Begin(State::ComesUp);
		return;
	case State::ComesUp:
		Alpha() = std::min(1.0f, time / Fade);
		if (time < Fade) return;
		Begin(State::Swims);
		return MoveFreely();
	}
}

// Swimming

void FishController::SwimTo(Coordinate box) {
	monsterMove->Init([this] { return map_Data->monster_pursue_speed(); }, {box},
	                  [this](Coordinate) {
		                  time = 0;
		                  NewSceneMapPanel::Me->SetTransSiblingIndex();
	                  },
	                  [this](Coordinate reached) { MoveEndCallBack(reached); });
}

void FishController::MoveFreely() {
	Coordinate here = AStarFindPath::GetBoxCoordinate(node->LocalPos()), goal = here;
	// Five draws at most, since a lake with a single edge box would keep giving the same one. If
	// none differs, the fish stays and Frame tries again after its patience.
	for (int tries = 0; tries < 5 && goal == here; tries++) goal = Lake().GetInteriorEdgeRandomBoxs();
	if (goal != here && goal != Coordinate::none) SwimTo(goal);
}

void FishController::FleeFromHero() {
	Vec2 hero = RoleController::Me->GetDownLocalPosition();
	float alarm = float(map_Data->monster_flee_radius() * AStarFindPath::GridBoxX);
	// Only a swimming fish takes fright, and only when the hero is nearer than the flee radius,
	// which the table gives in boxes.
	if (state != State::Swims || Distance(hero, Vec2(node->LocalPos())) >= alarm) return;
	Coordinate farthest = Lake().GetInteriorEdgeFarthestBoxs(AStarFindPath::GetBoxCoordinate(hero));
	// A negative x means that no box was found; a fish already at the farthest box has nowhere
	// better to go.
	if (farthest.x >= 0 && farthest != AStarFindPath::GetBoxCoordinate(node->LocalPos())) SwimTo(farthest);
}

/// At the edge it dives; from anywhere else it swims on.
void FishController::MoveEndCallBack(Coordinate box) {
	// An arrival reported after the fish was caught or began to dive must not change its state.
	if (state != State::Swims) return;
	const auto &edge = Lake().GetInteriorEdgeBoxs();
	if (std::ranges::find(edge, box) == edge.end()) return MoveFreely();
	Begin(State::Dives);
}

void FishController::ComeUpElsewhere() {
	// Without edge boxes the fish comes up where it went down.
	if (!Lake().GetInteriorEdgeBoxs().empty())
		node->SetLocalPos(AStarFindPath::GetBoxPosition(Lake().GetInteriorEdgeRandomBoxs()));
	Begin(State::IsUnder);
}

// The harpoon

bool FishController::CanBeHit() const {
	constexpr float Seen = 0.1f;
	// A diving fish can still be hit for about 0.9 seconds, and a rising one after about 0.1. Once
	// UseTimes reaches MaxTimes the fish still swims but can no longer be caught.
	return unitData && state != State::IsCaught && Alpha() >= Seen && unitData->UseTimes < unitData->MaxTimes;
}

void FishController::BeInjured_LongRange(OutMapUnitType, int equipID, int) {
	if (!CanBeHit()) return;
	if (equipID != MapItems::Harpoon) return Toast(DescFormat::GetDesc(NeedsHarpoon));
	// The movement stops first, so the fish fades where it was struck. The catch is counted only
	// in TakeOut, a second later.
	monsterMove->StopMove();
	Begin(State::IsCaught);
}

void FishController::TellHow() const {
	// TakeHarpoon is the next number, 15425.
	enum : int { Aim = 15424, TakeHarpoon }; // texts
	const RoleController &hero = **RoleController::Me;
	if (!CanBeHit() || !OpenMap::TakesTap()) return;
	if (hero.GetEquipID() == MapItems::Harpoon) return Toast(Aim);
	bool hasOne = std::ranges::any_of(hero.EquipList, [](auto &item) { return item->ID == MapItems::Harpoon; });
	hasOne ? Toast(TakeHarpoon) : Toast(DescFormat::GetDesc(NeedsHarpoon));
}

/// All of it counts at once: what the catch takes, the fish, and its drop.
void FishController::TakeOut() {
	constexpr int SmallFish = 29249, Needed = 3, FewLeft = 2982;
	OutBackpack &bag = OutMapSystem::Instance->outBackpack;
	bool isSmall = survive_Instance_Event->event_target() == SmallFish;
	// Small fish cost three small nets, all others three large ones.
	bag.DeleteProp(PropType::Material, isSmall ? MapItems::SmallNet : MapItems::LargeNet, Needed);
	// The warning needs both kinds to be short: two small and two large nets bring it, three of
	// either do not.
	if (bag.GetPropCount(PropType::Material, MapItems::SmallNet) < Needed &&
	    bag.GetPropCount(PropType::Material, MapItems::LargeNet) < Needed)
		Toast(FewLeft);
	unitData->UseTimes++;
	TaskbarModule::UpdateTaskbarState_Type200_201(survive_Instance_Event->id());
	if (auto spoils = Open<OutMapEventSettlePanel>()) spoils->Init(survive_Instance_Event->id(), 1, {});
}

} // namespace NewMap_2
