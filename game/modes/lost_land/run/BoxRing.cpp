/*
 * Keeps the state of the boxes on the present map and moves the hero round their ring.
 * GetNextBoxID chooses the end of a round, GetWayPoint turns the two ends into a line of points,
 * and ResetMoveSpeed spreads these over the length of the round. ResetMovePosition then works out
 * the place from the start time and the speed alone, so for a new round the box and the speed have
 * to be set before it. Everything is read from and written to Land().
 */
#include "game/modes/lost_land/run/BoxRing.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/modes/lost_land/run/RunClock.h"
#include "game/world/WorldRecords.h"
#include "tables/lostland_grid_def.h"

#include <algorithm>

namespace {

using Box = CSV::lostland_grid_def;
constexpr int HighestLevel = 4;

Vec2 Centre(const Box &box) { return {float(box.map_x()), float(box.map_y())}; }

bool IsShut(const Box &box) {
	constexpr int Endless = -1;
	// A box with limit 2 is shut after the second stop, one with limit 0 from the beginning.
	return BoxRing::IsLocked(box) ||
	       (box.limit_time() != Endless && BoxRing::GetBoxHappenTimes(box.id()) >= box.limit_time());
}

/// How many boxes the next round leads on.
int DrawSteps() {
	// One roll is taken through the chances in turn, each range starting at the number before it.
	// With chances 6000 and 4000 and numbers 2 and 5, a roll of 7000 leaves 1000 after the first,
	// which is below 4000, and so draws between 2 and 5. A roll beyond all chances gives one step.
	int roll = Random::Range(0, 10000), least = 1;
	for (int i = 0; i < Map()->step_chances().size(); i++) {
		if (roll < Map()->step_chances()[i]) return Random::Range(least, std::max(least, Map()->step_nums()[i]));
		roll -= Map()->step_chances()[i];
		least = Map()->step_nums()[i];
	}
	return 1;
}

/// The place of a box in the ring; the first one for a box that does not lie there.
size_t PlaceOf(const std::vector<const Box *> &boxes, int id) {
	size_t place = std::ranges::find(boxes, id, &Box::id) - boxes.begin();
	return place < boxes.size() ? place : 0;
}

} // namespace

std::vector<const Box *> BoxRing::Boxes() {
	std::vector<const Box *> boxes;
	if (!Map()) return boxes;
	for (auto &box : Box::ms_table.Between(Map()->grids_start_id(), Map()->grids_stop_id())) boxes.push_back(&box);
	return boxes;
}

int BoxRing::GetBoxLv(int BoxID) {
	// The limited level is also written back, so reading a recorded level outside the range
	// corrects the record.
	if (int *raised = Land().BoxLvDic.Find(AsText(BoxID))) return *raised = std::clamp(*raised, 0, HighestLevel);
	auto *box = Box::Find(BoxID);
	return box ? std::clamp(box->level(), 0, HighestLevel) : 0;
}

int BoxRing::GetBoxHappenTimes(int BoxID) {
	const int *stops = Land().AllStayBoxDic.Find(AsText(BoxID));
	return stops ? *stops : 0;
}

bool BoxRing::IsLocked(const Box &box) { return box.is_locked() && !WorldRecords::Has(Land().UnLockBox, box.id()); }

void BoxRing::UnLockBox(int BoxID) {
	WorldRecords::AddOnce(Land().UnLockBox, BoxID);
	// This list only feeds the hint on the map and is emptied again by LostLandGridHintShow; the
	// lasting record is the one above.
	Land().NewSkillUnLockList.push_back(BoxID);
	if (LostLandExplorePanel::Me) LostLandExplorePanel::Me->ShowNewBox(BoxID);
}

void BoxRing::RaiseBox(int BoxID) {
	// The first raise starts from the level in the table: a box that begins at 2 is recorded as 3.
	// One at the highest level stays there but is still announced.
	Land().BoxLvDic[AsText(BoxID)] = std::min(GetBoxLv(BoxID) + 1, HighestLevel);
	Land().NewSkillLvUpBoxList.push_back(BoxID);
	if (LostLandExplorePanel::Me) LostLandExplorePanel::Me->ShowNewBox(BoxID);
}

void BoxRing::GetNextBoxID() {
	LostLandInfo &land = Land();
	auto boxes = Boxes();
	if (boxes.empty()) return;
	size_t place = PlaceOf(boxes, land.NowBoxId);
	// Both ends are set to the present box first, so that the hero stays if the next line returns.
	land.NowBoxId = land.NextBoxID = boxes[place]->id();
	// Without this the loop below would never end, as no box would use up a step.
	if (std::ranges::all_of(boxes, [](const Box *box) { return IsShut(*box); })) return;
	for (int steps = DrawSteps(); steps > 0;) {
		place = (place + 1) % boxes.size();
		// From place 1 of four boxes, with place 2 shut, two steps pass 2 and count 3 and 0, so
		// the round ends at 0. It may also lead back to where it began.
		if (!IsShut(*boxes[place])) steps--;
	}
	land.NextBoxID = boxes[place]->id();
}

std::vector<Vec2> BoxRing::GetWayPoint() {
	std::vector<Vec2> points;
	auto boxes = Boxes();
	if (boxes.empty()) return points;
	// A next box of 0 means none was chosen yet; the way is then the centre of the present box
	// alone.
	size_t place = PlaceOf(boxes, Land().NowBoxId), end = Land().NextBoxID ? PlaceOf(boxes, Land().NextBoxID) : place;
	for (; place != end; place = (place + 1) % boxes.size()) {
		const Box &box = *boxes[place];
		points.push_back(Centre(box));
		for (int i = 0; i < box.route_xs().size(); i++)
			points.push_back({float(box.route_xs()[i]), float(box.route_ys()[i])});
	}
	points.push_back(Centre(*boxes[end]));
	return points;
}

void BoxRing::ResetMoveSpeed() {
	LostLandInfo &land = Land();
	// Five points make four stretches; in 40 seconds that is a speed of 0.1. The lower limit of 1
	// keeps the unsigned size from wrapping when there are no points.
	size_t steps = std::max<size_t>(GetWayPoint().size(), 1) - 1;
	auto time = float(RunClock::GetExploreRoundTime());
	land.lostLandExploreState.MoveSpeed = time > 0 ? float(steps) / time : 0;
}

void BoxRing::ResetMoveState(double time) {
	LostLandInfo &land = Land();
	land.LastUpdateProgressTime = land.lostLandExploreState.ThisRoundStartTime = TimeFormat::GetNowSecondsTime() - time;
	ResetMovePosition();
}

/// A round that is over, and one that leads nowhere, leaves him on the last point.
void BoxRing::ResetMovePosition() {
	auto &state = Land().lostLandExploreState;
	std::vector<Vec2> points = GetWayPoint();
	if (points.empty()) return;
	// The whole part is the point he has passed, the rest how far he is to the next: 2.25 lies a
	// quarter of the way from point 2 to point 3.
	double walked = std::min(TimeFormat::Since(state.ThisRoundStartTime) * state.MoveSpeed, double(points.size() - 1));
	size_t point = size_t(walked), next = std::min(point + 1, points.size() - 1);
	Vec2 place = Lerp(points[point], points[next], float(walked - double(point)));
	state.NowPositionX = place.x;
	state.NowPositionY = place.y;
}
