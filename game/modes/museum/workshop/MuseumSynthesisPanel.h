#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// The museum's workshop: everything that can be made for it.
class MuseumSynthesisPanel : public Dialog<MuseumSynthesisPanel> {
public:
	void Created() override;
};

}
