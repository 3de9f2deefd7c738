#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"
#include "game/shop/offers/NoviceBenefit.h"

/// Offers one pack that would help now, or several to choose from.
class NoviceBenefitPushPanel : public Panel {
public:
	static inline Global<Ref<NoviceBenefitPushPanel>> Me;
	void Created() override { Me = this; }

	/// The action runs after a purchase.
	void Init(NoviceBenefit::Pack pack, std::function<void()> callback) { NotYet(); }
	void InitVIP(NoviceBenefit::Pack pack, std::function<void()> callback) { NotYet(); }
	void Init(const std::string &TitleDesc, const std::string &HintDesc, Records<NoviceBenefitShopInfo> packs,
	          std::function<void()> callback) {
		NotYet();
	}
};
