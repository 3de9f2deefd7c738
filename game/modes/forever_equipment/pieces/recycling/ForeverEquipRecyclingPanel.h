#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// The two ways of recycling lasting gear.
class ForeverEquipRecyclingPanel : public Dialog<ForeverEquipRecyclingPanel>, public GuideTarget {
public:
	Vec3 GetGuidePosition(int GuideID) const override { return PositionOf(node->Child("Ret")); }

	void Created() override;
};
