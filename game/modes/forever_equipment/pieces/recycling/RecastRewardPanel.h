#pragma once

#include "game/items/PropInfo.h"
#include "game/modes/forever_equipment/pieces/PieceGrowth.h"
#include "game/ui/dialogs/Dialog.h"

/// Recycles the pieces, and shows what came of them.
class RecastRewardPanel : public Dialog<RecastRewardPanel> {
public:
	void Init(Records<ForeverEquipInfo> foreverEquipInfos, PieceGrowth::ForevrEquipEventType type);
	void Created() override;

	/// Two lists: what the player gets, and the pieces that stay.
	static void ShowGains(Node &panel, const Records<PropInfo> &gains, const Records<ForeverEquipInfo> &staying);
};
