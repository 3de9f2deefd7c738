#pragma once

#include "engine/ui/Panel.h"

/// Base of the screens with offers of the game service: RecommendPanel, FixedRecommendPanel and LoginRecommendPanel.
class OfferPanel : public Panel {
public:
	bool isAutoShow = false; ///< it opened by itself
};
