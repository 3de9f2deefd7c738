#pragma once

#include "game/app/NotYet.h"
#include "game/pets/lineups/PetOutings.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>

/// The line-up before a formation fight against the herd of an event, on an outing or on an expedition.
class OutMapSquarePanel : public Dialog<OutMapSquarePanel> {
public:
	using FightEnd = std::function<void(int result)>;

	/// The event is a row of survive_instance_event on an expedition, else one of instance_event_def. The callback, on
	/// expeditions only, gets 1 for a win, 2 for a defeat and 4 when it did not come to a fight.
	void Init(int EventID, ScenarioType type, FightEnd callback = nullptr) { NotYet(); }
};
