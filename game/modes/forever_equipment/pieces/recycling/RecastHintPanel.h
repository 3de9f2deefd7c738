#pragma once

#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/ui/dialogs/Dialog.h"

/// Asks before pieces are recast. What comes of them is up to chance, so nothing is shown.
class RecastHintPanel : public Dialog<RecastHintPanel> {
public:
	void Init(Records<ForeverEquipInfo> equipList);
	void Created() override;

private:
	Records<ForeverEquipInfo> RecastList;
};
