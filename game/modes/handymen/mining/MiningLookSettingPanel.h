#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// How much oil the suit gets for a survey.
class MiningLookSettingPanel : public Dialog<MiningLookSettingPanel>, public GuideTarget {
public:
	Vec3 GetGuidePosition(int GuideID) const override { return PositionOf(node->Child("Ret")); }

	void Created() override;
};
