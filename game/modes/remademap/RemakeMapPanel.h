#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace RemakeMap {

/// The other island, seen from above. There is nothing to do on it yet but to go home again.
class RemakeMapPanel : public Dialog<RemakeMapPanel> {
public:
	void Created() override;
	static void GoHome();
};

} // namespace RemakeMap
