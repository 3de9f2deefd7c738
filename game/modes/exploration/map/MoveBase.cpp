/*
 * Walks a unit's node along a list of boxes. Init starts a search in the background, Frame picks
 * up the answer and hands it to Begin, and Move then goes a step each frame and reports box after
 * box. StopMove ends the walk and also drops a search that is still under way.
 */
#include "game/modes/exploration/map/MoveBase.h"

#include "engine/scene/Clock.h"
#include "game/modes/exploration/RoleController.h"

#include <algorithm>

namespace NewMap_2 {

void MoveBase::Init(SpeedGetter Speed, Coordinates placeBox, BoxReached callBack, BoxReached EndCallBack) {
	// On a bad start or target nothing changes: an earlier walk goes on, and the new callbacks are
	// never called.
	bool isInMap = AStarFindPath::BoxIsInMap(Vec2(node->LocalPos())) && !placeBox.empty();
	if (!isInMap || !std::ranges::all_of(placeBox, [](Coordinate box) { return AStarFindPath::BoxIsInMap(box); }))
		return;
	MoveSpeed = std::move(Speed);
	MoveCallBack = std::move(callBack);
	MoveEndCallBack = std::move(EndCallBack);
	auto question = AStarFindPath::Ask(AStarFindPath::GetBoxCoordinate(node->LocalPos()), std::move(placeBox),
	                                   Passable(), CannotGo());
	// The worker gets copies of all it needs and does not touch the unit. It first treats avoided
	// boxes as closed, and opens them only if that leaves no way.
	search.Begin([question = std::move(question), avoided = Avoided()] {
		auto careful = question;
		careful.cannotGo.insert(careful.cannotGo.end(), avoided.begin(), avoided.end());
		Coordinates way = careful.FindPath2();
		return way.empty() && !avoided.empty() ? question.FindPath2() : way;
	});
}

void MoveBase::StopMove() {
	IsMoving = false;
	search = {};
}

void MoveBase::Frame() {
	if (RoleController::MapStands()) return;
	if (Coordinates way; search.Take(way)) {
		WayPathNodeList = std::move(way);
		Begin();
	}
	if (IsMoving) Move();
}

void MoveBase::Begin() {
	// What was tapped can stand on ground that nobody enters: he stops in front of it.
	auto isClosed = [this](Coordinate box) {
		return AStarFindPath::BoxIsObstacles(box) || std::ranges::count(CannotGo(), box) > 0;
	};
	if (!WayPathNodeList.empty() && isClosed(WayPathNodeList.back())) WayPathNodeList.pop_back();
	// The way starts with the box he stands in, so he heads for the second. If only one is left,
	// he walks to its middle.
	MoveIndex = WayPathNodeList.size() > 1 ? 1 : 0;
	IsMoving = !WayPathNodeList.empty() && MayEnter(WayPathNodeList[MoveIndex]);
	ShowWalking(IsMoving);
	if (!IsMoving) return;
	WalkBegins(WayPathNodeList);
	MoveToBox(WayPathNodeList[MoveIndex]);
}

void MoveBase::MoveToBox(Coordinate box) {
	EndPosition = AStarFindPath::GetBoxPosition(box);
	MoveOrientation(node->LocalPos().x > EndPosition.x ? OrientationEnum::Left : OrientationEnum::Right);
}

void MoveBase::Move() {
	Vec2 place = MoveTowards(Vec2(node->LocalPos()), EndPosition, MoveSpeed() * BaseSize * Clock::Step());
	node->SetLocalPos(place);
	if (place != EndPosition) return;
	Coordinate reached = WayPathNodeList[MoveIndex];
	auto tell = MoveCallBack; // whoever hears of the box may send the unit elsewhere
	Reached(reached);
	if (MoveIndex + 1 < WayPathNodeList.size() && MayEnter(WayPathNodeList[MoveIndex + 1])) {
		MoveToBox(WayPathNodeList[++MoveIndex]);
	} else {
		StopMove();
		ShowWalking(false);
		// Cleared before the call, so it is told once and may itself start a new walk with Init.
		if (auto ended = std::exchange(MoveEndCallBack, nullptr)) ended(reached);
	}
	if (tell) tell(reached);
}

} // namespace NewMap_2
