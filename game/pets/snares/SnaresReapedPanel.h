#pragma once

#include "game/app/NotYet.h"
#include "game/ui/dialogs/Dialog.h"

/// What a snare has caught.
class SnaresReapedPanel : public Dialog<SnaresReapedPanel> {
public:
	void Init(int trap_id) { NotYet(); }
};
