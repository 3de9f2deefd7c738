/*
 * Lets an author paint obstacles and put scenery and events on the hex map with the mouse, and
 * writes the result to the map file. A click in the list sets PlaceName, and a press on the map
 * then places that on the box under the pointer. Obstacles change in the panel's file at once.
 * Scenery and events are only nodes under Objects until OnSave reads them back, so their names are
 * data: name, column, row and kind, joined by underscores.
 */
#include "game/modes/expedition/causeway/editor/MapDataEditor.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Layouts.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/expedition/causeway/NewSceneMapPanel_Backup.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/survive_instance_barrier.h"
#include "tables/survive_instance_event.h"

#include <algorithm>

// The first two go into PlaceName beside the ids of scenery, so a barrier with the id 0 or 1 could
// not be placed.
static constexpr const char *Eraser = "0", *Obstacle = "1", *Placed = "MapSundries";

static bool Has(const std::vector<int> &filter, int value) {
	// An empty filter lets everything through.
	return filter.empty() || std::ranges::find(filter, value) != filter.end();
}

NodeRef MapDataEditor::MakeSundries(const std::string &name, NodeRef parent) {
	std::string layout = "MapSundries/" + name;
	// A name without a layout gives an empty node, which both callers check for.
	return Layouts::Exists(layout) ? Layouts::Make(layout, std::move(parent)) : NodeRef();
}

std::vector<std::string> &MapDataEditor::Obstacles() const {
	return NewSceneMapPanel_Backup::Me->file.ObstaclesNodeList;
}

void MapDataEditor::Created() {
	// The panel adds this component to its Map node, so the parent is the panel itself.
	screen = node->Parent();
	objects = At("Objects");
	// Hands the button's own node to the handler; the choices in the lists are read from its name.
	auto bind = [this](const std::string &path, std::function<void(NodeRef)> handler) {
		NodeRef button = screen->At("EditorUI/" + path);
		button->Find<Button>("")->click.Add([button, handler] { handler(button); });
	};
	bind("Save", [this](NodeRef) { OnSave(); });
	bind("Model", [this](NodeRef) { OnClickModelBtn(); });
	for (const char *list : {"OBJType", "Type", "Style"})
		bind(Format("ObjectsList/{0}/Button", list), [](NodeRef button) {
			NodeRef choices = button->At("List");
			choices->Show(!choices->Shown());
		});
	for (int i : {Scenery, Events})
		bind(Format("ObjectsList/OBJType/Button/List/{0}", i), [this](NodeRef obj) { OnClickObjType(obj); });
	bind("ObjectsList/Style/Button/List/1", [this](NodeRef obj) { Toggle(ShowStyles, obj); });
	for (int i : {1, 2, 3})
		bind(Format("ObjectsList/Type/Button/List/{0}", i), [this](NodeRef obj) { Toggle(ShowTypes, obj); });
	// The panel has already placed what the file holds. With the tag these pictures can be deleted
	// like those placed from now on.
	for (const NodeRef &item : objects->Children())
		if (item->Shown() && item->Child("Image")) item->At("Image")->tag = Placed;
	InitObjectsList();
}

// What can be placed

void MapDataEditor::AddPlaceItem(const std::string &name, const Sprite *picture, std::string caption) {
	NodeRef item = PanelUtil::CloneObj(screen->At("EditorUI/ObjectsList/Item"),
	                                   screen->At("EditorUI/ObjectsList/Scroll View/Viewport/Content"));
	item->name = name;
	item->Find<Image>("Image")->sprite = picture;
	item->Find<Text>("Name")->text = std::move(caption);
	item->Find<Button>("")->click.Add([this, name] { PlaceName = name; });
}

