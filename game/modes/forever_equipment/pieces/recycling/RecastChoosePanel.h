#pragma once

#include "game/modes/forever_equipment/pieces/PieceGrowth.h"
#include "game/ui/dialogs/Dialog.h"

/// Lets the player choose what he recasts, or takes back to the first level.
class RecastChoosePanel : public Dialog<RecastChoosePanel> {
public:
	void Init(PieceGrowth::ForevrEquipEventType eventType);
	/// Whether there is anything to gain from that piece.
	static bool IsShow(PieceGrowth::ForevrEquipEventType eventType, const ForeverEquipInfo &piece);
};
