#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// What the exhibits that the player has borrowed have brought him by now.
class MuseumSpoilsRewardPanel : public Dialog<MuseumSpoilsRewardPanel> {
public:
	void Created() override;
	void Frame() override { UpdateCount(); }
	/// Takes it.
	void OnCliseAccelerated();

private:
	void UpdateCount();
	void OnClickHelp();

	int shown = -1; ///< payments whose goods are listed
};

}
