#pragma once

#include "game/modes/expedition/causeway/HexMapFile.h"
#include "game/modes/expedition/causeway/HexagonMap.h"
#include "game/world/OpenMap.h"

class RoleController;
namespace CSV {
class part_respond_event_def;
class part_respond_event_multiple;
} // namespace CSV

/// The hex map: a picture under a grid of hexagons, on which the player's unit walks from box to box. Scenery, events
/// and widgets stand on it, as the map file and the tables say. For authors it can be opened with an editor instead.
class NewSceneMapPanel_Backup : public Dialog<NewSceneMapPanel_Backup, OpenMap> {
public:
	bool IsOpenEditor = false;
	int MapID = 1000; ///< in the editor; else it is the map of the visit
	FIELDS(IsOpenEditor, MapID)

	Ref<RoleController> Player() const { return player; }
	/// The box on which he stands, or that is nearest.
	Coordinate GetPlayerBox() const;
	/// What the player was last sent to: the node of a widget or an event.
	NodeRef TargetObj;
	/// Somebody works: all events stand still.
	Signal<> WorkBegins;

	/// Marks the player's way in the place of the grid.
	void ShowWay(const HexagonMap::Path &way);

	void Created() override;
	void Hidden() override;
	std::optional<Vec3> GetWightPostion(int ID) const override;

	HexMapFile file;

private:
	void InitGrid();
	void InitSundriesList();
	void InitEventUnit();
	void InitComponentUnit();
	NodeRef AddObject(std::string_view itemTemplate, Coordinate box);
	template<class Row> NodeRef AddComponent(const Row &row);
	void InitComponentFuction(const NodeRef &item, const CSV::part_respond_event_multiple &row);
	void SortObjects();

	Ref<RoleController> player;
};
