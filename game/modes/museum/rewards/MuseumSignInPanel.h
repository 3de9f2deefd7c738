#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// The gifts for coming to the museum: one a day, in their order.
class MuseumSignInPanel : public Dialog<MuseumSignInPanel> {
public:
	void Created() override;
	void FirstFrame() override { Run(ShowNext()); }

private:
	Task ShowNext();
	void InitReward();
	void OnClickItem(int id);
};

}
