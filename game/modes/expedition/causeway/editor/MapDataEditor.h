#pragma once

#include "engine/ui/Panel.h"
#include "game/modes/expedition/Coordinate.h"

#include <string>
#include <vector>

/// The editor of the hex map, on the picture of the map. An author paints boxes that nobody can enter, places scenery
/// and events, removes them with the second button of the mouse, and writes the map's file.
class MapDataEditor : public Panel {
public:
	void Created() override;
	void Frame() override;

	/// A piece of scenery that is a layout of its own, "MapSundries/NAME"; none when there is none.
	static NodeRef MakeSundries(const std::string &name, NodeRef parent);

private:
	enum Kind { Scenery = 1, Events = 2 };
	enum Model { Occupies = 1, LeavesFree = 2 };

	void InitObjectsList();
	void AddPlaceItem(const std::string &name, const Sprite *picture, std::string caption);
	void OnClickObjType(NodeRef obj);
	void Toggle(std::vector<int> &filter, const NodeRef &obj);
	void OnClickModelBtn();
	void OnSave();

	void Place();
	void PlaceObject(Coordinate box, const Sprite *picture, const char *kind);
	void DeleteMapSundries(NodeRef item);
	/// Blocks or frees a box, if it lies on the map.
	void SetObstacle(Coordinate box, bool isBlocked);
	void SetOccupied(int barrier, Coordinate box, bool isBlocked);
	std::vector<std::string> &Obstacles() const;

	NodeRef screen, objects;
	bool IsStartPlace = false; ///< the button is held after a press on the map
	std::string PlaceName = "1";
	int ModelID = Occupies, PlaceObJType = Scenery;
	std::vector<int> ShowStyles, ShowTypes;
};
