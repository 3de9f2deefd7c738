#pragma once

class MapWidgetNature;

/// What a tap on a widget of a scene opens: a pop-up, a story, a task, a puzzle or a fight, by its state and type.
class WidgetClicks {
public:
	static void OnClickWidget(int ID);
	/// The same once the screen has taken the tap, on any map.
	static void Use(int ID);
	static void OnClickEventMultiple(int multipleID);
	/// Opens what somebody has for the player: a choice of tasks, a task, or its story. False when he has none.
	static bool OpenTasksOf(const MapWidgetNature &giver);
};
