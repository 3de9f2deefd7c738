/*
 * Builds the hex map from the map file and the tables, then shows ways and finds places on it.
 * Created lays out the boxes first, because all that is placed later asks HexagonMap for its
 * position; the unit, scenery, events and widgets follow, and are then sorted by height. What an
 * event has become is kept in OutMapSystem, while widgets hear of the unit's steps through its
 * MoveListener. With IsOpenEditor set, the same objects are built, but events get no controller
 * and MapDataEditor takes the place of MapController.
 */
#include "game/modes/expedition/causeway/NewSceneMapPanel_Backup.h"

#include "engine/ui/Image.h"
#include "game/app/Log.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/SetLanguage.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/modes/expedition/causeway/ComponentController.h"
#include "game/modes/expedition/causeway/MapController.h"
#include "game/modes/expedition/causeway/RoleController.h"
#include "game/modes/expedition/causeway/UnitMove.h"
#include "game/modes/expedition/causeway/editor/MapDataEditor.h"
#include "game/modes/expedition/causeway/events/MapEventController.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/ui/Screen.h"
#include "game/ui/gestures/FingerReach.h"
#include "game/ui/pictures/SpineAnimationController.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/HeroInfo.h"
#include "game/world/scenes/MapInfoModule.h"
#include "tables/part_respond_event_def.h"
#include "tables/part_respond_event_multiple.h"
#include "tables/survive_instance_event.h"

#include <algorithm>
#include <cmath>

COMPONENT_NAME(NewSceneMapPanel_Backup)
SCREEN(NewSceneMapPanel_Backup, .isMap = true, .stays = true, .hidesMainScreen = true, .under = "PlayerHandPanel")

void NewSceneMapPanel_Backup::Created() {
	Me = this;
	if (!IsOpenEditor) MapID = OutMapSystem::Instance->playerData.MapID;
	NodeRef map = At("Map");
	HexagonMap::Me->InitHexagonInfo(map->Size().x, map->Size().y);
	file = HexMapFile::Read();
	HexagonMap::Me->SetObstaclesNodeList(file.ObstaclesNodeList);
	// Comes after both steps above: it walks the boxes of HexagonMap and looks each one up in the
	// file's obstacles.
	InitGrid();

	NodeRef unit = At("Map/Objects/Player");
	unit->SetLocalPos(HexagonMap::Me->GetPos(HexagonMap::ReadBox(OutMapSystem::Instance->playerData.BoxPosition)));
	unit->Find<Image>("Unit")->sprite = SkinInfo::FightingPicture();
	unit->At("Unit")->Add<NewMapUnitActive::SpineAnimationController>()->unit = "Hero" + SkinInfo::Figure();
	unit->Add<NewMapUnitActive::UnitMove>();
	// Set before InitComponentUnit, which hooks the widgets to this unit's MoveListener.
	player = unit->Add<RoleController>();

	InitSundriesList();
	InitEventUnit();
	InitComponentUnit();
	// Waits until everything stands on the map. RoleController::PutAmongObjects later counts
	// through the children and relies on their running from high to low.
	SortObjects();
	At("Map/Fog")->Show(!IsOpenEditor);
	At("EditorUI")->Show(IsOpenEditor);
	unit->Show(!IsOpenEditor);
	if (IsOpenEditor)
		map->Add<MapDataEditor>();
	else
		map->Add<NewMapUnitActive::MapController>()->FollowTarget = unit;
}

/// However the player left: what he found is his.
void NewSceneMapPanel_Backup::Hidden() {
	Dialog::Hidden();
	// A call that comes while the node is still shown does not end the visit, and the editor has
	// no visit to end.
	if (!IsOpenEditor && !node->Shown()) CausewayVisit::End();
}

Coordinate NewSceneMapPanel_Backup::GetPlayerBox() const {
	// Goes by where the unit is now, not by the saved box, so past the middle of a step this is
	// already the next box.
	return HexagonMap::Me->NearestBox(player->node->LocalPos());
}

void NewSceneMapPanel_Backup::InitGrid() {
	for (const HexagonMap::Node &box : HexagonMap::Me->MapPointList()) {
		// The comparison is by text, so an entry has to be in the form that BoxText writes, such
		// as "(3.00, 4.00)".
		bool isObstacle =
		    std::ranges::find(file.ObstaclesNodeList, HexagonMap::BoxText(box.box)) != file.ObstaclesNodeList.end();
		NodeRef item = PanelUtil::CloneObj(At("Map/GridItem"), At("Map/Grid"));
		// MapDataEditor::SetObstacle finds the drawn box again by this name.
		item->name = box.box.Text();
		item->SetLocalPos(box.position);
		if (isObstacle) item->Find<Image>("")->sprite = LoadSprite::GetCommen("GridBox_1");
	}
}

