#pragma once

#include "game/shop/adverts/AdvertisementType.h"
#include "game/ui/dialogs/Dialog.h"

/// Asks whether to watch an advert, waits for it, and shows what it gave. The world stands still meanwhile. What the
/// advert is for stands in `AdvertisementInfo`.
class AdvertisementHintPanel : public Dialog<AdvertisementHintPanel> {
public:
	static void Ask(AdvertisementType type);

	/// These two do nothing unless the panel waits for an advert. That one was closed, or there is none in this store:
	static void AdClose();
	/// It will not come, for the reason in this text.
	static void UpdateRequestUI(int reason);
	/// One that was watched after all, though the player has given up waiting for the answer: it pays like any other.
	static void WatchedLate();
	/// It was watched. False when none was being waited for, as after a second answer: nothing is given then.
	bool InitRewardHintUI();

	void Created() override;
	void Frame() override;

private:
	enum View { Question = 1, Waiting, Reward, Repaired };
	void Show(View next);
	void OnClickViewAds();
	void OnClickShare();
	void OnClose();

	View view = Question;
	bool IsError = false, isLate = false;
	double WaitST = 0; ///< real seconds
};
