#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

namespace IslandsPlunder {

/// Tells which attribute hits which one harder.
class ElimimateRestraintPanel : public Dialog<ElimimateRestraintPanel>, public GuideTarget {
public:
	void Created() override;
	Vec3 GetGuidePosition(int GuideID) const override;
};

} // namespace IslandsPlunder
