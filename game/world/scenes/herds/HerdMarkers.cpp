/*
 * Builds a marker for each herd from two templates, with a smaller one inside for each of its
 * teams, and turns presses on them into calls of signTapped and teamTapped. Begin has to come
 * first, as it finds the list and the templates. The nodes' names carry the event, the monster and
 * the team's index, from which HerdTeam reads them back. The list of sensors has to match the
 * nodes, so Add, Remove and Clear change both.
 */
#include "game/world/scenes/herds/HerdMarkers.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/gestures/OnButtonPressed.h"
#include "game/units/Monster.h"
#include "game/units/RaceInfo.h"
#include "game/world/OpenMap.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/places/RaceInfoPanel.h"
#include "tables/instance_event_def.h"
#include "tables/monster_def.h"
#include "tables/monster_grow.h"
#include "tables/monster_nameplate.h"

// Event 20022 with monster 15 gives "20022_15". Marker looks for the same name, so both have to
// build it here.
static std::string NameOf(int EventID, int MonsterID) { return Format("{0}_{1}", EventID, MonsterID); }

void HerdMarkers::Begin(NodeRef map) {
	list = map->At("MonsterList");
	herdTemplate = map->At("RaceItem");
	teamTemplate = map->At("MonsterItem");
}

bool HerdMarkers::Add(int EventID) {
	auto *event = CSV::instance_event_def::Get(EventID);
	HerdTeam herd{EventID, event ? Monster::GetStrengthenMonsterID(event->event_target()) : 0};
	// Nothing has been cloned yet, so a herd that can't be shown leaves no trace. AddTeam relies
	// on the monster's row being there.
	if (!herd.Herd() || !CSV::monster_def::Get(herd.MonsterID)) return false;
	NodeRef marker = herdTemplate->Clone(list);
	marker->name = NameOf(EventID, herd.MonsterID);
	marker->SetLocalPos({});
	auto sign = marker->Find<Image>("Image");
	if (auto *plate = CSV::monster_nameplate::Get(herd.MonsterID)) {
		sign->node->SetLocalPos({float(plate->coordinate_x()), float(plate->coordinate_y())});
		sign->sprite = LoadSprite::GetUnitTips(plate->res_id());
		sign->NativeSize();
	} else {
		// Without a nameplate only the picture is switched off; the node stays, as the button on
		// it is used below.
		sign->Enable(false);
	}
	marker->Find<Button>("Image")->click.Add([this, herd] { signTapped(herd); });
	// The index climbs until there is no such team. Teams without beasts get a node too, so that
	// they can be shown once they are back.
	for (HerdTeam team = herd; team.Team(); team.index++) AddTeam(marker, team);
	marker->Show(true);
	return true;
}

void HerdMarkers::Remove(int EventID) {
	for (const NodeRef &marker : list->Children()) {
		if (HerdTeam::OfHerdMarker(*marker).EventID != EventID) continue;
		// The sensors go before their nodes, or CheckPresses would go on asking those of a marker
		// that is gone.
		std::erase_if(OnButtonPressedList, [&](auto &sensor) { return sensor->node->Inside(*marker); });
		// Under another name Marker can't find it, even while the node is still in the list.
		marker->name = "Delete";
		marker->Show(false);
		marker->Remove();
	}
}

void HerdMarkers::AddTeam(const NodeRef &marker, HerdTeam team) {
	constexpr int Dangerous = 2; // as the colour of a name
	constexpr float NameAbove = 20;
	const auto &monster = *CSV::monster_def::Get(team.MonsterID);
	NodeRef item = teamTemplate->Clone(marker);
	item->name = AsText(team.index);
	item->SetLocalPos({float(team.Team()->x), float(team.Team()->y)});
	auto picture = item->Find<Image>("Image");
	picture->sprite = LoadSprite::GetUnitPicture(monster.res_id());
	// The labels follow the scaled picture: 100 by 80 at a scale of 1.5 becomes 150 by 120, so the
	// number sits at 60 and the name at 80. Without a picture the template's size counts.
	if (picture->sprite) picture->node->SetSize(picture->sprite->Size() * monster.scale());
	float top = picture->node->Size().y / 2;
	item->At("Name")->SetLocalPos({0, top + NameAbove});
	item->At("Num")->SetLocalPos({0, top});
	if (auto *growth = CSV::monster_grow::Find(team.MonsterID);
	    growth && growth->monster_grow_name_color() == Dangerous)
		item->Find<Text>("Name")->color = Color::Hex(0xAB0E0E);
	// Picture and name each have a sensor of their own, and both lead to the same team.
	for (const char *part : {"Image", "Name"}) OnButtonPressedList.push_back(item->Find<OnButtonPressed>(part));
	item->Show(team.Team()->Num > 0);
}

void HerdMarkers::Clear() {
	Util::RemoveChildren(list);
	OnButtonPressedList.clear();
}

NodeRef HerdMarkers::Marker(int EventID, int MonsterID) const { return list->Child(NameOf(EventID, MonsterID)); }

void HerdMarkers::CheckPresses() {
	for (const auto &sensor : OnButtonPressedList) {
		sensor->knowsLongPress = !GuidePanel::Me; // it tells of the race, which the tutorial has no time for
		auto state = sensor->Getstate();
		if (state != OnButtonPressed::Clicked && state != OnButtonPressed::LongPressed) continue;
		HerdTeam team = HerdTeam::OfTeamMarker(*sensor->node->Parent());
		bool isDragged = OpenMap::Me && OpenMap::Me->IsMoveMap, isCovered = Screen::WorldStands();
		// The loop ends with the call, since whoever is told may add or remove markers and so
		// change the list that is being walked through.
		if (state == OnButtonPressed::Clicked) return teamTapped(team);
		// A long press counts only while it is still held, the map isn't being dragged and no
		// screen covers it. Otherwise the search goes on with the next sensor.
		if (sensor->GetIsDown() && !isDragged && !isCovered) return ShowRaceInfo(team);
	}
}

void HerdMarkers::ShowRaceInfo(HerdTeam herd) {
	auto *race = PlayerData::Me->RaceDic.Find(AsText(herd.MonsterID));
	// A race without an entry in the player's records opens nothing.
	if (!race) return;
	if (auto panel = Open<RaceInfoPanel>()) panel->Init(*race);
}
