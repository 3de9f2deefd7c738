#pragma once

#include <functional>
#include <memory>

class MapWidgetNature;

/// What a tap on a widget of a scene opens: a pop-up, a story, a task, a puzzle or a fight, by its state and type.
class WidgetClicks {
public:
	static void OnClickWidget(int ID);
	/// The same once the screen has taken the tap, on any map and in a maze. `hasLeft` runs when a passage has taken
	/// the hero to another map.
	static void Use(const std::shared_ptr<MapWidgetNature> &widget, std::function<void()> hasLeft = {});
	static void OnClickEventMultiple(int multipleID);
	/// Opens what somebody has for the player: a choice of tasks, a task, or its story. False when he has none.
	static bool OpenTasksOf(const MapWidgetNature &giver);
};
