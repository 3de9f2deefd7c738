#pragma once

#include "game/app/NotYet.h"
#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

/// Offers items for watching an advert.
class AdDropPanel : public Dialog<AdDropPanel> {
public:
	void Init(Records<PropInfo> items, std::string title, std::string desc, std::function<void()> callback) {
		NotYet();
	}
};
