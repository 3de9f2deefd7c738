#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// All that the exploration has brought so far.
class LostLandBagPanel : public Dialog<LostLandBagPanel>, public GuideTarget {
public:
	Vec3 GetGuidePosition(int GuideID) const override;
	void Created() override;
	void Frame() override;

private:
	int64_t shown = -1; ///< finds in all
};
