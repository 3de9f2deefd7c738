#pragma once

#include "engine/base/Global.h"
#include "game/save/Records.h"

#include <functional>

/// One pack that the player has met: which of its goods is offered now, and how often it was.
struct NoviceBenefitShopInfo {
	bool IsShowAtShop = false;  ///< listed among the packs for newcomers
	int NoviceBenefitTabID = 0; ///< row of novice_benefits_def; 0 for a good that stands for itself
	int ShopType = 0, ShopID = 0;
	int PushTriggerTimes = -1; ///< occasions since it was last offered; -1 before the first

	int NoviceBenefitShopIndex = 0; ///< of the good among those of the row

	SAVED(IsShowAtShop, NoviceBenefitTabID, ShopType, ShopID, PushTriggerTimes)

	/// Changes nothing when there is no such row.
	void Init(int NoviceBenefitTabID);
	void Init(int shopType, int shopID);
	/// Offers the first good of the row that can be bought; the last one when none can.
	void ResetShopData();
	/// For a screen to show and sell: this record goes on to the next goods while the screen is still open.
	std::shared_ptr<NoviceBenefitShopInfo> OnShow();
	/// How many can be bought: -1 without end, 0 also where there is no store.
	int Inventory() const;
	/// To a player who has not asked: whether there are any, and he has a use for them.
	bool IsWorthOffering() const;
	int GetLimitNum() const;
	void UpdateShowState();
};

/// Packs that are offered when they would help: after a death or a lost fight, or where something is missing. Belongs
/// to one game.
class NoviceBenefit {
public:
	using Pack = std::shared_ptr<NoviceBenefitShopInfo>;

	bool IsShowRedPoint = true; ///< there is one that was not looked at
	Records<NoviceBenefitShopInfo> NoviceBenefitShops;

	SAVED(NoviceBenefitShops)

	/// Whether there is anything to buy among those that are listed.
	bool IsShow() const { return IsHaveCanBuyProp(); }
	bool IsHaveCanBuyProp() const;
	bool IsHaveShowPropInShop() const;
	/// Lists those that need no occasion.
	void AddAcquiesceShop();
	/// The pack of a row, listed from now on; null when there is no such row.
	Pack AddADPushShop(int id);

	/// The hero came back to life; the player asks on the death screen what would help; a fight was lost.
	void PushTrigger_Relive();
	void PushTrigger_NonRelive();
	void PushTrigger_FailFight(int MonsterID);
	/// One occasion for a pack. It is offered at the first, and later from time to time: at once when the player has
	/// asked for it, else as soon as the screen is free, unless a story has it now.
	void PushTrigger(int NoviceBenefitTabID, bool IsCheckInventory, bool isAsked);

	/// Whether a pack that the player has not asked for may open now: never over the tutorial or a story.
	static bool MayInterrupt();
	static Global<bool> comeUnasked; ///< in plays they do so only after `packs on`
	/// Opens packs that the player has not asked for, once nothing else is on the screen. One such window waits at the
	/// most. None does when a story has the screen now, nor on a journey, where what is bought waits at home.
	static void OfferWhenFree(std::function<void()> open);

	// Of the present game

	/// The row for an occasion with these parameters; 0 for none.
	static int GetNoviceBenefitShopID(int type, int para1, int para2);
	static bool MultipleGiftIsHave(const std::vector<int> &NoviceBenefitsIDs);
	/// Offers several packs at once. False when none of them can be bought.
	static bool PushMultipleGift(const std::vector<int> &NoviceBenefitsIDs, std::function<void()> callBack);
	/// The same for the rows of a group.
	static bool PushMultipleGift(int MultipleGiftID, std::function<void()> callBack);
	/// For the button that asked for them: says so when there were none.
	static void SayIfNone(bool wereThereAny);
	/// Out of 10000, where a screen offers a group by itself.
	static int PushMultipleGiftProbability(int MultipleGiftID);

private:
	Pack Find(int id) const;
	static Records<NoviceBenefitShopInfo> Available(const std::vector<int> &ids);

	bool isOneWaiting = false;
};
