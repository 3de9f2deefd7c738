#include "game/modes/exploration/map/UnitMove.h"

#include "engine/scene/Clock.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/exploration/LavaRelicManager.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/camp/BuildPlacement.h"
#include "game/modes/exploration/map/Destination.h"
#include "game/save/PlayerData.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/gestures/Rocker.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "tables/map_special_box_def.h"

#include <algorithm>
#include <cmath>

namespace NewMap_2 {

using LavaMap::LavaRelicManager;

static bool Has(const Coordinates &boxes, Coordinate box) { return std::ranges::find(boxes, box) != boxes.end(); }

void UnitMove::Created() { currentCoordinate = AStarFindPath::GetBoxCoordinate(node->LocalPos()); }

/// The grid stays with what is being placed. Taking down ends with it.
static void ShowWay(const Coordinates &way) {
	if (!NewSceneMapPanel::Me) return;
	if (auto &placement = BuildPlacement::Me) {
		if (placement->IsPlaceBuild) return;
		placement->CloseRecoveryMode();
	}
	NewSceneMapPanel::Me->ShowGrid(way);
}

void UnitMove::StopMove() {
	MoveBase::StopMove();
	ShowWay({});
}

void UnitMove::WalkBegins(const Coordinates &way) { ShowWay(way); }

void UnitMove::MoveOrientation(OrientationEnum way) { RoleController::Me->SetRloeOrientation(way); }

void UnitMove::ShowWalking(bool isWalking) {
	RoleController::Me->SetRoleAnimationState(isWalking ? SpineAnimationState::zoulu : SpineAnimationState::daiji);
}

// Where he may go

/// What the player has built to walk on.
Coordinates UnitMove::Passable() const {
	constexpr int Path = 3; // a type of buildings
	Coordinates boxes, cannotGo = CannotGo();
	for (const auto &build : OutMapSystem::Instance->outMapBuildDatas)
		if (!build->IsRecycle && build->GetBuildType() == Path)
			for (Coordinate box : build->GetBuildRoundBox())
				if (!Has(cannotGo, box)) boxes.push_back(box);
	return boxes;
}

Coordinates UnitMove::CannotGo() const { return OutMapSceneTerrainManager::Me->GetCannotGoCoordinate(); }

/// The lava, for whoever has no suit against it: a tap beyond it does not send him to his death.
Coordinates UnitMove::Avoided() const {
	Coordinates lava;
	if (PlayerData::GetHero()->MoveState.MapID != MapIds::LavaMap || HeroInfo::Wears(2, MapItems::LavaSuit))
		return lava;
	for (int x = 0; x < AStarFindPath::nColumnCount; x++)
		for (int y = 0; y < AStarFindPath::nRowCount; y++)
			if (!NewSceneMapPanel::Me->SafeZoneList.contains({x, y})) lava.push_back({x, y});
	return lava;
}

/// Some boxes are closed until the player has done something, or ask him first.
bool UnitMove::MayEnter(Coordinate box) {
	constexpr int BossGate = 2, AskForBoss = 3225;
	auto special = NewSceneMapPanel::Me->SpecialBoxDic.find(box);
	if (special == NewSceneMapPanel::Me->SpecialBoxDic.end()) return true;
	auto *row = CSV::map_special_box_def::Find(special->second);
	if (!row) return true;
	if (!UnLcokCondition::ConditionIsFinish(row->unlock_type(), row->unlock_para1(), row->unlock_para2(),
	                                        row->unlock_para3(), row->unlock_type_is_all(), OperationPlace::Normal)) {
		std::string why = DescFormat::GetDesc(row->unlock_desc());
		if (!why.empty() && why != "0" && (ShowHintTime < 0 || Clock::Game() - ShowHintTime > 1)) {
			ShowHintTime = Clock::Game();
			Toast(why);
		}
		return false;
	}
	if (row->id() != BossGate || LavaRelicManager::Instance->IsCalledBoss) return true;
	if (!SmallHintPanel::Me)
		if (auto question = Open<SmallHintPanel>())
			question->Init(Word(Words::Note), Word(AskForBoss), [] { LavaRelicManager::Instance->CallBoss(); });
	return false;
}

/// On the lava map the player is told once what it means to leave the safe path.
void UnitMove::Reached(Coordinate box) {
	constexpr int BareWarning = 23030, ProtectedWarning = 23040;
	HeroInfo &hero = *PlayerData::GetHero();
	hero.IsInSaftZone = NewSceneMapPanel::Me->SafeZoneList.contains(box);
	if (hero.IsInSaftZone || hero.MoveState.MapID != MapIds::LavaMap) return;
	ArrivalPlots::TellOnce(hero.IsSafeFromLava() ? ProtectedWarning : BareWarning);
}

/// The view goes with him, even if a finger has just moved it away. While the player looks into his bag or at a
/// bench he waits: what he walks to would open on top of that, and be it a fight.
void UnitMove::Frame() {
	constexpr float Soon = 0.1f;
	if (LoadPanel::ExistenceOtherPanel("")) return;
	Vec2 before = node->LocalPos();
	Walk();
	if (Vec2(node->LocalPos()) != before) NewSceneMapPanel::Me->CameraMoveToPosition(node->LocalPos(), Soon);
}

// The joystick

void UnitMove::Walk() {
	if (!rocker) return MoveBase::Frame();
	if (Screen::WorldStands()) return;
	didSteer = steers;
	steers = rocker->Direction() != Vec2() && !RoleController::Me->IsWork();
	if (steers) {
		if (!didSteer) TakeJoystick();
		UseRockerMove(rocker->Direction());
	} else if (didSteer) {
		ShowWalking(false);
	} else {
		MoveBase::Frame();
	}
}

void UnitMove::TakeJoystick() {
	Destination::TargetObj = nullptr;
	StopMove();
	currentCoordinate = AStarFindPath::GetBoxCoordinate(node->LocalPos());
}

void UnitMove::UseRockerMove(Vec2 direction) {
	constexpr float Slide = 0.6f; // of the way, along an edge that stops him
	Vec2 place = node->LocalPos(), step = direction * RoleController::Me->GetMoveSpeed() * BaseSize * Clock::Step();
	ShowWalking(true);
	MoveOrientation(step.x < 0 ? OrientationEnum::Left : OrientationEnum::Right);
	for (Vec2 next : {place + step, place + Vec2{step.x * Slide, 0}, place + Vec2{0, step.y * Slide}}) {
		Coordinate ahead = AStarFindPath::GetBoxCoordinate(next);
		if (ahead != currentCoordinate && !MayEnter(ahead)) return;
		if (!AbleMove(next)) continue;
		node->SetLocalPos(next);
		break;
	}
	Coordinate box = AStarFindPath::GetBoxCoordinate(node->LocalPos());
	if (std::exchange(currentCoordinate, box) == box) return;
	Reached(box);
	RoleController::Me->MoveCallBack(box);
}

/// He can always move within his own box.
bool UnitMove::AbleMove(Vec2 next) const {
	if (!AStarFindPath::BoxIsInMap(next)) return false;
	Coordinate box = AStarFindPath::GetBoxCoordinate(next);
	if (box == currentCoordinate) return true;
	if (std::abs(box.x - currentCoordinate.x) > 1 || std::abs(box.y - currentCoordinate.y) > 1) return false;
	return OutMapSceneTerrainManager::Me->AbleIntoCoordinate(OutMapUnitType::Player, box) &&
	       (!AStarFindPath::BoxIsObstacles(box) || Has(Passable(), box));
}

} // namespace NewMap_2
