#pragma once

#include "engine/scene/Node.h"
#include "game/modes/exploration/OutMapUnitData.h"

#include <memory>

namespace CSV {
class survive_instance_event;
}

namespace NewMap_2 {

/// Shows the unit of an event while it can be used, and hides or removes it once it is used up. Lets the map's boss
/// grow.
class EventShow : public Component {
public:
	void OnStart(std::shared_ptr<OutMapUnitData> info);
	/// Whoever owns the unit calls it in each frame, and after he has used the event.
	void OnUpdate();

private:
	bool ComponentIsShow() const;
	void Appear(bool isThere);
	void UsedUp();
	void ShowBillboard(bool on);
	void Grow();
	Task CameraMoveToBoss();

	std::shared_ptr<OutMapUnitData> unitData;
	const CSV::survive_instance_event *survive_Instance_Event = nullptr;
	bool lastFrameIsDisplay = true;
};

} // namespace NewMap_2
