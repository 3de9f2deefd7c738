#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

/// Offers to tell how an achievement is reached, for an advert.
class TaskAdPanel : public Dialog<TaskAdPanel> {
public:
	void Init(int TaskID) { NotYet(); }
};
