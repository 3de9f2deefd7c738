#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

/// Hands out the rewards of daily and weekly tasks: once, several times over after an advert, or three times for those
/// who hold a month card.
class RewardoubledPanel : public Dialog<RewardoubledPanel> {
public:
	/// How many times over the player took them.
	using Callback = std::function<void(int multiple)>;

	/// The type is 1 for daily tasks, 2 for weekly ones; `multiple` is what an advert gives.
	void Init(int type, Records<PropInfo> props, int multiple, Callback callback);

	void Created() override;
	void Frame() override { ShowBtn(); } // a month card can come or run out

private:
	void InitRewards();
	void ShowBtn();
	void GetReward(int times);
	void OnClickAd();
	void OnClickMonthCard();

	int Type = 1, multiple = 2;
	Records<PropInfo> Rewards;
	Callback callback;
};
