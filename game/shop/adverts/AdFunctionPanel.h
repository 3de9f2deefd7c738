#pragma once

#include "engine/scene/Hold.h"
#include "game/shop/adverts/AdvertisementType.h"
#include "game/shop/adverts/AidUses.h"
#include "game/ui/dialogs/Dialog.h"

struct Sprite;

/// Offers a help when something has run out: for a pack, diamonds, an advert or a share. What the help is meant for
/// stands in `AdvertisementInfo`.
class AdFunctionPanel : public Dialog<AdFunctionPanel> {
public:
	/// `callback` runs after each help that was given; `closeCallback` when the player leaves without any.
	void Init(AdvertisementType type, std::function<void()> callback = nullptr,
	          std::function<void()> closeCallback = nullptr);
	/// Game time stands still until the player has decided.
	void HoldTime() { pause.Begin(); }
	/// Says this text in place of the row's own; {0} is how much the help gives.
	void Say(int text);
	/// A way has given the help. The panel stays while a wait that it shortened is not over.
	void Close();
	/// The player leaves.
	void OnClose();
	/// Leaves, and says why, if this help would shorten a wait that has ended while the player thought about it.
	bool LeaveIfLate(AdvertisementType help);
	/// A share has ended. It may have been for another help than this one.
	void ShareFinishCallBack(AdvertisementType shared);

	void Created() override;
	void Frame() override;

private:
	void InitAccess();
	void FitFrame();
	NodeRef AddEntry(std::string name, const Sprite *icon, std::string desc, std::function<void()> go);
	void AddWay(AccessType way, std::string name, const Sprite *icon, std::string desc, void (AdFunctionPanel::*go)());
	void AddPack();
	/// Says so when the way is used up for today.
	bool IsLeft(AccessType way) const;
	bool IsLate() const;
	void Leave();
	void OnClickDiamondNum();
	void OnClickAd();
	void OnClickShareBtn();

	AdvertisementType advertisementType = AdvertisementType::无;
	const CSV::aid_continue_def *aid = nullptr;
	bool isHurry = false; ///< it shortens a wait that has not ended before the offer
	bool isPaid = false;  ///< this help, and not something else that was bought meanwhile
	std::function<void()> EndCallBack, CloseCallBack;
	Clock::Hold pause;
};
