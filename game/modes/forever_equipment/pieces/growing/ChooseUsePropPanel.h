#pragma once

#include "game/modes/forever_equipment/pieces/PieceGrowth.h"
#include "game/ui/dialogs/Dialog.h"

/// Lets the player choose the pieces that a new grade uses up.
class ChooseUsePropPanel : public Dialog<ChooseUsePropPanel> {
public:
	/// `now` is chosen already; what another choice of the same step holds is not offered.
	void Init(const ForeverEquipInfo &piece, const std::string &title, PieceGrowth::Kind kind,
	          const PieceGrowth::Choice &now, const PieceGrowth::Choice &reserved);
};
