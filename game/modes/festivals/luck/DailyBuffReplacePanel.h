#pragma once

#include "game/modes/festivals/luck/BuffCards.h"
#include "game/ui/dialogs/Dialog.h"

/// Lets a new buff take the place of one that is held, when there is no room for more.
class DailyBuffReplacePanel : public Dialog<DailyBuffReplacePanel, BuffCards> {
public:
	void Created() override;
	void Init(int buffID);

private:
	void OnClickReplace();

	int buffID = -1, replaceIndex = -1;
};
