#pragma once

#include "game/modes/forever_equipment/pieces/PieceGrowth.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// Raises a piece by a level, and at the last one of a grade to the next grade, which uses up other pieces.
class ForeverEquipLvUpPanel : public Dialog<ForeverEquipLvUpPanel>, public GuideTarget {
public:
	void Init(const PieceBag::Piece &equip);
	/// Takes what the player has chosen to use up.
	void SetUsed(PieceGrowth::Kind kind, PieceGrowth::Choice choice);
	Vec3 GetGuidePosition(int GuideID) const override { return PositionOf(node->Child("Ret")); }

	void Created() override;

private:
	void ResetInfo();
	void InitEquipAttrib();
	void InitMaterial();
	void AddPieces(PieceGrowth::Kind kind);
	void OnClickUse(PieceGrowth::Kind kind);
	void OnClickTrueBtn();
	void Grow();

	PieceBag::Piece equipInfo;
	PieceGrowth::Choice used[2]; ///< pieces of the same kind, and any
};
