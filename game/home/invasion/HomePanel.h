#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// The home as a map screen.
class HomePanel : public Panel {
public:
	static inline Global<Ref<HomePanel>> Me;
	bool IsClick = false; ///< the finger has not moved since it went down
	void SetIsMoveMap(bool info) { NotYet(); }
	bool IsOpenRoundModule = false; ///< a round-based fight goes on there

	/// What stands on the map now, and its widgets anew.
	void SetWidgetIDList() { NotYet(); }
	void InitWidgetList() { NotYet(); }
	/// Puts down what is being placed.
	void CancelPlace() { NotYet(); }
	void InitDefendBuildList() { NotYet(); }
	/// Leaves the view of an invasion.
	void CloseInvasion() { NotYet(); }
};
