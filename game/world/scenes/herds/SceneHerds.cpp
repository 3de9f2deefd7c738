/*
 * Keeps a map's events in two lists, those that stand on it and those that wait, and moves ids
 * between them as herds come and go. SetEventIDList fills the lists and InitEventList then makes
 * the markers, so they run in that order; Update repeats the tests afterwards. Taps on the markers
 * come back through two signals and lead to an attack, a throw of the armed lure or the info on
 * the race.
 */
#include "game/world/scenes/herds/SceneHerds.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/OperationPlace.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/shop/sharing/storepage/SharePetPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/EventDispCondition.h"
#include "game/world/scenes/herds/HerdCapture.h"
#include "game/world/scenes/herds/HerdEvents.h"
#include "game/world/scenes/herds/HerdMarkers.h"
#include "tables/instance_event_def.h"
#include "tables/monster_def.h"
#include "tables/monster_nameplate.h"

#include <algorithm>

using namespace WorldRecords;

void SceneHerds::Created() {
	markers = node->Add<HerdMarkers>();
	markers->Begin(At("Image"));
	markers->teamTapped.Add([this](HerdTeam team) { OnClickUnit(team); });
	markers->signTapped.Add([this](HerdTeam herd) { OnClickRaceNameplate(herd); });
	captureBar = At("SpecialPropUseUI");
	OnClick("SpecialPropUseUI/Button", HerdCapture::Disarm);
	HerdCapture::Disarm(); // a lure is not carried from scene to scene
	scenes = Whereabouts().MapID;
}

// Has to follow Created, which sets the range to the hero's scene and would overwrite this one.
void SceneHerds::Begin(SceneRange scenes, Test mayStand) {
	this->scenes = scenes;
	this->mayStand = std::move(mayStand);
}

bool SceneHerds::MayStand(int EventID) const {
	if (!mayStand) return true;
	// With a test in place, an id without a row is refused, as there is nothing to test.
	auto *event = CSV::instance_event_def::Find(EventID);
	return event && mayStand(*event);
}

void SceneHerds::SetEventIDList() {
	constexpr int StandsOnScene = 2;
	// Ids are appended and neither list is emptied, so this counts on starting with empty lists.
	for (auto &event : CSV::instance_event_def::ms_table)
		if (scenes.Has(event.instance_id()) && event.event_happen_type() == StandsOnScene)
			(EventDispCondition::EventIsDisp(event) && MayStand(event.id()) ? EventIDList : HidingEventID)
			    .push_back(event.id());
}

/// One whose herd is still to be made waits for it.
void SceneHerds::InitEventList() {
	markers->Clear();
	std::erase_if(EventIDList, [&](int id) {
		if (markers->Add(id)) return false;
		HidingEventID.push_back(id);
		return true;
	});
}

void SceneHerds::CheckPresses() { markers->CheckPresses(); }

/// One that has come keeps its marker, which hides by itself when the herd is away, as long as it may stand there.
void SceneHerds::Update() {
	EventDispCondition::ClearCache();
	std::erase_if(EventIDList, [&](int id) {
		if (MayStand(id)) return false;
		markers->Remove(id);
		HidingEventID.push_back(id);
		return true;
	});
	std::erase_if(HidingEventID, [&](int id) {
		auto *event = CSV::instance_event_def::Find(id);
		// Add comes last in the chain, so no marker is made for an event that fails one of the
		// other tests.
		if (!event || !EventDispCondition::EventIsDisp(*event, OperationPlace::Normal, true) || !MayStand(id) ||
		    !markers->Add(id))
			return false;
		EventIDList.push_back(id);
		return true;
	});
	captureBar->Show(HerdCapture::IsArmed());
}

Vec3 SceneHerds::PositionOf(int eventID, int monsterID, bool isLocalPosition) const {
	NodeRef marker = markers->Marker(eventID, monsterID);
	if (!marker) {
		// A beast that something else on the map brings has none.
		auto *plate = CSV::monster_nameplate::Find(monsterID);
		// The table's place is relative to the map picture, so it is returned as it is for a local
		// position and converted for a world one. Without a row it is the picture's origin.
		Vec2 place = plate ? Vec2{float(plate->coordinate_x()), float(plate->coordinate_y())} : Vec2();
		return isLocalPosition ? place : At("Image")->ToWorld().Apply(place);
	}
	NodeRef team = marker->Child("0");
	if (!team) return marker->WorldPos();
	// Each local position is relative to the node above, so the offsets of the list, the marker
	// and its first team are added up.
	return isLocalPosition ? marker->Parent()->LocalPos() + marker->LocalPos() + team->LocalPos() : team->WorldPos();
}

bool SceneHerds::UseSpecialProp(int type, int id) {
	constexpr int LookingFor = 373, HowToThrow = 374; // texts
	int target = HerdCapture::TargetOf(id);
	auto *monster = CSV::monster_def::Find(target);
	// The row is checked first, so a lure whose target is unknown counts as having no prey here.
	bool isHere = monster && std::ranges::any_of(EventIDList, [&](int eventID) {
		              auto *event = CSV::instance_event_def::Find(eventID);
		              return event && event->event_target() == target;
	              });
	if (!HerdCapture::Arm(type, id, isHere)) return false;
	SetText("SpecialPropUseUI/Text",
	        Format(Word(LookingFor), DescFormat::GetDesc(monster->monster_name())) + "\n" + Word(HowToThrow));
	SetText("SpecialPropUseUI/Button/Text", Word(Words::Cancel));
	return true;
}

/// The first pet that is caught after the tutorial's first steps is worth showing around.
static void OfferToShare() {
	constexpr int FirstSteps = 30;
	// Step 30 is still too early and 31 is enough. The flag set below makes this a single offer.
	if (Progress().IsGetShareReward || Progress().GuideID <= FirstSteps) return;
	Open<SharePetPanel>();
	Progress().IsGetShareReward = true;
}

void SceneHerds::OnClickUnit(HerdTeam team) {
	if (!OpenMap::TakesTap() || !HerdEvents::MayAttack(team.EventID)) return;
	// When the guard speaks first, this tap ends here. The callback repeats it from the start,
	// with all checks made again, unless the panel has gone by then.
	if (VolcanicIsland::VolcanicIsland::Instance->HearsGuardFirst(team, [self = Ref(this), team] {
		    if (self) self->OnClickUnit(team);
	    }))
		return;
	// This callback captures just the team, so it does not depend on the panel still being there.
	if (HerdEvents::AsksForItem(team, [team] { HerdEvents::IntoUnitEvent(team); })) return;
	if (!HerdCapture::IsArmed()) return HerdEvents::IntoUnitEvent(team);
	HerdEvents::Aim(team);
	if (HerdCapture::Throw(team)) OfferToShare();
}

void SceneHerds::OnClickRaceNameplate(HerdTeam herd) {
	if (!OpenMap::TakesTap()) return;
	// Without a lure the sign only informs. With one, the loop looks for the first team that has
	// anyone left: for teams of 0, 0 and 3 the index goes from 0 to 2.
	if (!HerdCapture::IsArmed()) return HerdMarkers::ShowRaceInfo(herd);
	while (herd.Team() && herd.Team()->Num < 1) herd.index++;
	HerdCapture::Throw(herd);
}
