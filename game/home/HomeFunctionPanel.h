#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// The home from inside, with all that one can do there.
class HomeFunctionPanel : public Panel {
public:
	static inline Global<Ref<HomeFunctionPanel>> Me;
	bool IsClick = false; ///< the finger has not moved since it went down
	void SetIsMoveMap(bool info) { NotYet(); }

	/// Shows the home in the present season.
	void SetHomeMap() { NotYet(); }
	void InitBuildList() { NotYet(); }
	void UpdateEggImage() { NotYet(); }
	bool InitPVPRank() { return NotYet(false); }
	/// Where a building of that type stands.
	Vec3 GetBuildPostion(int type) const { return node->WorldPos(); }
	/// Looks again whether something can be done with the artifacts.
	void SetArtifactRedPoint() { NotYet(); }
	/// The red dot of the tombstone, while boxes of dead heroes wait there.
	void ShowDeadTombstone(bool show) { NotYet(); }
};
