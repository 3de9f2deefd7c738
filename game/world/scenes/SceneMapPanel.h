#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

#include <functional>

/// The map of a scene.
class SceneMapPanel : public Panel {
public:
	static inline Global<Ref<SceneMapPanel>> Me;
	void Created() override;
	void FirstFrame() override;
	void SetIsMoveMap(bool info) { NotYet(); }

	/// What stands on the map now, and its widgets anew.
	void SetWidgetIDList() { NotYet(); }
	void InitWidgetList() { NotYet(); }
	/// Where a widget stands, and a herd of an event; the latter also within the map's picture.
	Vec3 GetWightPostion(int ID) const { return node->WorldPos(); }
	Vec3 GetMonsterPostion(int eventID, int monsterID, bool isLocalPosition) const {
		return isLocalPosition ? Vec3() : node->WorldPos();
	}
	/// Its tasks as they are now; and that the scene is passed.
	void InitTaskData() { NotYet(); }
	void ShowPassUI() { NotYet(); }
	/// Uses an item to catch something here. Tells whether that was possible.
	void UseSpecialProp(int type, int id, std::function<void(bool)> callback);
	/// Their names in the language that was chosen just now.
	void ResetWidgetName() { NotYet(); }
	/// Whether the tasks of the scene are listed at its edge.
	void SetTaskDataTransIsShow(bool IsShow) { NotYet(); }
};
