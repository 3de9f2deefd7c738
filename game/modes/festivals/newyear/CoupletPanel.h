#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace SpringFestival {

/// The couplet beside the door, on which the player pastes words that he has found.
class CoupletPanel : public Dialog<CoupletPanel> {
public:
	void Created() override;

private:
	void Init();
};

} // namespace SpringFestival
