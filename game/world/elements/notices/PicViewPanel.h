#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Shows a picture from close up, perhaps with a story below it.
class PicViewPanel : public Dialog<PicViewPanel> {
public:
	/// `size` enlarges the picture; a `plotID` of 0 tells nothing.
	void Init(int resID, int plotID, float size);

	void Created() override;
};
