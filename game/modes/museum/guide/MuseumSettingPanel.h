#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// Frees the museum from the present game, so that another one can have it.
class MuseumSettingPanel : public Dialog<MuseumSettingPanel> {
public:
	void Created() override;

private:
	void OnClickUnbindButton();
};

}
