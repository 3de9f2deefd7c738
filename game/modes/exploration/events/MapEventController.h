#pragma once

#include "game/modes/exploration/OutMapUnitData.h"
#include "game/modes/exploration/map/Destination.h"

#include <memory>

namespace CSV {
class survive_instance_event;
}

namespace NewMap_2 {

class EventShow;

/// An event that stands on the map: something to work at, to pick up or to talk to, a monster, the map's boss. Its node
/// has "Image", "Num" (its name) and "Slider" (how far the work is).
class MapEventController : public Destination {
public:
	void Init(std::shared_ptr<OutMapUnitData> info);
	/// Anew when it has grown, or speaks another language.
	void ShowName();

	void Frame() override;

protected:
	void Use() override;
	/// Monsters begin by themselves.
	bool WaitsForHim() const override;

private:
	const CSV::survive_instance_event &Row() const;
	void InitFight();
	void FightEnd(int result);
	void Collect();
	void Choose();
	void OfferTask();
	void TellStory();
	void BeginWork();
	void Work();
	void WorkEnd();
	/// Shows what one use has brought.
	void Settle();

	std::shared_ptr<OutMapUnitData> unitData;
	Ref<EventShow> show;
	bool isWorking = false;
	float progress = 0;
};

} // namespace NewMap_2
