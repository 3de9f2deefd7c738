#pragma once

#include "game/modes/expedition/LakeData.h"
#include "game/modes/exploration/AStarFindPath.h"
#include "game/modes/exploration/OutMapData.h"
#include "game/world/OpenMap.h"

#include <map>
#include <memory>
#include <optional>
#include <set>

namespace CSV {
class survive_instance_def;
}

namespace NewMap_2 {

/// An exploration map: a picture under a grid of boxes, on which the hero walks, hunts and builds. What stands there is
/// in the rows of map_data.
class NewSceneMapPanel : public Dialog<NewSceneMapPanel, OpenMap> {
public:
	/// `isEnterMap` is false when a save is continued.
	void Init(int mapID, bool isEnterMap);

	int MapID = 0;
	std::shared_ptr<OutMapData> outMapData;
	const CSV::survive_instance_def *survive_Instance_Def = nullptr;
	std::optional<LakeData> lakeData;
	std::vector<int> BossEventIDList; ///< the stages of the map's boss, as events

	std::set<Coordinate> SafeZoneList;
	std::map<Coordinate, int> SpecialBoxDic;    ///< rows of map_special_box_def
	std::set<Coordinate> UnitObstaclesNodeList; ///< where a widget, an event or a building of the map has its place

	/// The hero at his box or, after a revival, beside the nearest tent or where he came in.
	void InitPlayer(bool isRelive);
	Coordinate GetPlayerBox() const;
	/// "Map/Objects", in whose units all places on the map are measured.
	NodeRef Objects() const { return At("Map/Objects"); }
	/// A shown copy of a template in "Map/Objects", in the middle of a box.
	NodeRef AddObject(std::string_view itemTemplate, Coordinate box);

	/// What stands lower on the map is drawn over what stands behind it. Whoever moves something calls this.
	void SetTransSiblingIndex() { isSorted = false; }
	/// Brings a place of the map into the middle of the screen.
	void CameraMoveToPosition(Vec2 position, float NeedTime);

	/// Marks boxes, such as the hero's way; in red where something stands, if asked for.
	void ShowGrid(const Coordinates &boxes, bool marksObstacles = false);
	void ShowGrid(); ///< all of them
	void ClearGrid();

	void Created() override;
	void LateFrame() override;
	std::optional<Vec3> GetWightPostion(int ID) const override;

private:
	void ShowPlayer();
	void ShowFog();
	void TellStory();
	void Sort();
	NodeRef GridItem(Coordinate box);

	std::map<Coordinate, NodeRef> gridDic;
	bool isSorted = true;
};

} // namespace NewMap_2
