/*
 * Lets the hero walk to a thing on the map and use it on arrival. A tap either uses it at once or
 * makes it TargetObj and sends him off; his steps then come back through PlayerMoveListener, which
 * repeats the tap when he is near. The boxes it covers are entered as obstacles for path finding,
 * and takesBoxes keeps adding and removing in pairs.
 */
#include "game/modes/exploration/map/Destination.h"

#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/map/Terrain.h"
#include "game/ui/Toast.h"
#include "game/world/OpenMap.h"

#include <algorithm>

namespace NewMap_2 {

Global<Ref<Destination>> Destination::TargetObj;
static Global<double> lastTap; ///< by the real clock

bool Destination::WasJustTapped() {
	constexpr double Quick = 0.25;
	// 0 means no tap yet. After a tap at 100.0 this holds at 100.2 and no longer at 100.3.
	return *lastTap > 0 && Clock::Real() - *lastTap <= Quick;
}

void Destination::Created() {
	RoleController::Me->MoveListener.Add(*this, [this](Coordinate box) { PlayerMoveListener(box); });
}

void Destination::Removed() { RemoveObstaclesNode(); }

void Destination::Place(Coordinate box, std::string_view size) {
	auto sides = Split(size, "*");
	// A missing or smaller number becomes 1. "2*1" at box 5, 7 covers 5, 7 and 6, 7.
	int width = sides.empty() ? 1 : std::max(1, ToInt(sides[0]));
	int height = sides.size() < 2 ? 1 : std::max(1, ToInt(sides[1]));
	Coordinates boxes;
	for (int x = 0; x < width; x++)
		for (int y = 0; y < height; y++) boxes.push_back({box.x + x, box.y + y});
	// Has to come before Cover, which takes the boxes by move.
	NewSceneMapPanel::Me->UnitObstaclesNodeList.insert(boxes.begin(), boxes.end());
	Cover(std::move(boxes));
}

void Destination::Cover(Coordinates boxes, bool inTheWay) {
	// The old boxes must be released before placeBox changes, because the removal walks through
	// that list.
	RemoveObstaclesNode();
	placeBox = std::move(boxes);
	roundBox = AStarFindPath::GetRoundBox(placeBox);
	isInTheWay = inTheWay;
	if (isThere) AddObstaclesNode();
}

void Destination::Appear(bool isThere) {
	// Nothing is done when the state stays the same.
	if (std::exchange(this->isThere, isThere) == isThere) return;
	node->scale = isThere ? Vec3{1, 1, 1} : Vec3();
	if (isThere)
		AddObstaclesNode();
	else
		RemoveObstaclesNode();
}

void Destination::AddObstaclesNode() {
	// The order matters: a thing that is walked over must not set takesBoxes, or it would later
	// remove obstacles it never added.
	if (!isInTheWay || std::exchange(takesBoxes, true)) return;
	for (Coordinate box : placeBox) AStarFindPath::AddObstaclesNode(box);
}

void Destination::RemoveObstaclesNode() {
	if (!std::exchange(takesBoxes, false)) return;
	for (Coordinate box : placeBox) AStarFindPath::RemoveObstaclesNode(box);
}

bool Destination::IsNear(Coordinate box) const { return std::ranges::find(roundBox, box) != roundBox.end(); }

void Destination::OnClickItem() {
	auto &hero = RoleController::Me;
	if (!isThere || !hero || !OpenMap::TakesTap()) return;
	bool isTarget = *TargetObj == this;
	// If he is only passing by on the way to something else, being near is not enough; the tap
	// then makes this his new target.
	if ((isTarget || !hero->IsMoving()) && IsNear(hero->GetBox())) {
		// Cleared before Use, so that his next step does not begin it again.
		TargetObj = nullptr;
		hero->StopMove();
		return Use();
	}
	if (hero->IsSteered()) return;
	constexpr int WearThis = 17803;
	// When gear is needed to get there he is told its name, and is not sent.
	if (int gear = OutMapSceneTerrainManager::Me->GearToReach(roundBox))
		return Toast(Format(Word(WearThis), PropModule::GetPropName(PropType::Equipment, gear)));
	hero->Target(placeBox);
	TargetObj = this;
	lastTap = Clock::Real();
}

void Destination::PlayerMoveListener(Coordinate box) {
	if (!isThere || RoleController::Me->IsWork() || !IsNear(box)) return;
	if (*TargetObj != this && !WaitsForHim()) return;
	// Made the target first, since he may still be moving and OnClickItem would otherwise send him
	// walking instead of using it.
	TargetObj = this;
	OnClickItem();
}

} // namespace NewMap_2
