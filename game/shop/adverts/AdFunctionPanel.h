#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"
#include "game/shop/adverts/AdvertisementType.h"

#include <functional>

/// Offers more of something that has run out: for an advert, a share or diamonds. Closing it lets time go on.
class AdFunctionPanel : public Panel {
public:
	static inline Global<Ref<AdFunctionPanel>> Me;
	void Created() override { Me = this; }

	void Init(AdvertisementType type, std::function<void()> callback = nullptr,
	          std::function<void()> closeCallback = nullptr) {
		NotYet();
	}
};
