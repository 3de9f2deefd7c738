/*
 * Turns a tap on the map, or a box given to Target, into a walk by UnitMove. For each box reached
 * UnitMove calls MoveCallBack, which reorders the unit, saves its box and takes the cost.
 */
#include "game/modes/expedition/causeway/RoleController.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/modes/expedition/causeway/HexagonMap.h"
#include "game/modes/expedition/causeway/NewSceneMapPanel_Backup.h"
#include "game/modes/expedition/causeway/UnitMove.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/units/Hero.h"
#include "tables/survive_instance_def.h"

#include <algorithm>

static OutMapPlayerData &Player() { return OutMapSystem::Instance->playerData; }

void RoleController::Frame() {
	auto pressed = std::ranges::find(Input::Touches(), Input::Touch::Phase::Began, &Input::Touch::phase);
	if (pressed == Input::Touches().end()) return;
	NodeRef map = node->Parent()->Parent(), hit = Input::HitTop(pressed->place);
	// The map itself has to be on top, so a tap on an event or a button starts no walk from here.
	if (!hit || hit.Get() != map.Get() || !OpenMap::TakesTap()) return;
	NewSceneMapPanel_Backup::Me->TargetObj = {};
	WalkTo(map->ToWorld().Inverse().Apply(Canvas::ToWorld(pressed->place)));
}

void RoleController::Target(Coordinate Box) { WalkTo(HexagonMap::Me->GetPos(Box)); }

void RoleController::WalkTo(Vec2 point) {
	constexpr float BoxesASecond = 1;
	node->Get<NewMapUnitActive::UnitMove>()->Init(BoxesASecond, point, [this](Coordinate box) { MoveCallBack(box); });
}

void RoleController::MoveCallBack(Coordinate box) {
	PutAmongObjects();
	Player().BoxPosition = HexagonMap::BoxText(box);
	if (auto *map = CSV::survive_instance_def::Get(Player().MapID)) {
		Hero::ChangeHeroFood(-map->steps_food());
		Hero::ChangeHeroVigor(-map->steps_vigor());
	}
	// Last, so that listeners find the box saved and the step paid for.
	MoveListener(box);
}

/// What stands lower on the map is drawn over him.
void RoleController::PutAmongObjects() {
	float height = node->LocalPos().y;
	int order = 0;
	for (const NodeRef &object : node->Parent()->Children()) {
		if (object.Get() == node) continue;
		// Counts on the children running from high to low; hidden ones are counted but never end
		// the search.
		if (object->Shown() && object->LocalPos().y <= height) break;
		order++;
	}
	node->SetOrder(order);
}
