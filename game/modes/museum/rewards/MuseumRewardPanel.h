#pragma once

#include "game/modes/museum/rewards/MuseumRewards.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// The steps of the collection value with their rewards.
class MuseumRewardPanel : public Dialog<MuseumRewardPanel> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	void InitList();
	void ShowButtons();
	void OnClickReward(MuseumRewards::Set set, int id);
	void OnClickOneKeyReceive();
	void Received(const Records<PropInfo> &got);
	void OfferCollectionCard();
	void ShowPrice();
	/// Of the card, which costs less for who has a month card.
	static int CardGoods();
};

}
