/*
 * Moves the hero in a straight line between the start and the destination that Whereabouts holds,
 * where his position is kept as text. Walk is called with the seconds that have passed; it steps
 * forward, may use up one chance of an event, and reports the arrival to Hero. Share and IsAtSea
 * are worked out from the stored position, and MendPosition puts that position back on the line.
 */
#include "game/world/worldmap/travel/Journey.h"

#include "game/app/Words.h"
#include "game/config/GamePara.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/scenes/SceneOverloadPanel.h"
#include "game/world/worldmap/travel/MoveEventModule.h"
#include "tables/instance_def.h"

#include <algorithm>
#include <cmath>

using namespace WorldRecords;

namespace {

void SetPosition(Vec2 place) {
	Whereabouts().Position_x = AsText(place.x);
	Whereabouts().Position_y = AsText(place.y);
}

Vec2 Start() { return GetSceneInfo::GetPosition(Whereabouts().StartPlaceID); }
Vec2 Destination() { return GetSceneInfo::GetPosition(Whereabouts().DestinationID); }

/// In units of the map a second.
float Speed() {
	constexpr int ForEachPoint = 9;
	return Hero::GetHeroAttrib(Attributes::MoveSpeed, true) * GamePara(ForEachPoint, 1);
}

/// The first two days are quiet, and the next two for a hero who is badly hurt.
bool IsSpared() {
	// GetDay below 2 spares everybody; 2 and 3 spare him below 30 percent of his health.
	constexpr int QuietDays = 2, GentleDays = 4;
	constexpr float BadlyHurt = 0.3f;
	int day = TimeSchedule::GetDay();
	return day < QuietDays ||
	       (day < GentleDays && PlayerData::GetHero()->Hp / Hero::GetHeroAttrib(Attributes::Hp, true) < BadlyHurt);
}

/// Takes the next of the three chances if he has come far enough for it.
int FindMoveEvent(float share) {
	HeroMoveState &move = Whereabouts();
	float mark = 0;
	for (bool *isTaken : {&move.IsDetectionMoveEvent_1, &move.IsDetectionMoveEvent_2, &move.IsDetectionMoveEvent_3}) {
		// The marks are 0.25, 0.5 and 0.75, and a call takes one at most. At a share of 0.6 with
		// none taken, two calls take the first two and the third stops at 0.75.
		mark += 0.25f;
		if (*isTaken) continue;
		// Being spared does not use up the chance, so it can still be taken later on the way.
		if (share <= mark || IsSpared()) return 0;
		*isTaken = true;
		// At sea the chance is gone without a draw.
		return Journey::IsAtSea() ? 0 : MoveEventModule::GetMoveEventID(move.DestinationID);
	}
	return 0;
}

} // namespace

void Journey::GoTo(int scene) {
	// Another scene on the same spot also becomes a journey, but one of length 0, which Walk ends
	// at its first step.
	if (Whereabouts().StartPlaceID != scene) return Hero::SetMoveDestination(scene);
	if (auto fade = Open<SceneOverloadPanel>()) fade->Init(scene);
}

bool Journey::IsAt(int scene) {
	auto *row = CSV::instance_def::Find(scene);
	return scene == Whereabouts().StartPlaceID || (row && Distance(Start(), GetSceneInfo::GetPosition(scene)) == 0);
}

std::string Journey::DistanceText(int scene) {
	constexpr int Unit = 2131; // a text
	auto *row = CSV::instance_def::Find(scene);
	// The row's factor is in percent: a distance of 50 with 120 gives 60.
	float length = row ? Distance(Start(), GetSceneInfo::GetPosition(scene)) * float(row->distance_para()) / 100 : 0;
	return Fixed(length, 1) + Word(Unit);
}

Vec2 Journey::Position() { return {ToFloat(Whereabouts().Position_x), ToFloat(Whereabouts().Position_y)}; }

/// Keldmoor fills this ellipse of the map.
bool Journey::IsAtSea() {
	constexpr Vec2 Middle{-42, -38}, Reach{280, 208};
	Vec2 place = Position();
	return std::hypot((place.x - Middle.x) / Reach.x, (place.y - Middle.y) / Reach.y) > 1;
}

float Journey::Share() {
	Vec2 start = Start(), way = Destination() - start, gone = Position() - start;
	// Projects him onto the line: for a way of (10, 0) and (4, 3) gone it is 40 / 100 = 0.4. Equal
	// places give 0 / 0, which the next line turns into 0.
	float share = (gone.x * way.x + gone.y * way.y) / (way.x * way.x + way.y * way.y);
	return std::isfinite(share) ? std::clamp(share, 0.0f, 1.0f) : 0;
}

void Journey::MendPosition() {
	bool isNumber = ReadFloat(Whereabouts().Position_x) && ReadFloat(Whereabouts().Position_y);
	SetPosition(Lerp(Start(), Destination(), isNumber ? Share() : 0));
}

Journey::Step Journey::Walk(float seconds, bool meetsEvents) {
	constexpr float NoWay = 1e-5f;
	if (!Whereabouts().IsMoving || seconds <= 0) return {};
	Vec2 start = Start(), goal = Destination(), now = Position();
	// Asked again because looking up the places can end the journey.
	if (!Whereabouts().IsMoving) return {}; // one of the two places does not exist
	float length = Distance(start, goal), stride = length > NoWay ? Speed() * seconds : 0;
	Vec2 next = stride != 0 ? now + (goal - start) * (stride / length) : now;
	float left = Distance(next, goal), leftBefore = Distance(now, goal);

	Step step;
	// The share is already that after the step, while IsAtSea still reads the position before it.
	if (meetsEvents && length > NoWay) step.eventID = FindMoveEvent((length - left) / length);
	// A stride too small to change the float position leaves the distance equal, which would
	// otherwise pass for an arrival.
	bool isTooShortToTell = stride > 0 && stride < leftBefore && left == leftBefore;
	// He has arrived when a step no longer brings him nearer. With 2 left, a stride of 5 ends 3
	// beyond, so he is put on the goal.
	step.hasArrived = !(left < leftBefore) && !isTooShortToTell;
	SetPosition(step.hasArrived ? goal : next);
	if (step.hasArrived) Hero::PlayerIsArrive();
	return step;
}
