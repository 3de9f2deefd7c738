/*
 * Gives the units of a remade map their pictures, their death and return, and their place in the
 * saved game. MapUnitBase holds what they share, MapThing adds whether a thing is shown, and
 * MapUnit wraps one of them with its own ID. Death is timed in world seconds, so units return
 * sooner when that clock runs faster.
 */
#include "game/modes/remademap/map/MapUnit.h"

#include "engine/base/Random.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/remademap/map/EnvironmentData.h"

namespace RemakeMap {

static double Now() { return double(EnvironmentData::Instance->WorldTime); }

// Every unit

const Sprite *MapUnitBase::GetSprite() const {
	switch (type) {
	case Creature:
	case Thing: return LoadSprite::GetUnitPicture(res);
	case Ornament: return LoadSprite::GetRemakeMapOrnamental(res);
	default: return nullptr;
	}
}

void MapUnitBase::Dead() {
	IsDead = true;
	UseTimes++;
	DeadTime = float(Now());
}

// A unit returns once more than CDTime has passed: dead at 1000 with a CDTime of 60, it is back at
// 1061. With a LimitTimes of 3 the third death is final, while a limit below 1 sets no bound.
void MapUnitBase::UpdateDeadState() {
	if (!IsDead || (LimitTimes >= 1 && UseTimes >= LimitTimes) || DeadTime <= 0) return;
	if (Now() - double(DeadTime) <= CDTime) return;
	IsDead = false;
	DeadTime = 0;
}

void MapUnitBase::Save(Json &to) const {
	to.Set("id", id).Set("type", type).Set("UseTimes", UseTimes).Set("DeadTime", DeadTime);
}

void MapUnitBase::Load(const Json &from) {
	ReadInto(id, from, "id");
	ReadInto(type, from, "type");
	ReadInto(UseTimes, from, "UseTimes");
	ReadInto(DeadTime, from, "DeadTime");
}

// Things

void MapThing::OnUpdate() {
	// Death comes first, so that a thing that returns now can be shown in the same update.
	UpdateDeadState();
	UpdateShowState();
}

void MapThing::UpdateShowState() {
	isShow = !(IsDead && thingAfterUse == ThingAfterUse::消失) && (isShow ? StaysShown() : Appears());
}

bool MapThing::StaysShown() const {
	return disp_last >= 1 ? TimeFormat::GetNowMinutes() - dispLastTime <= disp_last
	                      : EventDispCondition::ConditionIsFinish(showConditions);
}

bool MapThing::Appears() const {
	if (decide_cd >= 1 && Now() < double(dispLastTime) + decide_cd) return false;
	// The chance is in ten-thousandths: 2500 means about one in four, and below 1 no dice are
	// thrown. The conditions are asked first, so nothing is drawn while they are not met.
	return EventDispCondition::ConditionIsFinish(showConditions) &&
	       (disp_prob < 1 || Random::Range(0, 10000) < disp_prob);
}

void MapThing::Save(Json &to) const {
	MapUnitBase::Save(to);
	to.Set("dispLastTime", dispLastTime).Set("isShow", isShow);
}

void MapThing::Load(const Json &from) {
	MapUnitBase::Load(from);
	ReadInto(dispLastTime, from, "dispLastTime");
	ReadInto(isShow, from, "isShow");
}

// Their places

void MapUnit::Save(Json &to) const {
	Json unit = Json::Object();
	mapUnit->Save(unit);
	to.Set("id", id).Set("mapUnit", std::move(unit));
}

void MapUnit::Load(const Json &from) {
	ReadInto(id, from, "id");
	if (!from.Has("mapUnit")) return;
	// The type is read ahead of the rest, because it decides which class is made to load it.
	int type = from["mapUnit"]["type"].Int();
	if (type == MapUnitBase::Creature) mapUnit = std::make_shared<MapEvent>();
	if (type == MapUnitBase::Thing) mapUnit = std::make_shared<MapThing>();
	mapUnit->Load(from["mapUnit"]);
}

} // namespace RemakeMap
