#pragma once

#include "engine/scene/Node.h"
#include "game/app/NotYet.h"
#include "game/modes/exploration/OutMapBuildData.h"

#include <memory>

namespace NewMap_2 {

/// Puts buildings on the map: a model follows the finger until the player confirms its place. It belongs to the map's
/// screen, beside NewSceneMapPanel.
class BuildPlacement : public Component {
public:
	static inline Global<Ref<BuildPlacement>> Me;
	void Created() override { Me = this; }

	void PlaceBuild(int BuildID) { NotYet(); }
	/// One that was built earlier.
	void PlaceBuild(std::shared_ptr<OutMapBuildData> data) { NotYet(); }
	void ClosePlaceBuildMode() { NotYet(); }
	bool IsPlaceBuild = false;

	/// In which a tap on a building takes it down.
	void SwitchRecoveryMode() { NotYet(); }
	void CloseRecoveryMode() { IsRecoveryMode = false; }
	bool IsRecoveryMode = false;
};

} // namespace NewMap_2
