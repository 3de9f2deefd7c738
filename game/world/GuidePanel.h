#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The tutorial, there while one of its steps is shown: a hand points at what to press.
class GuidePanel : public Panel {
public:
	static inline Global<Ref<GuidePanel>> Me;
	/// Where the hand has to point to reach a widget; far off the screen when there is none.
	static Vec3 PositionOf(NodeRef widget) { return widget ? widget->WorldPos() : Vec3(-20000, -1000, 0); }

	bool IsMove = false; ///< the hand is on its way
	/// Whether the hand points there. The tutorial then goes on to its next step.
	bool IsClickPosition(Vec3 position) { return false; }

	/// Go on with the part of the tutorial that was interrupted: the first one, that of the home, or of the Lost Land.
	void InitStartGuideID() {}
	void InitHomeGuideID() {}
	void InitLostLandGuideID() {}
};
