#pragma once

#include "engine/ui/Panel.h"
#include "game/modes/remademap/map/MapBuild.h"

#include <memory>

namespace RemakeMap {

/// Puts up a chosen building: its model follows the finger until the place is settled.
class PlaceBuild : public Panel {
public:
	std::function<void(std::shared_ptr<MapBuild>)> PlaceCallback;
	NodeRef modelItem, modelParent; ///< the template, and where its copy goes

	void OnSeletedBuild(std::shared_ptr<MapBuild> build) { mapBuild = std::move(build); }
	void CreateBuildModel(const MapBuild &build);
	bool CheckBuildPosition() const { return true; }
	void Place();
	void Remove();

private:
	std::shared_ptr<MapBuild> mapBuild;
	NodeRef buildModel;
};

/// What the player does with something on the map, until it is done.
class RemakePlayerManager : public Component {
public:
	enum class PlayerBehaviorType : int { None, Felling };
	std::function<void(NodeRef)> BehaviorEndCallback;

	void ToDo(PlayerBehaviorType type, NodeRef what);
	void BehaviorEnd();

private:
	PlayerBehaviorType currentBehaviorType = PlayerBehaviorType::None;
	NodeRef target;
};

} // namespace RemakeMap
