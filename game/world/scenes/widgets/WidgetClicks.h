#pragma once

/// What a tap on a widget of a scene opens: a pop-up, a story, a task, a puzzle or a fight, by its state and type.
class WidgetClicks {
public:
	static void OnClickWidget(int ID);
	static void OnClickEventMultiple(int multipleID);
};
