#pragma once

#include "game/modes/festivals/luck/BuffCards.h"
#include "game/ui/dialogs/Dialog.h"

/// Lists the buffs that the player has, or all that there are.
class DailyBuffShowPanel : public Dialog<DailyBuffShowPanel, BuffCards> {
public:
	enum class ShowEnum { All, Get };

	void Created() override;
	void Init(ShowEnum view);

private:
	ShowEnum showEnum = ShowEnum::Get;
};
