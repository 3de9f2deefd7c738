#pragma once

#include "game/items/PropInfo.h"
#include "game/shop/mall/ShopView.h"

/// Tells what the event has given, or will give. Part of IslandAssassinMainPanel.
class ReceiveAndView : public ShopView {
public:
	void Created() override;
	/// Rewards of the level pass, taken or to come, and what the advanced pass adds to them.
	void Init(const Records<PropInfo> &normal, const Records<PropInfo> &advance, bool isView);
	/// Rewards to which nothing is added.
	void Init_2(const Records<PropInfo> &normal);
	/// Prizes of the turntable. `again` draws as many more as the player asks for.
	void InitReward(const Records<PropInfo> &prizes, std::function<void(int)> again);

private:
	void Begin(bool isView);
	bool isPreview = false; ///< of what is to come
};