void NewSceneMapPanel_Backup::ShowWay(const HexagonMap::Path &way) {
	NodeRef grid = At("Map/Grid");
	// The first way removes the whole grid, each later one the way before it.
	for (const NodeRef &item : grid->Children()) item->Remove();
	for (Coordinate box : way) PanelUtil::CloneObj(At("Map/GridItem"), grid)->SetLocalPos(HexagonMap::Me->GetPos(box));
}

NodeRef NewSceneMapPanel_Backup::AddObject(std::string_view itemTemplate, Coordinate box) {
	// The template is itself a child of Map/Objects, and the copy lands beside it.
	NodeRef item = PanelUtil::CloneObj(At("Map/Objects")->At(itemTemplate), At("Map/Objects"));
	item->SetLocalPos(HexagonMap::Me->GetPos(box));
	return item;
}

// Scenery

static std::string NameOf(const OutMapPlaceObjectsData &entry, Coordinate box, const char *kind) {
	// For example "12_3_4_Event". On saving, MapDataEditor takes the box and the kind off the end
	// again, so the name in front may hold underscores of its own.
	return Format("{0}_{1}_{2}_{3}", entry.Name, box.x, box.y, kind);
}

void NewSceneMapPanel_Backup::InitSundriesList() {
	for (const auto &entry : file.SundriesList) {
		Coordinate box = HexagonMap::ReadBox(entry->BoxPostion);
		NodeRef item;
		if (entry->Name.find("Combination") != std::string::npos) {
			item = MapDataEditor::MakeSundries(entry->Name, At("Map/Objects"));
			// No layout has this name, so the entry is left out.
			if (!item) continue;
			item->SetLocalPos(HexagonMap::Me->GetPos(box));
		} else {
			item = AddObject("SundriesItem", box);
			auto image = item->Find<Image>("Image");
			image->sprite = LoadSprite::GetUnitPicture(entry->Name);
			// In play a tap has to go through scenery to the map, since RoleController walks only
			// when the map itself is hit.
			image->hit = IsOpenEditor;
			image->NativeSize();
			entry->PlaceParts(*item, "Image");
		}
		item->name = NameOf(*entry, box, "Sundries");
	}
}

// Events

void NewSceneMapPanel_Backup::InitEventUnit() {
	for (const auto &entry : file.EventList) {
		auto *event = CSV::survive_instance_event::Get(ToInt(entry->Name));
		int mapDataID = entry->GetMapDataID();
		// In play such an entry is left out. The editor still shows it, with picture 0 if the
		// table has no row for it.
		if (!event || mapDataID == 0) {
			Log::Error("MapData_1: " + entry->Name + " " + entry->BoxPostion);
			if (!IsOpenEditor) continue;
		}
		Coordinate box = HexagonMap::ReadBox(entry->BoxPostion);
		NodeRef item = AddObject("SundriesItem", box);
		item->name = NameOf(*entry, box, "Event");
		auto image = item->Find<Image>("Image");
		image->sprite = LoadSprite::GetUnitPicture(event ? event->event_target() : 0);
		image->NativeSize();
		image->hitAlpha = 0.5f;
		image->node->Add<FingerReach>();
		item->At("Num")->Show(IsOpenEditor);
		item->Find<Text>("Num")->text = AsText(entry->Num);
		// Below here event is surely set: without a row only the editor gets this far.
		if (IsOpenEditor) continue;

		// On the first visit the lookup makes an empty entry, which is filled in below. On a later
		// one the stored unit keeps its place and state.
		auto &unit = OutMapSystem::Instance->EventDataDic[AsText(mapDataID)];
		if (!unit) {
			unit = std::make_shared<OutMapUnitData>();
			unit->MapDataID = mapDataID;
			unit->BoxPosition = unit->NowPosition = entry->BoxPostion;
			unit->ID = event->id();
		}
		// Taken from the file each time, so a new number there also reaches units that were stored
		// before.
		unit->MaxTimes = entry->Num;
		// A stored unit may have left the box that the file gives, where AddObject has just put
		// it.
		item->SetLocalPos(HexagonMap::Me->GetPos(HexagonMap::ReadBox(unit->NowPosition)));
		item->Add<OutMapEventitems::MapEventController>()->Init(unit);
	}
}

// Widgets

