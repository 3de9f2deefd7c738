#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// Asks whether the player wants to leave for the Lost Land.
class GoToLostLandPanel : public Panel, public GuideTarget {
public:
	Vec3 GetGuidePosition(int GuideID) const override { return PositionOf(node->Child("True")); }
	void Created() override;

private:
	void OnClickBtn();
	void OnClickRet();
};
