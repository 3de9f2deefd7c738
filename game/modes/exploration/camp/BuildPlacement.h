#pragma once

#include "engine/scene/Node.h"
#include "game/modes/exploration/OutMapBuildData.h"

#include <memory>

namespace NewMap_2 {

/// Puts buildings on the map: a model follows the finger until the player confirms its place. It belongs to the map's
/// screen, beside NewSceneMapPanel.
class BuildPlacement : public Component {
public:
	static Global<Ref<BuildPlacement>> Me;
	void Created() override { Me = this; }

	/// Another plan takes the place of one that was not put up.
	void PlaceBuild(int BuildID);
	/// One that was built earlier.
	void PlaceBuild(std::shared_ptr<OutMapBuildData> data);
	void ClosePlaceBuildMode();
	bool IsPlaceBuild = false;
	/// Brings the model to the box below a place of the map.
	void DragMoveBuild(Vec2 place);

	/// In which a tap on a building takes it down.
	void SwitchRecoveryMode();
	void CloseRecoveryMode() { IsRecoveryMode = false; }
	bool IsRecoveryMode = false;

private:
	static NodeRef AddModel(int BuildID, Coordinate box);
	bool IsBlocked() const;
	void Put(Coordinate box);
	void OnClickTruePlace();

	NodeRef PlaceBuildObj;
	OutMapBuildData plan; ///< what is being placed, at its present box
};

} // namespace NewMap_2
