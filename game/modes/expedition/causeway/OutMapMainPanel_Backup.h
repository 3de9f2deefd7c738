#pragma once

#include "game/modes/expedition/MapHud.h"
#include "game/ui/dialogs/Dialog.h"

/// What lies over the hex map. His tasks are those of the island.
class OutMapMainPanel_Backup : public Dialog<OutMapMainPanel_Backup, MapHud> {
public:
	void Created() override;

private:
	void ShowTaskList();
	void ShowPets() override;
};
