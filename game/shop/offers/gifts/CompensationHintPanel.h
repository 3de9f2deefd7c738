#pragma once

#include "game/save/Records.h"
#include "game/ui/dialogs/Dialog.h"

struct reissueMsg;

/// On the title: gives every saved game what the login has brought in amends, once, and says so.
class CompensationHintPanel : public Dialog<CompensationHintPanel> {
public:
	void FirstFrame() override;

private:
	/// False when one could not be saved.
	static bool GrantToAllGames(const Records<reissueMsg> &messages);
};
