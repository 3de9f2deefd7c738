#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The home from inside, with all that one can do there.
class HomeFunctionPanel : public Panel {
public:
	static inline Global<Ref<HomeFunctionPanel>> Me;

	/// Shows the home in the present season.
	void SetHomeMap() {}
	/// Where a building of that type stands.
	Vec3 GetBuildPostion(int type) const { return node->WorldPos(); }
	/// Looks again whether something can be done with the artifacts.
	void SetArtifactRedPoint() {}
	/// The red dot of the tombstone, while boxes of dead heroes wait there.
	void ShowDeadTombstone(bool show) {}
};
