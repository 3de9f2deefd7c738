#pragma once

#include "game/modes/forever_equipment/pieces/PieceBag.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// Adds a star to a piece, for copies of it that have as many.
class ForeverEquipAddStarPanel : public Dialog<ForeverEquipAddStarPanel>, public GuideTarget {
public:
	void Init(const PieceBag::Piece &equip);
	Vec3 GetGuidePosition(int GuideID) const override { return PositionOf(node->Child("Ret")); }

	void Created() override;

private:
	void Compare(NodeRef icon, NodeRef lines, int star);
	void InitMaterial();
	void OnClickTrueBtn();
	void AddStar();

	PieceBag::Piece equipInfo;
};
