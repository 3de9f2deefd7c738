/*
 * Turns the rows of map_data for the current map into blocked boxes, lists and, in the end, nodes.
 * LoadMapData has to run first: it puts the saved event units under their proper keys, tells the
 * path search what is blocked and sorts the remaining rows by type. Create then goes through the
 * lists over many frames and builds nodes, and places the player's own buildings before the preset
 * ones. Both share the saved state in OutMapSystem: a unit or preset building found there is used
 * again, and one that is missing is added, so progress does not depend on the nodes.
 */
#include "game/modes/exploration/map/MapObjects.h"

#include "engine/base/Report.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/SetLanguage.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/camp/BuildPlacement.h"
#include "game/modes/exploration/camp/ComponentController.h"
#include "game/modes/exploration/camp/OutMapPresetsBuildController.h"
#include "game/modes/exploration/events/MapEventController.h"
#include "game/modes/exploration/units/FishController.h"
#include "game/modes/exploration/units/MonsterController.h"
#include "game/ui/Toast.h"
#include "game/ui/gestures/FingerReach.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/world/MapIds.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/map_data.h"
#include "tables/part_respond_event_def.h"
#include "tables/survive_building_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"

#include <algorithm>

namespace NewMap_2 {

// There is no test for a missing panel, so it has to exist before LoadMapData and for as long as
// Create still adds things.
static NewSceneMapPanel &Map() { return **NewSceneMapPanel::Me; }

/// The unit of an event is kept by the row that placed it. Older saves have other keys.
static void CorrectKeys() {
	// The dictionary is emptied before it is filled again, so the loop never walks a container
	// that it changes. Entries without a unit are dropped on the way.
	RecordMap<OutMapUnitData> units = std::exchange(OutMapSystem::Instance->EventDataDic, {});
	for (const auto &[key, unit] : units) {
		if (!unit) continue;
		if (unit->MapDataID == 0) unit->MapDataID = unit->GetMapDataID();
		OutMapSystem::Instance->EventDataDic.Add(AsText(unit->MapDataID), unit);
	}
}

void MapObjects::LoadMapData() {
	// AddEvent looks units up by the id of their row. Without the new keys it would miss an old
	// unit and start a fresh one in its place.
	CorrectKeys();
	// These are the values of the type column, from Obstacle = 1 up to SpecialBox = 7. A row with
	// another type is passed over.
	enum Types { Obstacle = 1, Sundries, Event, Widget, Building, SafeZone, SpecialBox };
	for (const CSV::map_data &row : CSV::map_data::ms_table) {
		if (row.map_id() != Map().MapID) continue;
		Coordinate box = Coordinate::Read(row.box_postion());
		OutMapPlaceObjectsData entry{
		    .BoxPostion = std::string(row.box_postion()), .Name = std::string(row.name()), .Num = row.count()};
		entry.MapDataID = row.id();
		entry.BoxPlace = row.box_place();
		for (const auto &offset : row.offset_list()) entry.ImageOffsetList.emplace_back(offset);
		for (const auto &scale : row.scale_list()) entry.ImageScaleList.emplace_back(scale);
		switch (row.type()) {
		case Obstacle: AStarFindPath::AddObstaclesNode(box); break;
		// Sundries block their box as obstacles do, but also get a picture later. A plain obstacle
		// has no node at all.
		case Sundries:
			AStarFindPath::AddObstaclesNode(box);
			SundriesList.push_back(entry);
			break;
		// The lists are only added to here, never cleared, so a second call on the same component
		// would double their entries.
		case Event: EventList.push_back(entry); break;
		case Widget: ComponentList.push_back(entry); break;
		case Building: PresetsBuildList.push_back(entry); break;
		case SafeZone: Map().SafeZoneList.insert(box); break;
		// For these rows the name holds a number: UnitMove::MayEnter looks it up in
		// map_special_box_def before the hero steps onto the box.
		case SpecialBox: Map().SpecialBoxDic[box] = ToInt(row.name()); break;
		}
	}
	// Has to happen before Create, which places whatever is left in this list.
	std::erase_if(OutMapSystem::Instance->outMapBuildDatas, [](const auto &build) { return build->IsRecycle; });
}

// The entries are taken by value because this coroutine outlives single frames, and the list it
// was given may change meanwhile. It also waits before the first entry: 250 entries at 100 a frame
// wait before numbers 0, 100 and 200, so they take three frames.
template<class Entries, class Action> static Task ForEach(Entries entries, size_t inAFrame, Action add) {
	for (size_t i = 0; i < entries.size(); i++) {
		if (i % inAFrame == 0) co_await NextFrame();
		Guarded("an object of the map", [&] { add(entries[i]); });
	}
}

Task MapObjects::Create() {
	constexpr size_t Some = 100;
	co_await ForEach(SundriesList, Some, [this](const auto &entry) { AddSundries(entry); });
	co_await ForEach(EventList, Some, [this](const auto &entry) { AddEvent(entry); });
	co_await ForEach(ComponentList, Some, [this](const auto &entry) { AddComponent(entry); });
	// The player's buildings come one to a frame, unlike the rows of the table, which come by the
	// hundred.
	co_await ForEach(OutMapSystem::Instance->outMapBuildDatas, 1,
	                 [](const auto &build) { BuildPlacement::Me->PlaceBuild(build); });
	co_await ForEach(PresetsBuildList, 2 * Some, [this](const auto &entry) { AddPresetsBuild(entry); });
	// Waits for the last list, so that the nodes made above are all there when the order among
	// siblings is set.
	Map().SetTransSiblingIndex();
}

void MapObjects::AddSundries(const OutMapPlaceObjectsData &entry) {
	NodeRef item = Map().AddObject("SundriesItem", entry.Box());
	item->name = Format("{0}_{1}_Sundries", entry.Name, entry.BoxPostion);
	auto image = item->Find<Image>("Image");
	image->sprite = LoadSprite::GetUnitPicture(entry.Name);
	image->hit = false;
	image->NativeSize();
	entry.PlaceParts(*item, "Image");
}

// Events

void MapObjects::AddEvent(const OutMapPlaceObjectsData &entry) {
	std::string key = AsText(entry.MapDataID);
	// In a row for an event, the name is the id of that event. If the table no longer has it, the
	// saved unit goes too, since nothing could be built from it.
	auto *event = CSV::survive_instance_event::Find(ToInt(entry.Name));
	if (!event) {
		ReportError("map_data " + key + " names no event: " + entry.Name);
		OutMapSystem::Instance->EventDataDic.Erase(key);
		return;
	}
	// This is a reference into the dictionary, so a unit made below is stored there at once.
	auto &unit = OutMapSystem::Instance->EventDataDic[key];
	if (!unit) {
		unit = std::make_shared<OutMapUnitData>();
		unit->MapDataID = entry.MapDataID;
	}
	// A boss that has grown keeps its stage.
	auto isStage = [](int id) { return std::ranges::find(Map().BossEventIDList, id) != Map().BossEventIDList.end(); };
	// Say the list of stages holds 501, 502 and 503, the row names 501 and the saved unit has
	// reached 502: both are stages, so 502 stays. If either id is outside the list, the row wins.
	if (!isStage(unit->ID) || !isStage(event->id())) unit->ID = event->id();
	// Looked up again, since a unit that kept its stage has another event than the row.
	event = CSV::survive_instance_event::Get(unit->ID);
	// Place and count come from the row on each load, so a unit that had moved starts from its
	// first box again.
	unit->BoxPosition = unit->NowPosition = entry.BoxPostion;
	unit->MaxTimes = entry.Num;
	// A unit that is cooling down stays in the dictionary but gets no node, unless its event has
	// one of these two ways to refresh.
	if (unit->IsCDState && event->refresh_def() != 1 && event->refresh_def() != 2) return;

	auto &row = *CSV::map_data::Get(entry.MapDataID);
	auto *monster = CSV::survive_monster_def::Find(event->event_target());
	// One radius other than zero is enough, but the monster also has to exist and have move_def 0.
	// Fish, monsters without either radius and events without a monster go to AddStanding.
	bool roams =
	    (row.monster_detection_radius() != 0 || row.monster_flee_radius() != 0) && monster && monster->move_def() == 0;
	if (roams)
		AddMonster(unit, monster->id(), entry.Box());
	else
		AddStanding(unit, entry);
}

void MapObjects::AddStanding(std::shared_ptr<OutMapUnitData> unit, const OutMapPlaceObjectsData &entry) {
	constexpr int Fish = 1; // a way to move
	NodeRef item = Map().AddObject("SundriesItem", entry.Box());
	item->name = Format("{0}_{1}_Event", unit->ID, entry.BoxPostion);
	auto *event = CSV::survive_instance_event::Get(unit->ID);
	auto *monster = CSV::survive_monster_def::Find(event->event_target());
	// An event need not have a monster. Without one the picture is not set here, and the number
	// stays hidden.
	if (monster) {
		auto image = item->Find<Image>("Image");
		image->sprite = LoadSprite::GetUnitPicture(monster->res_id());
		image->hitAlpha = 0.5f;
		image->node->Add<FingerReach>();
		image->NativeSize();
	}
	item->At("Num")->Show(monster);
	entry.PlaceParts(*item, "Image");
	auto controller = item->Add<MapEventController>();
	controller->Place(entry.Box(), entry.BoxPlace);
	controller->Init(unit);
	// A fish gets this controller on top of the one for events, and both work on the same unit.
	if (monster && monster->move_def() == Fish) item->Add<FishController>()->Init(unit, entry.Box());
}

void MapObjects::AddMonster(std::shared_ptr<OutMapUnitData> unit, int monster, Coordinate box) {
	NodeRef item = Map().AddObject("MonsterItem", box);
	item->name = Format("Monster_{0}", monster);
	// The first box is entered as taken before the controller starts.
	Map().UnitObstaclesNodeList.insert(box);
	item->Add<MonsterController>()->Init(unit, box);
}

// Widgets and buildings

/// The label floats above the picture.
static void PlaceInfo(Node &item) {
	// Reads the size, scale and place of the icon, so it has to come after NativeSize and
	// PlaceParts. An icon 100 high at scale 0.5 puts the label at (80 + 10) * 0.5 = 45.
	NodeRef icon = item.At("Icon");
	item.At("Info")->SetLocalPos({icon->LocalPos().x, (icon->Size().y * 0.8f + 10) * icon->scale.x});
}

void MapObjects::AddComponent(const OutMapPlaceObjectsData &entry) {
	int id = ToInt(entry.Name);
	auto *row = CSV::part_respond_event_def::Get(id);
	if (!row) return;
	constexpr auto Here = MapInfoModule::OnExplorationMap;
	MapWidgetNature *nature = MapInfoModule::GetMapWidgetNature(Here, Map().MapID, id);
	// The first visit finds no state for the widget and creates it.
	if (!nature) nature = MapInfoModule::AddMapWidgetNature(id);
	// A widget that has been used up is not built again, except on the lava map, where it stays.
	if (!nature || (nature->IsUse() && Map().MapID != MapIds::LavaMap)) return;

	NodeRef item = Map().AddObject("ComponentItem", entry.Box());
	item->name = AsText(id);
	auto icon = item->Find<Image>("Icon");
	icon->sprite = LoadSprite::GetPartRespond(row->resource_id());
	icon->NativeSize();
	entry.PlaceParts(*item, "Icon");
	PlaceInfo(*item);
	auto controller = item->Add<ComponentController>();
	controller->Place(entry.Box(), entry.BoxPlace);
	controller->Init(id);
}

/// Hands are no help against it; what is thrown is.
class Barrier : public Destination {
	void Use() override {
		constexpr int ThrowAtIt = 10101;
		Toast(ThrowAtIt);
	}
};

void MapObjects::AddPresetsBuild(const OutMapPlaceObjectsData &entry) {
	auto *row = CSV::survive_building_def::Get(ToInt(entry.Name));
	if (!row) return;
	Records<OutMapPresetsBuildData> &all = OutMapSystem::Instance->outMapPresetsBuildDatas;
	// The search goes by the row and not by the kind of building, so two buildings of one kind
	// each keep their own HP.
	auto data = std::ranges::find(all, entry.MapDataID, &OutMapPresetsBuildData::mapDataID);
	if (data == all.end()) {
		OutMapPresetsBuildData whole{.mapDataID = entry.MapDataID, .buildID = row->id()};
		whole.HP = row->building_health_def();
		// insert returns the place of the new record, so data points to a valid one in either case
		// below.
		data = all.insert(all.end(), std::make_shared<OutMapPresetsBuildData>(whole));
	}
	// The record of a destroyed building stays in the list. If it were removed, the next load
	// would find none and put the building up again with full HP.
	if ((*data)->isDestroy) return;
	NodeRef item = Map().AddObject("ComponentItem", entry.Box());
	item->name = Format("PresetBuilding_{0}", row->id());
	auto icon = item->Find<Image>("Icon");
	auto showName = [item, row] { item->Find<Text>("Info/Name")->text = DescFormat::GetDesc(row->name()); };
	showName();
	// The name is a translated text, so it is set once now and again whenever the language
	// changes.
	SetLanguage::changed->Add(*icon, showName);
	icon->sprite = LoadSprite::GetNewMapBuildImage(row->id());
	icon->NativeSize();
	entry.PlaceParts(*item, "Icon");
	PlaceInfo(*item);
	item->Add<Barrier>()->Place(entry.Box(), entry.BoxPlace);
	item->Add<OutMapPresetsBuildController>()->Init(*data);
}

} // namespace NewMap_2
