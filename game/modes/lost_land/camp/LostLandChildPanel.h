#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// The camp of the map that is explored: skills, fights, the stall and the searching tasks, a page for each.
class LostLandChildPanel : public Dialog<LostLandChildPanel>, public GuideTarget {
public:
	Vec3 GetGuidePosition(int GuideID) const override;
	void Created() override;
	void Frame() override;

private:
	void OnClickTagItem(int page);
};
