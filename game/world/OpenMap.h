#pragma once

/// The map that is on the screen: a scene, the home or the volcanic island. Nothing happens without one.
class OpenMap {
public:
	/// Works out what stands on it now, and makes its widgets anew.
	static void Refresh() {
		SetWidgetIDList();
		InitWidgetList();
	}
	/// The two halves, for those who let a frame pass in between.
	static void SetWidgetIDList();
	static void InitWidgetList();
};
