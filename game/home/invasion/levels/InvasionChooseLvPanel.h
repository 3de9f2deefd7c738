#pragma once

#include "game/home/invasion/InvasionDialog.h"
#include "game/ui/GuideTarget.h"

/// Lets the player change the level while he waits on the map for the next invasion. It closes when the wait is over.
class InvasionChooseLvPanel : public InvasionDialog<InvasionChooseLvPanel>, public GuideTarget {
public:
	Vec3 GetGuidePosition(int GuideID) const override;
	/// Makes it the level that comes next, and says so.
	static void SwitchTo(int Lv);

	void Created() override;
	void FirstFrame() override { InitLvList(); }
	void Frame() override;

private:
	void InitLvList();
	void ShowLevels();
	void InitLvInfo();

	bool showsFestive = false;
};
