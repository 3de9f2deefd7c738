#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// Asks whether the hero shall leave a scene for the world map. A scene that can be played again begins anew when he
/// leaves it with all its tasks done.
class ExitPanel : public Dialog<ExitPanel>, public GuideTarget {
public:
	void Init(int SceneID);
	Vec3 GetGuidePosition(int) const override { return PositionOf(At("True")); }
	void Created() override;

private:
	void OnClickBtn();
	void OnClickRet();

	int scene = 0;
};
