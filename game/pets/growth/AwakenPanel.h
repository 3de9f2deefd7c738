#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

/// Awakens pets.
class AwakenPanel : public Dialog<AwakenPanel> {
public:
	/// Whether one of them can be awakened now.
	void Init(bool redPoint) { NotYet(); }
};