void MapDataEditor::InitObjectsList() {
	for (const NodeRef &item : screen->At("EditorUI/ObjectsList/Scroll View/Viewport/Content")->Children())
		item->Remove();
	if (PlaceObJType == Events) {
		for (auto &row : CSV::survive_instance_event::ms_table)
			if (row.survive_instance_id() == NewSceneMapPanel_Backup::Me->MapID && row.event_gather_id() == 0)
				AddPlaceItem(AsText(row.id()), LoadSprite::GetUnitPicture(row.event_target()),
				             DescFormat::GetDesc(row.event_end_desc()));
		return;
	}
	AddPlaceItem(Eraser, LoadSprite::GetCommen("GridBox"), "擦除");
	AddPlaceItem(Obstacle, LoadSprite::GetCommen("GridBox_1"), "障碍点");
	for (auto &row : CSV::survive_instance_barrier::ms_table)
		if (Has(ShowStyles, row.style()) && Has(ShowTypes, row.types()))
			AddPlaceItem(AsText(row.id()), LoadSprite::GetUnitPicture(row.id()), DescFormat::GetDesc(row.name()));
	// Layouts have no row with a style or type, so the filters do not apply to them.
	for (const std::string &layout : Layouts::All())
		if (layout.starts_with("MapSundries/")) {
			// "MapSundries/Combination_2" becomes "Combination_2"; MakeSundries puts the folder in
			// front again.
			std::string name = layout.substr(layout.find('/') + 1);
			AddPlaceItem(name, nullptr, name);
		}
}

void MapDataEditor::OnClickObjType(NodeRef obj) {
	int kind = ToInt(obj->name);
	if (kind == PlaceObJType) return;
	obj->Parent()->At(AsText(PlaceObJType))->At("Image")->Show(false);
	obj->At("Image")->Show(true);
	PlaceObJType = kind;
	InitObjectsList();
}

void MapDataEditor::Toggle(std::vector<int> &filter, const NodeRef &obj) {
	int value = ToInt(obj->name);
	// Nothing erased means that the value was not in the filter yet, so this click adds it.
	// Clicking 2 in {1, 2} leaves {1}; clicking 1 as well empties the filter, and everything is
	// listed again.
	bool isNew = std::erase(filter, value) == 0;
	if (isNew) filter.push_back(value);
	obj->At("Image")->Show(isNew);
	InitObjectsList();
}

void MapDataEditor::OnClickModelBtn() {
	// Place asks for the mode when it puts down scenery with a table id; what stands already keeps
	// its obstacles.
	ModelID = ModelID == Occupies ? LeavesFree : Occupies;
	screen->Find<Text>("EditorUI/Model/Text")->text = ModelID == Occupies ? "模式1：物品占地" : "模式2：物品不占地";
}

// The mouse

void MapDataEditor::Frame() {
	NodeRef hit = Input::Down() || Input::KeyDown(KeyCode::SecondButton) ? Input::HitTop(Input::Pointer()) : NodeRef();
	bool isPlaced = hit && hit->tag == Placed;
	// Only a press on the map or on something placed begins, so clicks on the editor's own buttons
	// place nothing.
	if (Input::Down() && hit && (isPlaced || hit.Get() == node)) IsStartPlace = true;
	if (Input::KeyDown(KeyCode::SecondButton) && isPlaced) DeleteMapSundries(hit->Parent());
	if (Input::Up())
		IsStartPlace = false;
	else if (IsStartPlace)
		Place();
}

void MapDataEditor::Place() {
	const HexagonMap &map = *HexagonMap::Me;
	int index = map.GetBox(node->ToWorld().Inverse().Apply(Canvas::ToWorld(Input::Pointer())));
	// Over a gap the press stays active, so the next frame tries again.
	if (index < 0) return;
	Coordinate box = map.MapPointList()[size_t(index)].box;
	if (PlaceObJType == Events) {
		if (auto *event = CSV::survive_instance_event::Get(ToInt(PlaceName)))
			PlaceObject(box, LoadSprite::GetUnitPicture(event->event_target()), "Event");
	} else if (PlaceName == Obstacle || PlaceName == Eraser) {
		return SetObstacle(box, PlaceName == Obstacle); // and on, wherever the mouse goes
	} else if (PlaceName.find("Combination") != std::string::npos) {
		if (NodeRef item = MakeSundries(PlaceName, objects)) {
			item->name = Format("{0}_{1}_{2}_Sundries", PlaceName, box.x, box.y);
			item->SetLocalPos(map.GetPos(box));
		}
	} else {
		if (ModelID == Occupies) SetOccupied(ToInt(PlaceName), box, true);
		PlaceObject(box, LoadSprite::GetUnitPicture(PlaceName), "Sundries");
	}
	// One press places one object. Without this a copy would be added in each frame until the
	// button is let go.
	IsStartPlace = false;
}

