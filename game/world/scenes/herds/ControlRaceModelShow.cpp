/*
 * Goes round three jobs, one in each frame: the texts of a herd that has died out, the sign for
 * the lure, and the visibility of the marker's parts. The herd is read from the marker's node when
 * the component is made, so that node has to carry its final name by then.
 */
#include "game/world/scenes/herds/ControlRaceModelShow.h"

#include "engine/base/Whim.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/IslandTime.h"
#include "game/units/Monster.h"
#include "game/units/RaceInfo.h"
#include "game/world/scenes/EventDispCondition.h"
#include "game/world/scenes/herds/HerdCapture.h"
#include "tables/instance_event_def.h"
#include "tables/monster_grow.h"

COMPONENT_NAME(ControlRaceModelShow)

static constexpr int Jobs = 3;

void ControlRaceModelShow::Created() {
	herd = HerdTeam::OfHerdMarker(*node);
	// A random start spreads the markers over the frames, so that they don't all do the same job
	// at once.
	updateCase = Whim::Range(0, Jobs);
}

void ControlRaceModelShow::Frame() {
	constexpr float ShowEvery = 0.5f;
	updateTimer += Clock::Step();
	updateCase = (updateCase + 1) % Jobs;
	if (updateCase == 0) UpdateBornInfo();
	if (updateCase == 1) At("Image/Capture")->Show(HerdCapture::Takes(herd.MonsterID));
	// The turn comes every third frame, and the time has to be up as well. With steps of 0.1
	// seconds the turns come at 0.3 and 0.6, so the check runs at 0.6.
	if (updateCase == 2 && updateTimer >= ShowEvery) UupdateShow();
}

void ControlRaceModelShow::UpdateBornInfo() {
	constexpr int DiedOut = 368; // a text
	auto *growth = CSV::monster_grow::Find(herd.MonsterID);
	auto *event = CSV::instance_event_def::Find(herd.EventID);
	std::string name, wait;
	// While any of the race are left both texts stay empty, which also wipes what stood there
	// before.
	if (growth && event && herd.Herd() && Monster::GetRaceNum(herd.MonsterID) < 1) {
		name = DescFormat::GetDesc(growth->monster_name());
		wait = Word(DiedOut);
		if (growth->renew() > 0)
			wait += Word(Words::Colon) + IslandTime(Truncate(Monster::SecondsUntilBack(herd.MonsterID)), "日时分");
	}
	SetText("Image/Name", std::move(name));
	SetText("Image/ReLiveTime", std::move(wait));
}

void ControlRaceModelShow::UupdateShow() {
	updateTimer = 0;
	auto *event = CSV::instance_event_def::Find(herd.EventID);
	bool isThere = event && EventDispCondition::EventIsDisp(*event);
	for (const NodeRef &part : node->Children()) {
		// The children other than "Image" stand for teams; one without beasts is hidden even while
		// the herd is there.
		const RaceModelInfo *team = HerdTeam::OfTeamMarker(*part).Team();
		part->Show(isThere && (part->name == "Image" || (team && team->Num > 0)));
	}
}
