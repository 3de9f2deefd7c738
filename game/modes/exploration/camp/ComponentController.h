#pragma once

#include "game/modes/exploration/map/Destination.h"

#include <memory>
#include <utility>

class MapWidgetNature;
namespace CSV {
class part_respond_event_def;
}

namespace NewMap_2 {

/// A widget of the map: a row of part_respond_event_def. Its node has "Icon", "Info/Name" and "Info/TaskState". Once it
/// is used up it is gone; on the lava map most come back after a while.
class ComponentController : public Destination {
public:
	void Init(int WidgetID);

	void Frame() override;

protected:
	void Use() override;

private:
	void ShowIcon(int picture, bool isDone);
	void UpdateImage();
	void UpdateStaskState();
	void Renew();
	Task Pulse();

	std::shared_ptr<MapWidgetNature> WidgetNature;
	const CSV::part_respond_event_def *part_Respond_Event_Def = nullptr;
	std::pair<int, bool> shown; ///< the picture, and whether as when it is done
	bool isFirst = true;
};

} // namespace NewMap_2
