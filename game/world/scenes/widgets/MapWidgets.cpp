/*
 * Fills a map with tappable items from two tables, single widgets and groups, for the scenes and
 * map type given to Begin. Begin has to come first, and isOpen, if used, before SetWidgetIDList,
 * which decides what is listed; InitWidgetList then matches the items to that list. Items are
 * found again by node name, the bare id for a widget and a prefixed one for a group. Taps leave
 * through the two signals, and a MapWidgetShow on each widget's item keeps its look current.
 */
#include "game/world/scenes/widgets/MapWidgets.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/EventDispCondition.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/widgets/MapWidgetShow.h"
#include "tables/part_respond_event_def.h"
#include "tables/part_respond_event_multiple.h"

using namespace WorldRecords;

static std::string GroupName(int id) { return "Group_" + AsText(id); }

void MapWidgets::Begin(int mapType, SceneRange scenes, NodeRef list, NodeRef itemTemplate) {
	this->mapType = mapType;
	this->scenes = scenes;
	this->list = std::move(list);
	this->itemTemplate = std::move(itemTemplate);
}

void MapWidgets::SetWidgetIDList() {
	WidgetIDList.clear();
	for (auto &row : CSV::part_respond_event_def::ms_table) {
		// Rows with a multiple_id get no item of their own.
		if (!scenes.Has(row.instance_id()) || row.instance_type() != mapType || row.multiple_id() != 0) continue;
		MapInfoModule::AddMapWidgetNature(row.id());
		bool isShown = (!isOpen || isOpen(row.instance_id())) && EventDispCondition::WidgetIsDisp(row);
		// A widget that waits unseen is listed so that it has an item to reveal, but it counts as
		// appeared only when it is really shown.
		if (isShown || MapWidgetShow::WaitsUnseen(row.id())) WidgetIDList.push_back(row.id());
		if (isShown) AddOnce(Progress().AppearedWidgetList, row.id());
	}
}

void MapWidgets::InitWidgetList() {
	for (const NodeRef &item : list->Children()) {
		auto id = ReadInt(item->name);
		// Children whose name is not a number, such as a group's "Group_5", are passed over and
		// stay.
		if (!id || Has(WidgetIDList, *id)) continue;
		// With its id gone from the name, the item can no longer be found by Item, even if the
		// node should outlast this call.
		item->name = "Delete";
		item->Show(false);
		item->Remove();
	}
	for (int id : WidgetIDList)
		if (auto *row = CSV::part_respond_event_def::Find(id); row && !Item(id)) AddWidget(*row);
	AddGroups();
	ResetWidgetName();
}

NodeRef MapWidgets::AddItem(std::string name, Vec2 place, std::function<void()> onTap) {
	NodeRef item = itemTemplate->Clone(list);
	item->name = std::move(name);
	item->SetLocalPos(place);
	item->Find<Button>("Image")->click.Add(std::move(onTap));
	item->Show(true);
	return item;
}

void MapWidgets::AddWidget(const CSV::part_respond_event_def &row) {
	// The handler keeps this component's address and a copy of the id, so the items must not
	// outlive the component.
	NodeRef item = AddItem(AsText(row.id()), PlaceOf(row), [this, id = row.id()] { tapped(id); });
	ShowPicture(*item, row.resource_id(), row.scale());
	// The component reads its id from the node's name, which AddItem must have set by then.
	item->Add<MapWidgetShow>();
}

void MapWidgets::AddGroups() {
	for (auto &row : CSV::part_respond_event_multiple::ms_table) {
		// A group that has its item already is skipped, so repeated calls add nothing.
		if (row.instance_type() != mapType || !scenes.Has(row.instance_id()) || list->Child(GroupName(row.id())))
			continue;
		Vec2 place{float(row.instance_position_x()), float(row.instance_position_y())};
		ShowPicture(*AddItem(GroupName(row.id()), place, [this, id = row.id()] { groupTapped(id); }), row.resource_id(),
		            1);
	}
}

void MapWidgets::ResetWidgetName() {
	for (auto &view : list->All<MapWidgetShow>()) view->ShowName();
	for (auto &row : CSV::part_respond_event_multiple::ms_table)
		if (NodeRef item = list->Child(GroupName(row.id())))
			item->Find<Text>("Image/Name")->text = DescFormat::GetDesc(row.name());
}

// Name and marks are placed from the scaled height. A sprite 100 high at scale 1.5 becomes 150,
// its top lies at 75, and the name goes to 95, the fight sign to 115 and the marks to 135. Without
// a sprite, size and places stay as they were.
void MapWidgets::ShowPicture(Node &item, int picture, float scale) {
	constexpr float NameAbove = 20, FightAbove = 40, MarkAbove = 60;
	auto image = item.Find<Image>("Image");
	image->sprite = LoadSprite::GetPartRespond(picture);
	if (!image->sprite) return;
	image->node->SetSize(image->sprite->Size() * scale);
	float top = image->node->Size().y / 2;
	item.At("Image/Name")->SetLocalPos({0, top + NameAbove});
	item.At("Image/Fight")->SetLocalPos({0, top + FightAbove});
	for (const char *mark : {"TaskHint_1", "TaskHint_2", "TaskHint_3", "ClickHintTag"})
		image->node->At(mark)->SetLocalPos({0, top + MarkAbove});
}

NodeRef MapWidgets::Item(int id) const { return list->Child(AsText(id)); }

bool MapWidgets::IsShown(int id) const {
	NodeRef item = Item(id);
	// MapWidgetShow hides only the image and leaves the item itself shown, so both have to be
	// asked.
	return item && item->Shown() && item->At("Image")->Shown();
}

Vec2 MapWidgets::PlaceOf(const CSV::part_respond_event_def &row) {
	return {float(row.instance_position_x()), float(row.instance_position_y())};
}

// An item knows its own place. Without one the table's place is carried from the list's space into
// the scene, and an id without a row gives the list's origin.
Vec3 MapWidgets::PositionOf(int id) const {
	if (NodeRef item = Item(id)) return item->WorldPos();
	auto *row = CSV::part_respond_event_def::Get(id);
	return list->ToWorld().Apply(row ? PlaceOf(*row) : Vec2());
}
