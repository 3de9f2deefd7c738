#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// How one fight of a raid went, and its stars. A tap anywhere goes on to the next.
class MuseumSettlePanel : public Dialog<MuseumSettlePanel> {
public:
	void Init(bool isWon, int stars);
	void Created() override;
	void OnClose();
};

}
