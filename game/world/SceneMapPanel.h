#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The map of a scene.
class SceneMapPanel : public Panel {
public:
	static inline Global<Ref<SceneMapPanel>> Me;
	void Created() override;

	/// What stands on the map now, and its widgets anew.
	void SetWidgetIDList() {}
	void InitWidgetList() {}
	/// Their names in the language that was chosen just now.
	void ResetWidgetName() {}
};
