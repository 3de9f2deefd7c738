#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

#include <optional>

/// Base of the screens that are a map: a picture "Image" that can be dragged, with widgets, herds and tasks on it.
/// `OpenMap::Me` is the one that is shown. Who has changed something tells it so, whichever it is; a map overrides what
/// it has of all this.
///
///     class VolcanicIslandMapPanel : public Dialog<VolcanicIslandMapPanel, OpenMap> {
class OpenMap : public Panel, public GuideTarget {
public:
	static Global<Ref<OpenMap>> Me;

	bool IsClick = false; ///< the finger has not moved since it went down
	/// Whether it is being dragged; what stands on it takes no taps meanwhile.
	bool IsMoveMap = false;
	/// A press on something that stands there has become a drag, or has ended.
	void SetIsMoveMap(bool info);
	/// The question with which the handler of a tap on a map begins.
	static bool TakesTap();

	/// Works out what stands on it now, and makes its widgets anew. Nothing happens without a map.
	static void Refresh();
	/// The two halves, for those who let a frame pass in between.
	virtual void SetWidgetIDList() {}
	virtual void InitWidgetList() {}
	/// All herds anew, after one was exchanged for a stronger one.
	virtual void InitEventList() {}

	/// The tasks of its scene anew, and the red dot for news of its riddle.
	virtual void InitTaskData() {}
	virtual void SetTaskRedPoint() {}
	/// Tells that a scene is passed, as soon as nothing else has the screen.
	virtual void ShowPassUI(int scene) {}

	/// Takes up an item to catch something here. Gives whether that was possible; the player is told why not.
	virtual bool UseSpecialProp(int type, int id);

	/// Where a widget stands, and a herd of an event; the latter also within the map's picture. None on a map without
	/// such.
	virtual std::optional<Vec3> GetWightPostion(int ID) const { return {}; }
	virtual std::optional<Vec3> GetMonsterPostion(int eventID, int monsterID, bool isLocalPosition) const { return {}; }
	Vec3 GetGuidePosition(int GuideID) const override { return PositionOf({}); }

	void Shown() override { Me = this; }
	void Hidden() override {
		if (*Me == this) Me = nullptr;
	}
};
