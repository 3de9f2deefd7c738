#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

namespace VolcanicIsland {

/// The grape plot of the volcanic island: sowing, and waiting for an hour or less. A plant that is ripe is harvested as
/// soon as the screen sees it. The first visit is a tutorial, in which all is free and nothing comes of it.
class VolcanicIsland_ViticulturePanel : public Dialog<VolcanicIsland_ViticulturePanel>, public GuideTarget {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	Vec3 GetGuidePosition(int guideID) const override;

	/// Its tutorial is over. When it was skipped, the screen closes too.
	static void FinishGuide(bool isPass);

private:
	void Init(bool isStartCall);
	void ShowSowing();
	void ShowGrowing(bool isStartCall);

	void OnClickPlant();
	void Sow();
	void OnClickFertilizerAccelerate();
	void OnClickDiamondAccelerate();
	void OnClickADAccelerate();

	bool guide = false;    ///< this visit is the tutorial
	bool isPaying = false; ///< for an immediate harvest: it waits for the answer
};

} // namespace VolcanicIsland
