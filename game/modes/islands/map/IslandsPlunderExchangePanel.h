#pragma once

#include "game/modes/worldboss/PointsStoreView.h"
#include "game/ui/dialogs/Dialog.h"

namespace IslandsPlunder {

/// The islands' shop: on one page their produce turns into coins, on the other these buy something.
class IslandsPlunderExchangePanel : public Dialog<IslandsPlunderExchangePanel, PointsStoreView> {
public:
	void Created() override;

private:
	void OnClickTag(int tag);
};

} // namespace IslandsPlunder
