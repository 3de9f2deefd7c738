#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

/// The artifacts that the player owns.
class ArtifactPanel : public Dialog<ArtifactPanel> {
public:
	void Init() { NotYet(); }
};
