#pragma once

#include "engine/scene/Node.h"
#include "game/modes/expedition/Coordinate.h"

#include <memory>
#include <vector>

class MapWidgetNature;

/// A widget of the hex map: one thing (a row of part_respond_event_def), or a group of them that share a picture (a row
/// of part_respond_event_multiple). The player has to stand beside it; from further away a tap sends him there.
class ComponentController : public Component {
public:
	enum Kind { Single = 1, Group = 2 };
	void Init(Kind WidgetType, int WidgetID);
	/// The player has reached a box: beside the widget to which he was sent he stops.
	void PlayerMoveListener(Coordinate box);

	void Frame() override;

private:
	Coordinate GetInteractivePosition() const;
	void OnClickItem();
	static void ShowFunction(int WidgetID);
	void ShowIcon(int picture);
	void Renew(MapWidgetNature &widget, bool isPicture);

	Kind WidgetType = Single;
	int WidgetID = 0;
	std::shared_ptr<MapWidgetNature> WidgetNature;         ///< of a single one
	std::vector<std::shared_ptr<MapWidgetNature>> members; ///< of a group
	int shownPicture = 0;
};
