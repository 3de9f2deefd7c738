#pragma once

#include "game/items/PropInfo.h"
#include "game/save/Records.h"
#include "game/ui/dialogs/Dialog.h"

/// On the title: gives every saved game what the login has brought in amends, once, and says so.
class CompensationHintPanel : public Dialog<CompensationHintPanel> {
public:
	void FirstFrame() override;

private:
	static void GrantToAllGames(const Records<PropInfo> &items);
};
