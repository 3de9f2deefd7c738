#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace RemakeMap {

/// The other island, seen from above. There is nothing to do on it yet but to go home again.
class RemakeMapPanel : public Dialog<RemakeMapPanel> {
public:
	void Created() override;
	void Frame() override;
	static void GoHome();

private:
	Vec2 window; ///< the size of the canvas for which the map is shown
};

} // namespace RemakeMap