void MapDataEditor::PlaceObject(Coordinate box, const Sprite *picture, const char *kind) {
	NodeRef item = PanelUtil::CloneObj(At("Objects/SundriesItem"), objects);
	item->name = Format("{0}_{1}_{2}_{3}", PlaceName, box.x, box.y, kind);
	item->SetLocalPos(HexagonMap::Me->GetPos(box));
	auto image = item->Find<Image>("Image");
	image->sprite = picture;
	image->NativeSize();
	image->node->tag = Placed;
	if (PlaceObJType != Events) return;
	item->At("Num")->Show(true);
	item->At("NumInput")->Show(true);
	// Collect reads the number from this text when saving; the input field only writes into it.
	item->Find<Text>("Num")->text = "1";
	item->Find<InputField>("NumInput")->changed.Add([item](std::string count) {
		item->Find<Text>("Num")->text = count;
	});
}

void MapDataEditor::DeleteMapSundries(NodeRef item) {
	std::vector<std::string> parts = Split(item->name, "_");
	// "12_3_4_Sundries" frees the boxes that barrier 12 takes up around (3, 4). A combination does
	// not begin with a number and has set no obstacles, so there is nothing to free.
	if (PlaceObJType == Scenery && parts.size() > 3 && ReadInt(parts[0]))
		SetOccupied(ToInt(parts[0]), {ToInt(parts[1]), ToInt(parts[2])}, false);
	item->name = "Item"; // no longer a part of the map
	item->Remove();
}

void MapDataEditor::SetObstacle(Coordinate box, bool isBlocked) {
	NodeRef drawn = At("Grid")->Child(box.Text());
	// A box beyond the grid has no drawn item and is passed over, so an object at the edge may
	// reach across it.
	if (!drawn) return;
	std::string text = HexagonMap::BoxText(box);
	// Erased first in both cases, so painting over a box again and again still lists it once.
	std::erase(Obstacles(), text);
	if (isBlocked) Obstacles().push_back(text);
	drawn->Find<Image>("")->sprite = LoadSprite::GetCommen(isBlocked ? "GridBox_1" : "GridBox");
}

void MapDataEditor::SetOccupied(int barrier, Coordinate box, bool isBlocked) {
	auto *row = CSV::survive_instance_barrier::Find(barrier);
	if (!row) return SetObstacle(box, isBlocked);
	// Each x is paired with each y as a distance from the box: {0, 1} and {0} at (3, 4) take up
	// (3, 4) and (4, 4). Without a row it is just the box itself.
	for (int x : row->occupy_x())
		for (int y : row->occupy_y()) SetObstacle({box.x + x, box.y + y}, isBlocked);
}

// The file

static std::string PointText(Vec3 point) {
	// Two decimals each, for example "(1.50, 2.00, 0.00)".
	return Format("({0}, {1}, {2})", Fixed(point.x, 2), Fixed(point.y, 2), Fixed(point.z, 2));
}

static Records<OutMapPlaceObjectsData> Collect(const Node &objects, std::string_view kind) {
	Records<OutMapPlaceObjectsData> list;
	for (const NodeRef &item : objects.Children()) {
		std::vector<std::string> parts = Split(item->name, "_");
		size_t end = parts.size();
		// Nodes whose name has fewer than four parts, such as the templates or a deleted "Item",
		// are no entries.
		if (end < 4 || parts[end - 1] != kind) continue;
		auto entry = std::make_shared<OutMapPlaceObjectsData>();
		// Counted from the end, because the name may hold underscores:
		// "Combination_2_3_4_Sundries" gives "Combination_2" on box (3, 4).
		entry->Name = Join({parts.begin(), parts.end() - 3}, "_");
		entry->BoxPostion = HexagonMap::BoxText({ToInt(parts[end - 3]), ToInt(parts[end - 2])});
		if (kind == "Event") entry->Num = ToInt(item->Find<Text>("Num")->text);
		for (const NodeRef &part : item->Children()) {
			if (part->name.find("Image") == std::string::npos || !part->Get<Image>()) continue;
			// Both lists get one entry for each picture, in the order of the children, so the same
			// index means the same part.
			entry->ImageOffsetList.push_back(PointText(part->LocalPos()));
			entry->ImageScaleList.push_back(PointText(part->scale));
		}
		list.push_back(entry);
	}
	return list;
}

void MapDataEditor::OnSave() {
	HexMapFile &file = NewSceneMapPanel_Backup::Me->file;
	// Both lists are made anew from what stands on the map. The obstacles need no collecting, as
	// SetObstacle keeps them up to date in the same file object.
	file.SundriesList = Collect(*objects, "Sundries");
	file.EventList = Collect(*objects, "Event");
	file.Write();
}
