/*
 * Walks a unit over the hex map. Init starts the search for a way, Frame takes the result once it
 * is there, Begin sets out, and Move goes from box to box until the way ends or the player's flag
 * is cleared.
 */
#include "game/modes/expedition/causeway/UnitMove.h"

#include "engine/scene/Clock.h"
#include "game/modes/expedition/causeway/NewSceneMapPanel_Backup.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/pictures/SpineAnimationController.h"

#include <cmath>

namespace NewMapUnitActive {

/// The player's unit stops when somebody clears this.
static bool &PlayerMoves() { return OutMapSystem::Instance->playerData.IsMoving; }

void UnitMove::Created() {
	Size = node->scale.x;
	IsPlayer = node->tag == "Player";
	if (NodeRef unit = node->Child("Unit")) animationController = unit->Get<SpineAnimationController>();
}

void UnitMove::Init(float Speed, Vec2 position, BoxReached callBack) {
	const HexagonMap &map = *HexagonMap::Me;
	int index = map.GetBox(position);
	MoveSpeed = BaseSize * Speed;
	MoveCallBack = std::move(callBack);
	if (index < 0) return;
	Coordinate start = map.NearestBox(node->LocalPos()), end = map.MapPointList()[size_t(index)].box;
	// Captures the map by value, so the search works on its own copy.
	search.Begin([map, start, end] {
		HexagonMap::Path way;
		map.FindPath_Hexagon(start, end, way);
		return way;
	});
}

/// Under a dialog the player's unit waits: what it walks to would open on top of that.
void UnitMove::Frame() {
	if (IsPlayer && LoadPanel::ExistenceOtherPanel("")) return;
	if (search.Take(WayPathNodeList)) Begin();
	if (IsMoving) Move();
}

void UnitMove::Begin() {
	if (WayPathNodeList.empty()) return;
	IsMoving = true;
	// Box 0 is where the unit sets out. A way of only that box leads back to its middle, without a
	// callback.
	MoveIndex = WayPathNodeList.size() > 1 ? 1 : 0;
	if (IsPlayer) {
		PlayerMoves() = true;
		if (auto &map = *NewSceneMapPanel_Backup::Me) map->ShowWay(WayPathNodeList);
	}
	StepTo(WayPathNodeList[MoveIndex]);
	if (animationController) animationController->SetSpineAnimation(SpineAnimationState::wailk, {}, true, 1);
}

void UnitMove::StepTo(Coordinate box) {
	EndPosition = HexagonMap::Me->GetPos(box);
	// Only x carries the sign that turns the unit; the height must stay positive.
	float size = std::abs(Size);
	node->scale = {EndPosition.x < node->LocalPos().x ? -Size : Size, size, 1};
}

void UnitMove::Move() {
	Vec2 place = MoveTowards(Vec2(node->LocalPos()), EndPosition, MoveSpeed * Clock::Step());
	node->SetLocalPos(place);
	if (place != EndPosition) return;
	IsMoving = false;
	// Called through a copy, because the callback may call Init, which replaces MoveCallBack.
	if (auto reached = MoveCallBack; reached && MoveIndex > 0 && MoveIndex < WayPathNodeList.size())
		reached(WayPathNodeList[MoveIndex]);
	// Asked after the callback, so a listener that clears the flag stops the player on this box.
	if (MoveIndex + 1 < WayPathNodeList.size() && (!IsPlayer || PlayerMoves())) {
		IsMoving = true;
		StepTo(WayPathNodeList[++MoveIndex]);
	} else if (animationController) {
		animationController->SetSpineAnimation(SpineAnimationState::rest, {}, true, 1);
	}
}

} // namespace NewMapUnitActive