template<class Row> NodeRef NewSceneMapPanel_Backup::AddComponent(const Row &row) {
	NodeRef item = AddObject("ComponentItem", {row.instance_position_x(), row.instance_position_y()});
	// GetWightPostion looks for the widget by this id.
	item->name = AsText(row.id());
	// Keeps a reference to the row for later changes of language, so the row has to be the table's
	// own and not a passing copy.
	auto showName = [item, &row] { item->Find<Text>("Name")->text = DescFormat::GetDesc(row.name()); };
	showName();
	SetLanguage::changed->Add(*this, showName);
	auto icon = item->Find<Image>("Icon");
	icon->sprite = LoadSprite::GetPartRespond(row.resource_id());
	icon->NativeSize();
	// Needs the icon's native size from the line above: an icon 80 high puts the name at 60.
	item->At("Name")->SetLocalPos({0, icon->node->Size().y / 2 + 20});
	return item;
}

void NewSceneMapPanel_Backup::InitComponentUnit() {
	auto begin = [this](const NodeRef &item, ComponentController::Kind kind, int id) {
		auto controller = item->Add<ComponentController>();
		controller->Init(kind, id);
		player->MoveListener.Add(*controller,
		                         [&widget = *controller](Coordinate box) { widget.PlayerMoveListener(box); });
	};
	auto isHere = [this](const auto &row) {
		return row.instance_type() == MapInfoModule::OnExplorationMap && row.instance_id() == MapID;
	};
	for (auto &row : CSV::part_respond_event_def::ms_table) {
		// A row with a multiple_id gets no widget of its own here; groups come from the second
		// table below.
		if (!isHere(row) || row.multiple_id() != 0) continue;
		MapInfoModule::AddMapWidgetNature(row.id());
		begin(AddComponent(row), ComponentController::Single, row.id());
	}
	for (auto &row : CSV::part_respond_event_multiple::ms_table) {
		if (!isHere(row)) continue;
		NodeRef item = AddComponent(row);
		// Before begin, so that the natures of the functions are added before the controller
		// starts, as for a single widget.
		InitComponentFuction(item, row);
		begin(item, ComponentController::Group, row.id());
	}
}

/// A row of icons over the picture, and the rest in pairs beside it; an odd last one goes to the right.
void NewSceneMapPanel_Backup::InitComponentFuction(const NodeRef &item, const CSV::part_respond_event_multiple &group) {
	constexpr float Side = 100;
	constexpr int WithoutIcon = 11; // a type of widgets
	// Ids without a row and the type without an icon drop out before the counting, so they leave
	// no gap between the icons.
	std::vector<const CSV::part_respond_event_def *> functions;
	for (int id : group.part_respond_event_ids())
		if (auto *row = CSV::part_respond_event_def::Get(id); row && row->type() != WithoutIcon)
			functions.push_back(row);

	Vec2 size = item->At("Icon")->Size();
	int count = int(functions.size()), wide = int(std::ceil(size.x / Side));
	// With an icon 250 wide, wide is 3: three functions fill the row, four become two above and a
	// pair beside, five become four above and one on the right.
	int top = count <= wide ? count : wide > 1 && (count - wide) % 2 == 1 ? wide - 1 : wide + 1;
	for (int i = 0; i < count; i++) {
		// Centres the row: three icons stand at x = -100, 0 and 100.
		Vec2 place{Side / 2 - Side / 2 * float(top) + Side * float(i), size.y / 2 + 50};
		if (i >= top) {
			// Numbers 0 and 1 share the first height, right and then left; 2 and 3 stand 100
			// lower.
			int beside = i - top;
			place = {size.x / 2 + 32, size.y / 2 - 32 - Side * float(beside / 2)};
			if (beside % 2) place.x = -place.x;
		}
		NodeRef icon = PanelUtil::CloneObj(item->At("FunctionIcon/Item"), item->At("FunctionIcon"));
		icon->SetLocalPos(place);
		icon->name = AsText(functions[size_t(i)]->id());
		icon->Find<Image>("")->sprite =
		    LoadSprite::GetNewMapRes("ComponentIcon_" + AsText(functions[size_t(i)]->type()));
		MapInfoModule::AddMapWidgetNature(functions[size_t(i)]->id());
	}
}

std::optional<Vec3> NewSceneMapPanel_Backup::GetWightPostion(int ID) const {
	// Widgets are named by their id alone, so events and scenery, whose names end in their kind,
	// are not found here.
	NodeRef item = At("Map/Objects")->Child(AsText(ID));
	return item ? std::optional(item->WorldPos()) : std::nullopt;
}

/// What stands lower is drawn over what stands behind it.
void NewSceneMapPanel_Backup::SortObjects() {
	std::vector<NodeRef> objects = At("Map/Objects")->Children();
	// The highest comes first and gets order 0; objects at the same height keep the order they
	// had.
	std::ranges::stable_sort(objects, std::greater(), [](const NodeRef &object) { return object->LocalPos().y; });
	for (size_t i = 0; i < objects.size(); i++) objects[i]->SetOrder(int(i));
}
