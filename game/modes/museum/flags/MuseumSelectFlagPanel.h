#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// The place for choosing which flag flies. All of them fly, so it has nothing to offer, and no button leads here.
class MuseumSelectFlagPanel : public Dialog<MuseumSelectFlagPanel> {
public:
	void Created() override;
};

}
