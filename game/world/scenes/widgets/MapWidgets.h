#pragma once

#include "engine/ui/Panel.h"
#include "game/world/scenes/SceneRange.h"

#include <vector>

namespace CSV {
class part_respond_event_def;
}

/// The widgets of a map's screen: lists those that are there now, and keeps an item for each on the map. An item is a
/// copy of the look `mapwidget`, named by its widget's id.
class MapWidgets : public Component {
public:
	/// `mapType` is a MapInfoModule::MapKind. The items go into `list`.
	void Begin(int mapType, SceneRange scenes, NodeRef list, NodeRef itemTemplate);
	/// Whether one of several scenes is open; without this all are.
	std::function<bool(int scene)> isOpen;
	Signal<int> tapped, groupTapped; ///< with the id of a widget, or of a row of part_respond_event_multiple

	std::vector<int> WidgetIDList;
	void SetWidgetIDList();
	/// Items that stay are left as they are.
	void InitWidgetList();
	void ResetWidgetName();

	/// Empty for one that is not listed.
	NodeRef Item(int id) const;
	/// Whether its picture can be seen.
	bool IsShown(int id) const;
	/// In the scene; also of one that is not there.
	Vec3 PositionOf(int id) const;
	static Vec2 PlaceOf(const CSV::part_respond_event_def &row);
	/// Gives an item a picture in that scale, with its name and marks above it.
	static void ShowPicture(Node &item, int picture, float scale);

private:
	NodeRef AddItem(std::string name, Vec2 place, std::function<void()> onTap);
	void AddWidget(const CSV::part_respond_event_def &row);
	void AddGroups();

	int mapType = 0;
	SceneRange scenes;
	NodeRef list, itemTemplate;
};
