#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// What the suit has found, until the player takes it.
class ArmorMiningBagPanel : public Dialog<ArmorMiningBagPanel>, public GuideTarget {
public:
	Vec3 GetGuidePosition(int GuideID) const override { return PositionOf(node->Child("True")); }

	void Created() override;
	void Frame() override;

private:
	int64_t shown = -1; ///< how many things
};
