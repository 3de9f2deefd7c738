#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

/// The way into the two strengthen rooms of a building on the world map.
class IntoStrengthenPanel : public Dialog<IntoStrengthenPanel> {
public:
	void Init(int BuildID) { NotYet(); }
};
