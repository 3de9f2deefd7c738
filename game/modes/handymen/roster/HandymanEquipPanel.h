#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct Handyman;

/// All pieces that fit a helper, the best first: those in the bag and those that he and others wear.
class HandymanEquipPanel : public Dialog<HandymanEquipPanel, ShopView> {
public:
	/// A tap shows the piece in that way; as a choice it is for that slot.
	void Init(std::shared_ptr<Handyman> handyman, int index, int IntoType);

	void Created() override;
};
