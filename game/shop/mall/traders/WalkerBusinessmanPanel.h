#pragma once

#include "game/shop/mall/traders/MerchantView.h"
#include "game/ui/dialogs/Dialog.h"

class MapWidgetNature;

/// A travelling merchant, who stands in a scene.
class WalkerBusinessmanPanel : public Dialog<WalkerBusinessmanPanel, MerchantView> {
public:
	using MerchantView::Init;
	void Init(MapWidgetNature &place);
};
