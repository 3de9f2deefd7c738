#pragma once

#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/ui/dialogs/Dialog.h"

/// Shows which materials come back for pieces, before they lose their levels.
class ReductionHintPanel : public Dialog<ReductionHintPanel> {
public:
	void Init(Records<ForeverEquipInfo> foreverEquipInfos);
	void Created() override;

private:
	Records<ForeverEquipInfo> equipInfoList;
};
